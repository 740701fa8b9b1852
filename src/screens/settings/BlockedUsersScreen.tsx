import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { UserListItem } from '@/content/user/UserListItem';
import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { PayloadError } from '@/core/failures';
import { PagedList } from '@/core/paging/PagedList';
import type { PageStrategy } from '@/core/paging/pageStrategies';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { unlessDone } from '@/core/untilAnswered';
import { UserBlock } from '@/models';
import { openUserProfile } from '@/pages/profiles';
import { openBlockUserPage } from '@/pages/settings';
import { fetchUser } from '@/services/profiles/fetchUser';
import { AppButton } from '@/ui/button/AppButton';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { floatingShadows } from '@/ui/theme/shadows';
import { space } from '@/ui/theme/spacing';
import { useOnReturn } from '@/ui/visibility/useOnReturn';

const keyOf = (block: Ref<UserBlock>) => block.peek().id;

/** The site goes on from the time of the last block, and tells how many there are in all. */
const ownBlocks: PageStrategy<Ref<UserBlock>> = () => async (held) => {
  const last = held.at(-1)?.peek().blockedOn.getTime();
  const { blocks, total } = await apiRequest(
    last === undefined ? '/web/dash/blocks' : apiPath`/web/dash/blocks/more?from=${last}`,
  );
  const items = UserBlock.registerList(getPayloadList(blocks)).peek();
  const count = getIfType(total, payloadTypes.int) ?? 0;
  return { items, hasMore: items.length > 0 && held.length + items.length < count };
};

/** The users that the signed-in user has blocked. */
export function BlockedUsersScreen() {
  const [blocks] = useState(() => new PagedList(ownBlocks, { keyOf, keepsEmpty: true }));
  // Their profiles lead to this page again, where they may have been unblocked.
  useOnReturn(() => void blocks.catchUp());
  const bottom = useSafeAreaInsets().bottom + space.lg;
  const foot = usePageFoot(bottom);
  return (
    <PageFrame title="Blocked Users">
      <PagedListView
        list={blocks}
        keyOf={keyOf}
        renderRow={(block) => <BlockRow block={block} blocks={blocks} />}
        bottomSpacing={FLOATING_ROOM}
        empty={<NoCommentsEmptyState message="You aren't blocking anyone." />}
      />
      <View {...foot} style={[styles.floating, { bottom }]}>
        <AppButton
          icon="add"
          iconSize={24}
          accessibilityLabel="Block a user"
          variant="solid"
          primary
          shape="circle"
          onPress={() =>
            void openBlockUserPage({ user: null, onBlocked: (block) => blocks.addFirst(block) })
          }
          style={styles.button}
        />
      </View>
    </PageFrame>
  );
}

interface BlockRowProps {
  block: Ref<UserBlock>;
  blocks: PagedList<Ref<UserBlock>>;
}

function BlockRow({ block, blocks }: BlockRowProps) {
  const user = useReactive(() => block.value.user);
  const [isUnblocking] = useState(() => new Ref(false));
  const isBusy = useRefValue(isUnblocking);
  const ask = async () => {
    const { displayName } = user.peek();
    const message = `Are you sure you want to unblock ${displayName}?`;
    if (!(await showConfirmDialog({ message }))) return;
    isUnblocking.set(true);
    try {
      await unblock(block);
      blocks.removeWhere((other) => keyOf(other) === keyOf(block));
      showGrowlSnackbar('success', { message: `You unblocked ${user.peek().username}!` });
    } catch (error) {
      showErrorGrowl(error);
    }
    isUnblocking.set(false);
  };
  const offer = () =>
    showActionItemsSheet(
      closingFirst([
        { label: 'View Profile', icon: 'user', onTap: () => void openUserProfile({ user }) },
        { label: 'Unblock User', icon: 'friend-remove-2', onTap: () => void ask() },
      ]),
    );
  return (
    <View>
      <UserListItem user={user} onPress={() => void offer()} />
      {isBusy && (
        <View style={styles.cover}>
          <CircleProgress size={24} color="highlight" />
        </View>
      )}
    </View>
  );
}

async function unblock(block: Ref<UserBlock>): Promise<void> {
  const { id, user } = block.peek();
  const send = async () => {
    const { success } = await apiRequest(apiPath`/web/dash/blocks/remove/${id}`, { data: {} });
    if (success === false) throw new PayloadError("Can't do that now. Try again later?");
  };
  await unlessDone(send, async () => {
    await fetchUser({ id: user.peek().id });
    return !user.peek().isBlocked;
  });
  user.update((held) => {
    held.isBlocked = false;
    return held;
  });
}

/** So that the last row can be scrolled out from under the button. */
const FLOATING_ROOM = 72;

const styles = StyleSheet.create({
  floating: { position: 'absolute', right: space.lg },
  button: { boxShadow: floatingShadows },
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#0000008a',
  },
});
