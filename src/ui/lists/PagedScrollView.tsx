import { type ComponentRef, type ReactNode, useRef } from 'react';
import { Platform, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppButton } from '@/ui/button/AppButton';
import { useMayScroll } from '@/ui/dialogs/sheetScroll';
import { PAGE_BAR_HEIGHT } from '@/ui/layout/PageFrame';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { space } from '@/ui/theme/spacing';
import { ScrollerContext } from './EdgeScroll';
import { PullToRefresh } from './PullToRefresh';
import { type PagingOptions, type Scroller, usePagedScroller } from './usePagedScroller';
import { VirtualRows } from './VirtualRows';
import type { RowSource } from './virtualRowsProps';

interface PagedScrollViewProps extends PagingOptions {
  /** Scrolls along, above everything else. */
  appBar?: ReactNode;
  topSpacing?: number;
  bottomSpacing?: number;
  /** As high as its content, and no higher. */
  shrink?: boolean;
  children?: ReactNode;
}

export interface PagedRowsProps<Item> extends PagedScrollViewProps, RowSource<Item> {}

/** A scroller of plain content that loads more at its end and is pulled to refresh. */
export function PagedScrollView({ children, shrink = false, ...props }: PagedScrollViewProps) {
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const paging = usePagedScroller(scroller, props);
  const frame = useFrame(props, paging);
  return (
    <ScrollView
      ref={scroller}
      style={shrink && styles.shrunk}
      contentContainerStyle={!shrink && styles.content}
      {...paging.handlers}
      {...frame.scrollProps}
    >
      {frame.top}
      <ScrollerContext value={scroller}>
        {props.isLoading ? <FirstLoad /> : children}
      </ScrollerContext>
      {frame.bottom}
    </ScrollView>
  );
}

/** The same for long lists of rows, of which it draws only those in view. */
export function PagedRows<Item>({
  rows,
  renderRow,
  keyOf,
  kindOf,
  isStateless,
  columns,
  heightOf,
  rowsAtOnce,
  children,
  ...props
}: PagedRowsProps<Item>) {
  const scroller = useRef<Scroller>(null);
  const paging = usePagedScroller(scroller, props);
  const frame = useFrame(props, paging);
  return (
    <VirtualRows
      {...{ renderRow, keyOf, kindOf, isStateless, columns, heightOf, rowsAtOnce, scroller }}
      rows={props.isLoading ? [] : rows}
      header={
        <>
          {frame.top}
          {props.isLoading ? <FirstLoad /> : children}
        </>
      }
      footer={frame.bottom}
      scrollProps={{ ...paging.handlers, ...frame.scrollProps }}
    />
  );
}

/**
 * For lists that are filtered as one types: who drags them sees what the keyboard covered. In
 * browsers every scroll would count as a drag, also that of a list that got shorter.
 */
export const dragClosesKeyboard =
  Platform.OS === 'web' ? {} : { keyboardDismissMode: 'on-drag' as const };

type Paging = ReturnType<typeof usePagedScroller>;

/** The frame that both kinds of scroller have around their content. */
function useFrame(
  {
    appBar,
    topSpacing = 0,
    bottomSpacing = 0,
    onRefresh,
    hasFailedMore = false,
  }: PagedScrollViewProps,
  paging: Paging,
) {
  const insets = useSafeAreaInsets();
  const mayScroll = useMayScroll();
  const above = topSpacing + (appBar ? 0 : insets.top);
  const below = bottomSpacing + insets.bottom;
  // Its row stays at the end of the list, or what is in view would jump under a finger.
  const hadMore = useRef(false);
  hadMore.current ||= paging.canLoadMore;
  return {
    top: (
      <>
        {appBar}
        {above > 0 && <View style={{ height: above }} />}
      </>
    ),
    bottom: (
      <>
        {hadMore.current && <LoadMoreRow hasFailed={hasFailedMore} {...paging} />}
        {below > 0 && <View style={{ height: below }} />}
      </>
    ),
    scrollProps: {
      ...dragClosesKeyboard,
      keyboardShouldPersistTaps: 'handled' as const,
      scrollEnabled: mayScroll,
      refreshControl: onRefresh && (
        <PullToRefresh
          // Until a sheet is open, the finger moves the sheet.
          enabled={mayScroll}
          refreshing={paging.isRefreshing}
          onRefresh={paging.refresh}
          progressViewOffset={appBar ? insets.top + PAGE_BAR_HEIGHT : 0}
        />
      ),
    },
  };
}

export const FirstLoad = () => (
  <View style={styles.firstLoad}>
    <LoadingMascot />
  </View>
);

interface LoadMoreRowProps {
  isLoadingMore: boolean;
  hasFailed: boolean;
  loadMore: () => void;
}

/** Holds its place while nothing happens, so that the list doesn't jump. */
export function LoadMoreRow({ isLoadingMore, hasFailed, loadMore }: LoadMoreRowProps) {
  return (
    <View style={styles.more}>
      {isLoadingMore && <LoadingMascot />}
      {hasFailed && !isLoadingMore && (
        <AppButton label="Retry" variant="outline" onPress={loadMore} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  shrunk: { flexGrow: 0, flexShrink: 1 },
  content: { flexGrow: 1 },
  firstLoad: { flexGrow: 1, minHeight: 160, alignItems: 'center', justifyContent: 'center' },
  more: { alignItems: 'center', justifyContent: 'center', minHeight: 28 + 2 * space.lg },
});
