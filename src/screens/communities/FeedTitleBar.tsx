import { StyleSheet, View } from 'react-native';
import { FRONTPAGE, type OpenCommunity } from '@/services/communities/OpenCommunity';
import type { FeedSort } from '@/services/feeds/FeedController';
import { AppButton } from '@/ui/button/AppButton';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import type { IconName } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

const sorts: Record<FeedSort, { label: string; icon: IconName }> = {
  hot: { label: 'Hot', icon: 'flash' },
  new: { label: 'New', icon: 'clock' },
};

/** The bar with the name of the feed below, and its order. */
export function FeedTitleBar({ page }: { page: OpenCommunity }) {
  const { title, sort, isLoading } = useReactive(() => {
    const id = page.selectedId.value;
    const feed = page.feeds.value.get(id);
    const channel = page.tiles.find(({ value }) => value.id === id);
    return {
      title: id === FRONTPAGE ? 'Frontpage' : channel?.value.shownName,
      sort: feed?.sort ?? 'hot',
      isLoading: !feed || (!feed.isLoaded.value && !feed.errors.issue.value),
    };
  });
  const { label, icon } = sorts[sort];
  return (
    <View style={styles.bar}>
      <AppText
        variant="titleLarge"
        size={16}
        role="heading"
        aria-level={2}
        numberOfLines={1}
        style={styles.title}
      >
        {title}
      </AppText>
      <AppButton
        label={`Sorted by ${label}`}
        capitalize={false}
        icon={icon}
        loading={isLoading}
        loadingType="circleProgress"
        onPress={() => void chooseSort(page, sort)}
      />
    </View>
  );
}

const chooseSort = (page: OpenCommunity, current: FeedSort) =>
  showActionItemsSheet(
    closingFirst(
      Object.entries(sorts).map(([sort, look]) => ({
        ...look,
        checked: sort === current,
        onTap: () => page.sortBy(sort as FeedSort),
      })),
    ),
  );

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 48,
    paddingLeft: space.md,
    paddingRight: space.xs,
  },
  title: { flex: 1 },
});
