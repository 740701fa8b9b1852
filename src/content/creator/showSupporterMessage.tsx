/*
 * Opens a sheet with the thanks that a creator sent for one supporter action. The action's ref
 * goes down to the sheet's body, which looks up the message and either hands it to a component
 * that draws sender and text, or shows a general line of thanks. The title bar stays outside the
 * paged scroll view, so only the body is inside it.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { SupporterActionModel, SupporterMessageModel, User } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { AppButton } from '@/ui/button/AppButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { UserListItem } from '../user/UserListItem';
import { ContentViewer } from '../viewer/ContentViewer';

/** Shows somebody how a creator thanked them. */
export const showSupporterMessage = ({
  action,
}: {
  action: Ref<SupporterActionModel>;
}): Promise<unknown> =>
  showAppSheet('supporter-message-view', (close) => (
    <>
      <SheetTitleBar
        title="Thanks!"
        actions={<AppButton icon="remove" accessibilityLabel="Close" onPress={() => close()} />}
      />
      <PagedScrollView>
        <SupporterMessageSheet action={action} />
      </PagedScrollView>
    </>
  ));

function SupporterMessageSheet({ action }: { action: Ref<SupporterActionModel> }) {
  // The lookup runs inside the reactive callback, so both the action's value and the message it
  // refers to are read there.
  const message = useReactive(() => presentRef(action.value.message));
  // An action without a message still gets an answer, in the form of a fixed sentence.
  if (!message) {
    return (
      <View style={styles.page}>
        <NoticeCard>
          <AppText>This creator thanked you for supporting them.</AppText>
        </NoticeCard>
      </View>
    );
  }
  // The message has a component of its own because its hook needs a ref that is there, and a hook
  // may not follow the early return above.
  return <Message message={message} />;
}

function Message({ message }: { message: Ref<SupporterMessageModel> }) {
  // The cast only tells the compiler that a sender is there; nothing checks it at run time.
  const { from, content } = useReactive(() => ({
    from: message.value.fromUser as Ref<User>,
    content: message.value.content,
  }));
  return (
    <>
      <SectionHeader title="From" style={styles.heading} />
      <UserListItem user={from} />
      <View style={styles.page}>
        <SectionHeader title="Message" />
        <ContentViewer content={content} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.sm, padding: space.md },
  heading: { paddingHorizontal: space.md },
});
