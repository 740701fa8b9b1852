/*
 * Wraps the paged list for comments and keeps its end clear of the input bar, which lies over or
 * below it. The list is taken out of the props for its errors, and all other props go to the paged
 * list as they are.
 */
import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { useHiddenSheetEnd } from '@/ui/dialogs/sheetScroll';
import { PagedListView } from '@/ui/lists/PagedListView';
import type { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { INPUT_BAR_HEIGHT } from './CommentInputBar';

interface CommentListViewProps {
  list: PagedList<Ref<Comment>>;
  /**
   * May return null, which lets a thread leave out a reply that it draws elsewhere.
   */
  renderRow: (comment: Ref<Comment>) => ReactElement | null;
  empty?: ReactNode;
  controller?: ScrollToTopController;
  children?: ReactNode;
}

/** Comments above the place to write, clear of it and of what a sheet still hides. */
export function CommentListView({ list, ...rows }: CommentListViewProps) {
  // The bar's 48 plus 1 for the line on top of its foot makes 49, and then comes whatever part of
  // the sheet is out of view.
  const below = INPUT_BAR_HEIGHT + 1 + useHiddenSheetEnd();
  const hasFailed = useRefValue(list.errors.issue) !== null;
  return (
    <View style={[styles.list, hasFailed && { paddingBottom: below }]}>
      <PagedListView
        {...rows}
        list={list}
        keyOf={(comment) => comment.peek().id}
        bottomSpacing={below}
        rowsAtOnce={2}
      />
    </View>
  );
}

const styles = StyleSheet.create({ list: { flex: 1 } });
