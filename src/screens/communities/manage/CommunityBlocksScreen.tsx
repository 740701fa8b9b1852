/*
 * Shows a community's blocked users as a paged list and keeps that list in step with blocks made
 * or lifted from here. The list is built once for the mounted screen and then edited in place: a
 * new block goes in at the front, and a lifted one is taken out by its id. Neither handler asks
 * for the pages again.
 */
import { useState } from 'react';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { UserListItem } from '@/content/user/UserListItem';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import type { Ref } from '@/core/ref';
import { type Community, UserBlock } from '@/models';
import { openCommunityBlockPage } from '@/pages/communities';
import { readCommunityBlocks } from '@/services/communities/communityBlocks';
import { AppButton } from '@/ui/button/AppButton';
import { PagedListView } from '@/ui/lists/PagedListView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { showCommunityBlock } from './showCommunityBlock';

const blocksOf = (community: Ref<Community>) =>
  new PagedList(
    pageNumbers(async (page) => {
      // The id is read with peek because this runs in a loader, where there is no render to
      // subscribe. registerList turns the plain blocks into refs, the form that keyOf and the rows
      // work with.
      const blocks = await readCommunityBlocks(community.peek().id, page);
      return { items: UserBlock.registerList(blocks).peek() };
    }),
    { keyOf: (block) => block.peek().id },
  );

/** The users that a community has blocked. */
export function CommunityBlocksScreen({ community }: { community: Ref<Community> }) {
  const [blocks] = useState(() => blocksOf(community));
  // Matches by id and not by ref, so the row goes even when the lifted block comes back under a
  // different ref. An id that is not in the list removes nothing.
  const lift = (lifted: Ref<UserBlock>) =>
    blocks.removeWhere((block) => block.peek().id === lifted.peek().id);
  return (
    <CommunityPageFrame
      community={community}
      title="Blocked Users"
      actions={
        <AppButton
          icon="add"
          accessibilityLabel="Block a user"
          onPress={() =>
            void openCommunityBlockPage({
              community,
              user: null,
              onBlocked: (block) => blocks.addFirst(block),
            })
          }
        />
      }
    >
      <PagedListView
        list={blocks}
        keyOf={(block) => block.peek().id}
        renderRow={(block) => <BlockRow block={block} onLifted={lift} />}
        empty={<NoCommentsEmptyState message="No blocked users" />}
      />
    </CommunityPageFrame>
  );
}

interface BlockRowProps {
  block: Ref<UserBlock>;
  onLifted: (block: Ref<UserBlock>) => void;
}

function BlockRow({ block, onLifted }: BlockRowProps) {
  // Reads value inside useReactive, so the row redraws when the block's ref changes.
  const user = useReactive(() => block.value.user);
  return <UserListItem user={user} onPress={() => void showCommunityBlock(block, onLifted)} />;
}
