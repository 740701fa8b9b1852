/*
 * Opens a sheet with the supporters of a target as a paged list of users with follow buttons. The
 * supporters the caller already has are handed to the source of the list, together with the
 * target.
 */
import { useState } from 'react';
import { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import type { StickerTargetController } from '@/services/stickers/StickerTargetController';
import { supportersOf } from '@/services/stickers/supportersOf';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { PagedUserList } from '../user/PagedUserList';

interface PostSupportersScreenProps {
  target: StickerTargetController;
  /** Those who came with the post. */
  known: readonly Ref<User>[];
}

export const openTargetSupporters = (
  target: StickerTargetController,
  known: readonly Ref<User>[],
): Promise<unknown> =>
  showAppSheet('sticker-supporters', () => <PostSupportersScreen target={target} known={known} />);

function PostSupportersScreen({ target, known }: PostSupportersScreenProps) {
  // The list is made once per opened sheet, so a new render keeps the pages it has. Later changes
  // to `target` or `known` don't rebuild it. Users are told apart by their id.
  const [list] = useState(
    () => new PagedList(supportersOf(target, known), { keyOf: (user) => user.peek().id }),
  );
  return (
    <>
      <SheetTitleBar title="Supporters" />
      <PagedUserList list={list} showFollow />
    </>
  );
}
