/*
 * Opens a sheet in which a theme is tried on and then taken or left. One ThemePicker, made anew
 * for each opening, holds the state that the components share: the tab bar sets its tab, a swatch
 * its preset, and the color picker is handed its color. The values computed from these decide the
 * colors around the sheet and whether the Select button is there. The choice leaves through
 * `close`, and the caller gets it as a function to call.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { watchRef } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import type { Theme } from '@/models';
import { AppButton } from '@/ui/button/AppButton';
import { ColorPicker } from '@/ui/color/ColorPicker';
import type { CloseModal } from '@/ui/dialogs/showAppDialog';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { useScreenSize } from '@/ui/layout/screenSize';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { type Tab, TabBar } from '@/ui/tabs/TabBar';
import { AppText } from '@/ui/text/AppText';
import { LiveThemeBuilder } from '@/ui/theme/LiveThemeBuilder';
import { space } from '@/ui/theme/spacing';
import { ThemeSwatch } from '@/ui/theme/ThemeSwatch';
import { type OfferedTheme, ThemePicker, type ThemePickerTab } from './ThemePicker';

/** Yields the chosen theme; null for the site's own look. */
type Choice = () => Theme | null;

interface PickerOptions {
  /** Wears what is being tried, for as long as the sheet is open. */
  preview?: Ref<Theme | null>;
}

/** Lets somebody choose a theme. Resolves with nothing when they left it as it was. */
export async function openThemePresetPicker(
  current: Theme | null,
  { preview }: PickerOptions = {},
): Promise<Choice | undefined> {
  const picker = new ThemePicker(current);
  // `look` holds defaultTheme where the choice is null, so while somebody tries the site's own
  // look, the preview gets a real theme. Null in the preview is kept for the time after the sheet.
  const wearing = preview && watchRef(picker.look, () => preview.set(picker.look.peek()));
  const choice = await showScrollableSheet<Choice>(
    'theme-presets',
    (close) => <PickerSheet picker={picker} close={close} />,
    {
      around: (sheet) => <LiveThemeBuilder themeRef={picker.look}>{sheet}</LiveThemeBuilder>,
      leavesPageBright: preview !== undefined,
    },
  );
  // The watch has to end before the preview is cleared, or a late change of the look could put a
  // tried theme back on. Both happen whether or not something was chosen; putting on the choice is
  // up to the caller.
  wearing?.dispose();
  preview?.set(null);
  return choice;
}

interface PickerSheetProps {
  picker: ThemePicker;
  close: CloseModal<Choice>;
}

/**
 * The keys are held to ThemePickerTab here, which the cast in `onSelect` relies on.
 */
const tabs: (Tab & { key: ThemePickerTab })[] = [
  { key: 'presets', label: 'Presets' },
  { key: 'custom', label: 'Custom' },
];

function PickerSheet({ picker, close }: PickerSheetProps) {
  // Gives both tabs a least height of 45% of the screen, 360 of 800 for example, so the sheet
  // doesn't collapse while the presets load.
  const { height } = useScreenSize();
  const { tab, canSelect } = useReactive(() => ({
    tab: picker.tab.value,
    canSelect: picker.canSelect.value,
  }));
  // `load` catches its own errors, so its promise can be dropped. It also runs when the sheet
  // opens on the custom tab, which lets the presets arrive before anybody turns to them.
  useEffect(() => void picker.load(), [picker]);
  // Wraps the theme in a function because null is a choice, too: the site's own look arrives as a
  // function that returns null, and leaving through `close()` as undefined.
  const select = () => {
    const chosen = picker.choice.peek();
    close(() => chosen);
  };
  return (
    <>
      <View style={styles.bar}>
        <AppButton icon="remove" accessibilityLabel="Close" onPress={() => close()} />
        <AppText variant="titleLarge" role="heading" numberOfLines={1} style={styles.title}>
          Select Theme
        </AppText>
        {canSelect && <AppButton label="Select" variant="solid" primary onPress={select} />}
      </View>
      <TabBar
        name="Ways to choose a theme"
        tabs={tabs}
        selected={tab}
        onSelect={(key) => picker.tab.set(key as ThemePickerTab)}
      />
      <ScrollView
        // Otherwise iOS would move the whole page, and the colors with it, under a finger that
        // picks one.
        alwaysBounceVertical={false}
        style={styles.page}
        contentContainerStyle={{ minHeight: 0.45 * height }}
      >
        {tab === 'custom' ? (
          <View style={styles.custom}>
            <ColorPicker color={picker.color} />
          </View>
        ) : (
          <LoadStateBuilder
            asPage={false}
            shrink
            controller={picker.errors}
            builder={() => <Presets picker={picker} />}
          />
        )}
      </ScrollView>
    </>
  );
}

/** On phones a quarter of the width each. */
const MOST_WIDE = 120;

function Presets({ picker }: { picker: ThemePicker }) {
  // The width sets the columns: 390 / 120 is 3.25, which makes 4, and 1000 / 120 is 8.33, which
  // makes 9. Rounding up keeps a column from getting wider than 120.
  const { width } = useScreenSize();
  const offered = useRefValue(picker.offered);
  if (!offered) return <LoadingView />;
  return (
    <View role="radiogroup" aria-label="Presets" style={styles.presets}>
      <GridLayout
        items={offered}
        keyOf={({ theme }) => theme?.themePresetId ?? 'none'}
        renderItem={(item) => <Preset picker={picker} item={item} />}
        columns={Math.max(4, Math.ceil(width / MOST_WIDE))}
        rowSpacing={space.md}
        columnSpacing={space.md}
      />
    </View>
  );
}

function Preset({ picker, item: { name, theme } }: { picker: ThemePicker; item: OfferedTheme }) {
  // Compares ids, as the worn theme and the offered one are different objects. For the site's own
  // look both sides are undefined while `preset` is null, so it is also the one marked when a
  // custom theme is worn.
  const isSelected = useReactive(() => picker.preset.value?.themePresetId === theme?.themePresetId);
  return (
    <ThemeSwatch
      size={52}
      color={theme?.highlight ?? null}
      second={theme?.backlight}
      name={name}
      selected={isSelected}
      onTap={() => picker.preset.set(theme)}
    />
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    gap: space.sm,
    paddingLeft: space.xs,
    paddingRight: space.md,
  },
  title: { flex: 1 },
  page: { flexGrow: 0, flexShrink: 1 },
  custom: { paddingVertical: space.xl },
  presets: { paddingHorizontal: space.md, paddingVertical: space.lg },
});
