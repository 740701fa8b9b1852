import { useState } from 'react';
import { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import type { StickerTarget } from '@/services/stickers/StickerTarget';
import { supportersOf } from '@/services/stickers/supportersOf';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { PagedUserList } from '../user/PagedUserList';

interface SupportersProps {
  target: StickerTarget;
  /** Those who came with the post. */
  known: readonly Ref<User>[];
}

export const showStickerSupporters = (
  target: StickerTarget,
  known: readonly Ref<User>[],
): Promise<unknown> =>
  showAppSheet('sticker-supporters', () => <Supporters target={target} known={known} />);

function Supporters({ target, known }: SupportersProps) {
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
