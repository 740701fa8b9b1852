import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import { UserListItem } from '@/content/user/UserListItem';
import { UserNames } from '@/content/user/UserNames';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { UserBlock } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { liftCommunityBlock } from '@/services/communities/communityBlocks';
import { auditLogReasonLabel } from '@/services/communities/reasonLabels';
import { AppButton } from '@/ui/button/AppButton';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';

type BlockCallback = (block: Ref<UserBlock>) => void;

/** Opens the details of a block in a community: who, by whom and why. It can be lifted there. */
export const showCommunityBlock = (block: Ref<UserBlock>, onLifted: BlockCallback) =>
  showScrollableSheet<void>('do-community/blocks/block-details', (close) => (
    <CommunityBlockDetailsSheet block={block} onLifted={onLifted} close={() => close()} />
  ));

interface BlockDetailsSheetProps {
  block: Ref<UserBlock>;
  onLifted: BlockCallback;
  close: () => void;
}

function CommunityBlockDetailsSheet({ block, onLifted, close }: BlockDetailsSheetProps) {
  const [isBusy, setBusy] = useState(false);
  const { user, blocker, reason, blockedOn, expiresOn } = useReactive(() => {
    const { user, blockedByUser, reason, blockedOn, expiresOn } = block.value;
    return { user, blocker: presentRef(blockedByUser), reason, blockedOn, expiresOn };
  });
  const lift = async () => {
    setBusy(true);
    try {
      if (await askAndLift(block)) {
        close();
        onLifted(block);
      }
    } catch (error) {
      showErrorGrowl(error);
    }
    setBusy(false);
  };
  return (
    <>
      <View style={styles.head}>
        <UserAvatar user={user} size={40} />
        <View style={styles.names}>
          <UserNames user={user} />
        </View>
        <AppButton
          label="Unblock"
          variant="solid"
          primary
          loading={isBusy}
          onPress={() => void lift()}
        />
      </View>
      <ScrollView style={styles.body} contentContainerStyle={styles.sections}>
        {blocker && (
          <View>
            <SectionHeader title="Blocked by" keepTitle style={styles.title} />
            <UserListItem user={blocker} />
          </View>
        )}
        <Fact title="Block reason">
          <FactText text={auditLogReasonLabel(reason)} />
        </Fact>
        <Fact title="Blocked on">
          <RelativeTimeText date={blockedOn} size={14} color="fgMuted" />
        </Fact>
        <Fact title="Block expires">
          {expiresOn ? (
            <RelativeTimeText date={expiresOn} allowFuture size={14} color="fgMuted" />
          ) : (
            <FactText text="never" />
          )}
        </Fact>
      </ScrollView>
    </>
  );
}

async function askAndLift(block: Ref<UserBlock>): Promise<boolean> {
  const { user, reason } = block.peek();
  const message = `Do you really want to lift the block for the user @${user.peek().username} early? The reason they were blocked: ${auditLogReasonLabel(reason)}`;
  if (!(await showConfirmDialog({ message }))) return false;
  await liftCommunityBlock(block.peek());
  return true;
}

const Fact = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.fact}>
    <SectionHeader title={title} keepTitle />
    {children}
  </View>
);

const FactText = ({ text }: { text: string }) => (
  <AppText size={14} color="fgMuted">
    {text}
  </AppText>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md, padding: space.lg },
  names: { flex: 1 },
  body: { flexGrow: 0, flexShrink: 1 },
  sections: { gap: space.lg, paddingBottom: space.xl },
  title: { paddingHorizontal: space.lg },
  fact: { gap: space.xs, paddingHorizontal: space.lg },
});
