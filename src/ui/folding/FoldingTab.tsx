import type { ReactElement, ReactNode } from 'react';
import type { PagedList } from '@/core/paging/PagedList';
import { FailedRefreshRow } from '@/ui/lists/FailedRefreshRow';
import { FirstLoad, LoadMoreRow } from '@/ui/lists/PagedScrollView';
import type { RowSource } from '@/ui/lists/virtualRowsProps';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import type { Tab } from '@/ui/tabs/TabBar';

interface ListTab<Item> extends Tab, Omit<RowSource<Item>, 'rows'> {
  /** None while it is still to be made. */
  list: PagedList<Item> | null;
  /** Goes before the rows. */
  above?: ReactNode;
  /** Stands in place of the rows when there are none. */
  empty?: ReactNode;
  /** Follows the last row once there are no more. */
  end?: ReactElement;
}

/** A tab of a `FoldingPage`: a list of the site, or only something `above`. */
export type FoldingTab = Tab & { above?: ReactNode } & Partial<ListTab<unknown>>;

/** A tab over a list; what kind of items it has is nobody else's concern. */
export const listTab = <Item,>(tab: ListTab<Item>) => tab as unknown as FoldingTab;

const noRow = (): ReactElement | null => null;

interface TabRows extends RowSource<unknown> {
  above: ReactNode;
  below: ReactElement | null;
}

/** A tab's rows, and what stands around them while they load, fail, are missing or have an end. */
export function useTabRows(tab: FoldingTab): TabRows {
  const { list, renderRow = noRow, keyOf = String, kindOf, columns } = tab;
  const now = useReactive(() => ({
    isLoaded: list?.isLoaded.value ?? list === undefined,
    issue: list?.errors.issue.value ?? null,
    rows: list?.items.value ?? [],
    hasMore: list?.hasMore.value ?? false,
    isLoadingMore: list?.isLoadingMore.value ?? false,
    hasFailed: list?.hasFailedMore.value ?? false,
  }));
  const source = { renderRow, keyOf, kindOf, columns, rows: now.rows };
  if (list && now.issue) {
    return {
      ...source,
      above: <ApiErrorView controller={list.errors} issue={now.issue} />,
      below: null,
    };
  }
  if (!now.isLoaded) return { ...source, above: <FirstLoad />, below: null };
  const isEmpty = now.rows.length === 0 && !now.hasMore;
  return {
    ...source,
    above: (
      <>
        {list && <FailedRefreshRow list={list} />}
        {tab.above}
        {isEmpty && tab.empty}
      </>
    ),
    below:
      list && now.hasMore ? (
        <LoadMoreRow {...now} loadMore={() => void list.loadMore()} />
      ) : (
        (!isEmpty && tab.end) || null
      ),
  };
}
