import { StyleSheet, View } from 'react-native';
import { illustrations } from '@/ui/assets/illustrations';
import { EmptyState } from '@/ui/states/EmptyState';
import { space } from '@/ui/theme/spacing';

export const SearchEmptyState = ({ what }: { what: string }) => (
  <View style={styles.space}>
    <EmptyState
      illustration={illustrations.endOfFeed}
      message={`Oh dear...\nWe couldn't find ${what} you're looking for.`}
      maxHeight={120}
      scrollable={false}
    />
  </View>
);

const styles = StyleSheet.create({ space: { paddingTop: 3 * space.xxl } });
