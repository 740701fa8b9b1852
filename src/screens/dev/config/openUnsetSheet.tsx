/*
 * Opens a sheet with the options that have an override on this device and lets staff drop them one
 * at a time or all together. The list is filtered from the options themselves and not stored, so
 * passing null to `setOverride` is all a button does: the row goes once the option no longer
 * reports an override, and the empty state follows the last one.
 */
import { StyleSheet, View } from 'react-native';
import { type AnyOption, allConfigOptions } from '@/services/config/options';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Lists what was set on this device, to give it up again. */
export const openUnsetSheet = () => showAppSheet('unset-mod-values', () => <UnsetSheet />);

function UnsetSheet() {
  // Follows `isOverridden` of each option, so the sheet also reacts to overrides that change
  // elsewhere while it is open.
  const overridden = useReactive(() => allConfigOptions.filter((option) => option.isOverridden));
  // Walks the array made for this render. The filter built it apart from `allConfigOptions`, so
  // options that lose their override during the loop don't shift the ones still to come.
  const clearAll = () => {
    for (const option of overridden) option.setOverride(null);
  };
  return (
    <>
      <SheetTitleBar title="Unset mod values" />
      <PagedScrollView>
        {overridden.length === 0 ? (
          // At the top, since a half-open sheet shows no more.
          <View style={styles.empty}>
            <EmptyState
              illustration={illustrations.maintenance}
              message="You're all set! You have no custom values."
              scrollable={false}
            />
          </View>
        ) : (
          <View style={styles.list}>
            <AppButton label="Clear all" variant="solid" primary onPress={clearAll} />
            {overridden.map((option) => (
              <OverriddenRow key={option.key} option={option} />
            ))}
          </View>
        )}
      </PagedScrollView>
    </>
  );
}

/**
 * Shows the value in force as text, so a switch reads "true" or "false". The button has only an
 * icon, and its accessibility label names the option to tell the rows apart.
 */
const OverriddenRow = ({ option }: { option: AnyOption }) => (
  <View style={styles.row}>
    <View style={styles.texts}>
      <AppText variant="bodyLarge">{option.description}</AppText>
      <AppText color="fgMuted">{useReactive(() => `${option.value}`)}</AppText>
    </View>
    <AppButton
      icon="remove"
      accessibilityLabel={`Unset: ${option.description}`}
      onPress={() => option.setOverride(null)}
    />
  </View>
);

const styles = StyleSheet.create({
  empty: { paddingTop: space.md },
  list: { padding: space.lg, gap: space.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, gap: space.xxs },
});
