import { StyleSheet, View } from 'react-native';
import type { NotificationStore } from '@/services/notifications/NotificationStore';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { space } from '@/ui/theme/spacing';

/** In place of the list: there is nothing, or the filter hides it. */
export function NoNotifications({ store }: { store: NotificationStore }) {
  const isFiltered = useReactive(() => store.filter.isFiltered);
  return (
    <View style={styles.place}>
      <EmptyState
        scrollable={false}
        illustration={illustrations.noComments}
        message="You don't have any notifications yet..."
      />
      {isFiltered && (
        <AppButton
          label="Clear filters"
          variant="solid"
          onPress={() => void store.filterBy(store.filter.offered)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', gap: space.lg, paddingTop: 96, paddingHorizontal: space.lg },
});
