import { StyleSheet, View } from 'react-native';
import type { PagedList } from '@/core/paging/PagedList';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useWhenBackOnline } from '@/ui/states/useWhenBackOnline';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Stands above rows that a refresh could not bring up to date; otherwise there is nothing to see. */
export function FailedRefreshRow<Item>({ list }: { list: PagedList<Item> }) {
  const { hasFailed, isBusy } = useReactive(() => ({
    hasFailed: list.hasFailedRefresh.value,
    isBusy: list.isRefreshing.value,
  }));
  useWhenBackOnline(list.tryAgain);
  if (!hasFailed) return null;
  return (
    <TryAgainRow
      message="Couldn't refresh this list."
      isBusy={isBusy}
      onPress={() => void list.refresh()}
    />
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
    <AppButton label="Try again" variant="outline" disabled={isBusy} onPress={onPress} />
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
