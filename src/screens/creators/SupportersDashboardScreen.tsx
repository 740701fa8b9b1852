import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { parseContent } from '@/content/document/ContentDocument';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import { SupportersDashboard } from '@/services/creators/SupportersDashboard';
import { AppButton } from '@/ui/button/AppButton';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showDismissibleAppDialog } from '@/ui/dialogs/showFramedDialog';
import { AppPaddingHorizontal, PaddedColumn } from '@/ui/layout/AppPadding';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { openSupporterMessageEditor } from './openSupporterMessageEditor';
import { SupporterActionItem } from './SupporterActionItem';

/** Where a creator thanks those who supported them. */
export function SupportersDashboardScreen() {
  const [dashboard] = useState(() => new SupportersDashboard());
  useEffect(() => {
    void dashboard.actions.refresh();
    return () => dashboard.leave();
  }, [dashboard]);
  return (
    <PageFrame
      title="Your supporters"
      actions={
        <AppButton
          icon="info-circle"
          iconSize={20}
          accessibilityLabel="About thanking supporters"
          onPress={() => void showDismissibleAppDialog(<AboutThanks />)}
        />
      }
    >
      <PagedListView
        list={dashboard.actions}
        keyOf={(action) => action.peek().id}
        renderRow={(action) => (
          <AppPaddingHorizontal style={styles.row}>
            <SupporterActionItem action={action} dashboard={dashboard} />
          </AppPaddingHorizontal>
        )}
        empty={
          <AppText color="fgMuted" align="center" style={styles.empty}>
            You have no recent supporters
          </AppText>
        }
      >
        <PaddedColumn style={styles.head}>
          <TemplateCard dashboard={dashboard} />
          <SectionHeader
            title="Latest Supporters"
            size={19}
            trailing={<ThankEveryone dashboard={dashboard} />}
          />
        </PaddedColumn>
      </PagedListView>
    </PageFrame>
  );
}

const AboutThanks = () => (
  <View style={styles.about}>
    <AppText variant="titleLarge" role="heading">
      Say thank you!
    </AppText>
    <AppText>
      Create a message you can send to all your recent supporters at once, or go through the list
      and send custom messages to show your appreciation!
    </AppText>
  </View>
);

interface PartProps {
  dashboard: SupportersDashboard;
}

/** The text of the template; null for one without content. A tracked read. */
const templateOf = ({ template }: SupportersDashboard): string | null => {
  const content = template.value?.value.content;
  return content && parseContent(content)?.hasContent ? content : null;
};

function TemplateCard({ dashboard }: PartProps) {
  const { template } = dashboard;
  const content = useReactive(() => templateOf(dashboard));
  const edit = async () => {
    const written = await openSupporterMessageEditor({ message: template.peek() });
    if (written) template.set(written);
  };
  return (
    <NoticeCard style={styles.card}>
      <AppText variant="titleSmall" role="heading">
        Message template
      </AppText>
      {content ? (
        <ContentViewer content={content} />
      ) : (
        <AppText>
          Set up a message template that you can then use to send messages to all recent supporters
          at once.
        </AppText>
      )}
      <AppButton
        label={content ? 'Edit template' : 'Create template'}
        variant={content ? undefined : 'solid'}
        primary={!content}
        onPress={() => void edit()}
        style={styles.edit}
      />
    </NoticeCard>
  );
}

function ThankEveryone({ dashboard }: PartProps) {
  const canThankEveryone = useReactive(() => {
    const { isSending, canSendAll } = dashboard;
    return !isSending.value && canSendAll.value && templateOf(dashboard) !== null;
  });
  if (!canThankEveryone) return null;
  const thank = async () => {
    const message =
      'Are you sure you want to thank your recent supporters using your existing message template? Each person will only get one message.';
    if (await showConfirmDialog({ message })) await dashboard.thankEveryone();
  };
  return <AppButton label="Thank everyone" variant="solid" primary onPress={() => void thank()} />;
}

const styles = StyleSheet.create({
  head: { gap: space.xl },
  /** Room for the badge that sticks out over the edge of a card. */
  row: { paddingTop: space.sm, paddingBottom: space.xs },
  empty: { padding: space.xl },
  about: { gap: space.md },
  card: { gap: space.md },
  edit: { alignSelf: 'flex-start' },
});
