import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PagedList } from '@/core/paging/PagedList';
import { AppButton } from '@/ui/button/AppButton';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useWhenBackOnline } from '@/ui/states/useWhenBackOnline';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { useIsOnScreen } from '@/ui/visibility/useIsOnScreen';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/**
 * Stands above rows that a refresh could not bring up to date; otherwise there is nothing to see.
 * What follows the rows is asked for again once the device is online.
 */
export function FailedRefreshRow<Item>({ list }: { list: PagedList<Item> }) {
  const hasFailed = useRefValue(list.hasFailedRefresh);
  useWhenBackOnline(() => list.hasFailedMore.peek() && list.loadMore());
  return hasFailed && <FailedRefresh list={list} />;
}

/**
 * Offers to refresh again. It does so by itself when the device is back online, but only in view:
 * further down, people are reading.
 */
function FailedRefresh<Item>({ list }: { list: PagedList<Item> }) {
  const isBusy = useRefValue(list.isRefreshing);
  const box = useRef<ViewElement>(null);
  const isInView = useIsOnScreen(box);
  useWhenBackOnline(() => isInView && list.refresh());
  return (
    <View ref={box} collapsable={false}>
      <TryAgainRow
        message="Couldn't refresh this list."
        isBusy={isBusy}
        onPress={() => void list.refresh()}
      />
    </View>
  );
}

interface TryAgainRowProps {
  message: string;
  isBusy: boolean;
  onPress: () => void;
}

/** Says that a part of a page is missing, while the rest of it can be used. */
export const TryAgainRow = ({ message, isBusy, onPress }: TryAgainRowProps) => (
  <View role="alert" style={styles.row}>
    <AppText color="fgMuted">{message}</AppText>
    <AppButton label="Retry" variant="outline" loading={isBusy} onPress={onPress} />
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.md,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
});
