import { useMemo, useRef } from 'react';
import { postTiles } from '@/content/feed/usePostTiles';
import { openCommunityChannelPostsPage } from '@/pages/communities';
import { FRONTPAGE, type OpenCommunity } from '@/services/communities/OpenCommunity';
import type { FeedController } from '@/services/feeds/FeedController';
import { type FoldingTab, listTab } from '@/ui/folding/FoldingTab';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

/** The frontpage and every channel, each with its posts once it was looked at. */
export function useChannelTabs(page: OpenCommunity): [FoldingTab, ...FoldingTab[]] {
  const columns = useIsWideLayout() ? 3 : 2;
  const { channels, feeds } = useReactive(() => ({
    channels: page.tiles.map(({ value }) => ({ id: value.id, title: value.shownName })),
    feeds: page.feeds.value,
  }));
  const drawn = useRef(new WeakMap<FeedController, FoldingTab>());
  // biome-ignore lint/correctness/useExhaustiveDependencies: another number of columns draws anew
  useMemo(() => {
    drawn.current = new WeakMap();
  }, [columns]);

  const tabOf = ({ id, title }: { id: number; title: string }): FoldingTab => {
    const key = String(id);
    const feed = feeds.get(id);
    if (!feed) return listTab({ key, label: title, ...unread });
    const known = drawn.current.get(feed);
    if (known?.label === title) return known;
    const tab = listTab({
      key,
      label: title,
      ...postTiles({
        ...{ feed, columns },
        showsUser: true,
        emptyText: 'There are no posts here...',
        openFeed: () =>
          void openCommunityChannelPostsPage({ community: page.community, title, feed }),
      }),
    });
    drawn.current.set(feed, tab);
    return tab;
  };
  return [tabOf({ id: FRONTPAGE, title: 'Frontpage' }), ...channels.map(tabOf)];
}

const unread = { list: null, keyOf: String, renderRow: () => <></> };
