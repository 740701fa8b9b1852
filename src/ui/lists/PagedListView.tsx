import { type ReactNode, useEffect } from 'react';
import type { PagedList } from '@/core/paging/PagedList';
import { ReactiveBuilder } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { FailedRefreshRow } from './FailedRefreshRow';
import { PagedRows, type PagedRowsProps } from './PagedScrollView';

interface PagedListViewProps<Item> extends Omit<PagedRowsProps<Item>, 'rows'> {
  list: PagedList<Item>;
  /** Something above the rows is still on its way, and would push them down. */
  isWaiting?: boolean;
  /** Stands in place of the rows when there are none. */
  empty?: ReactNode;
}

/** A list of the site from its first load to its last page, with all that can happen between. */
export function PagedListView<Item>(given: PagedListViewProps<Item>) {
  const { list, isWaiting = false, empty, children, ...props } = given;
  useEffect(() => {
    if (!list.isLoaded.peek()) void list.refresh();
  }, [list]);
  const draw = () => (
    <PagedRows
      {...props}
      rows={list.items.value}
      isLoading={isWaiting || !list.isLoaded.value}
      hasMore={list.followsScroll}
      hasFailedMore={list.hasFailedMore.value}
      onLoadMore={list.loadMore}
      onRefresh={list.refresh}
    >
      <FailedRefreshRow list={list} />
      {children}
      {list.items.value.length === 0 && empty}
    </PagedRows>
  );
  return (
    <LoadStateBuilder
      asPage={false}
      controller={list.errors}
      builder={() => <ReactiveBuilder builder={draw} />}
    />
  );
}
