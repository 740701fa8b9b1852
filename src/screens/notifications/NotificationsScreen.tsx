import { useContext, useEffect, useRef, useState } from 'react';
import { showErrorGrowl } from '@/core/errors';
import { watchRef, watchRefs } from '@/core/reactions';
import { getService } from '@/core/services';
import { GridService } from '@/realtime/grid/service';
import { TabInViewContext } from '@/routes/back';
import { AccountService } from '@/services/account/AccountService';
import { NotificationStore } from '@/services/notifications/NotificationStore';
import { currentShellStore } from '@/services/shell/ShellStore';
import { AppButton } from '@/ui/button/AppButton';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useIsInFront } from '@/ui/visibility/useIsInFront';
import { NoNotifications } from './NoNotifications';
import { NotificationRow } from './NotificationRow';
import { RequestBanners } from './RequestBanners';
import { showNotificationFilters } from './showNotificationFilters';

/** The notifications of the signed-in user, the latest first. */
export function NotificationsScreen() {
  const [store] = useState(() => NotificationStore.current);
  const [scroll] = useState(() => new ScrollToTopController());
  useReselect(store, scroll);
  return (
    <PageFrame
      leading={null}
      title={
        <Tappable role="heading" pressColor="none" onPress={scroll.scrollToTop}>
          <AppText variant="titleLarge">Notifications</AppText>
        </Tappable>
      }
      actions={
        <>
          <FilterButton store={store} />
          <MoreOptionsButton onPress={() => offerMarkAllRead(store)} />
        </>
      }
    >
      <PagedListView
        list={store.news}
        controller={scroll}
        loadMoreDistance={300}
        bottomSpacing={space.lg}
        keyOf={(notification) => notification.peek().id}
        renderRow={(notification) => <NotificationRow notification={notification} store={store} />}
        empty={<NoNotifications store={store} />}
      >
        <RequestBanners store={store} />
      </PagedListView>
      <LatestNews news={store.news} scroll={scroll} />
    </PageFrame>
  );
}

function FilterButton({ store }: { store: NotificationStore }) {
  const isFiltered = useReactive(() => store.filter.isFiltered);
  return (
    <AppButton
      icon="filter"
      primary={isFiltered}
      accessibilityLabel={isFiltered ? 'Filter, some are hidden' : 'Filter'}
      onPress={() => void showNotificationFilters(store)}
    />
  );
}

function offerMarkAllRead(store: NotificationStore): void {
  void showActionItemsSheet(
    closingFirst([
      { label: 'Mark All as Read', icon: 'double-check', onTap: () => void markAllRead(store) },
    ]),
  );
}

async function markAllRead(store: NotificationStore): Promise<void> {
  const message = 'Are you sure you want to mark all your notifications as read?';
  if (await showConfirmDialog({ message })) await store.markAllRead().catch(showErrorGrowl);
}

function useReselect({ news }: NotificationStore, scroll: ScrollToTopController): void {
  useEffect(() => {
    const shell = currentShellStore.peek();
    if (!shell) return;
    shell.onReselect.set('notifications', () => {
      if (news.isLoaded.peek()) scroll.scrollToTopAndRefresh();
      else void news.refresh();
    });
    // Who comes for the mark on the tab wants to see what it stands for.
    const opening = watchRef(shell.selectedTab, () => {
      const isOpened = shell.selectedTab.peek() === 'notifications';
      if (isOpened && AccountService.instance.hasUnreadNotifications.peek()) scroll.scrollToTop();
    });
    return () => {
      shell.onReselect.delete('notifications');
      opening.dispose();
    };
  }, [news, scroll]);
}

interface LatestNewsProps {
  news: NotificationStore['news'];
  scroll: ScrollToTopController;
}

/**
 * Reads again what came meanwhile: when the tab is opened, or while its top is looked at. What is
 * unread doesn't tell, since another device may have shown it. Reading takes the mark from all
 * devices, so it waits until the list can be seen. A view of its own, or the whole screen would be
 * drawn again whenever it is opened or covered.
 */
function LatestNews({ news, scroll: { scrollController } }: LatestNewsProps) {
  const { isAtTop } = scrollController;
  const isTabInView = useContext(TabInViewContext);
  const isInFront = useIsInFront();
  /** What was away since the list was read. */
  const missed = useRef<'tab' | 'connection' | null>(null);
  useEffect(() => {
    if (isTabInView) missed.current = 'tab';
  }, [isTabInView]);
  useEffect(() => {
    const { hasUnreadNotifications } = AccountService.instance;
    const read = () => {
      if (isAtTop.peek()) void news.refresh();
      // Further down, the mark on the tab is all that people see of the latest.
      else if (missed.current === 'tab' || !hasUnreadNotifications.peek()) void news.catchUp();
      missed.current = null;
    };
    if (isInFront && missed.current) read();
    return getService(GridService).onReconnected(() => {
      missed.current ??= 'connection';
      if (isInFront) read();
    });
  }, [news, isAtTop, isInFront]);
  useEffect(() => {
    if (!isInFront) return;
    const { hasUnreadNotifications } = AccountService.instance;
    let isWatching = true;
    // Only a list at its top is refreshed. Anywhere else, people keep their place, new rows would
    // come in out of sight, and the dot on the tab tells of them.
    const isDue = () => isWatching && hasUnreadNotifications.peek() && isAtTop.peek();
    const look = async () => {
      // A read that is on its way may not know of the latest yet.
      if (isDue() && news.isRefreshing.peek()) await news.catchUp();
      if (isDue()) void news.catchUp();
    };
    void look();
    const reaction = watchRefs([hasUnreadNotifications, isAtTop], look);
    return () => {
      isWatching = false;
      reaction.dispose();
    };
  }, [news, isAtTop, isInFront]);
  return null;
}
