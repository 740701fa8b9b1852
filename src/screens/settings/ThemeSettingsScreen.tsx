/*
 * Lets the user pick a profile theme, with the whole page drawn in the colors under consideration,
 * and choose the app's brightness. The theme is a form field that is sent on saving, while the
 * brightness goes straight to ThemeService and has nothing to do with the save button. The picker
 * writes what is being tried out into a preview ref, and a computed value decides from that ref
 * and the field which theme the page wears.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { openThemePresetPicker } from '@/content/theme/openThemePresetPicker';
import { Computed } from '@/core/reactions';
import { Ref } from '@/core/ref';
import type { Theme } from '@/models';
import { defaultTheme } from '@/models/theme';
import { type ThemeMode, ThemeService } from '@/services/ThemeService';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { encodeTheme, FormThemeField, isSameTheme } from '@/ui/forms/FormThemeField';
import { ChoiceRow } from '@/ui/forms/inputs/ChoiceRow';
import { useForm } from '@/ui/forms/useForm';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { LiveThemeBuilder } from '@/ui/theme/LiveThemeBuilder';
import { space } from '@/ui/theme/spacing';
import { profileForm } from './profileForm';

/** The colors of the signed-in user, which the page wears while they are being chosen. */
export function ThemeSettingsScreen() {
  const { form, theme } = useForm(makeThemeForm);
  // Created once per mount, since the picker, the field and the computed look must share the same
  // ref.
  const [preview] = useState(() => new Ref<Theme | null>(null));
  // Null until the form has loaded, so that the default theme doesn't flash up before the user's
  // own is known. After that the preview wins, then the field's value, then the default. Clearing
  // the preview to null therefore brings back the chosen theme, and a field without a theme shows
  // the default.
  const [look] = useState(
    () =>
      new Computed(() =>
        form.loaded.value ? (preview.value ?? theme.value.value ?? defaultTheme) : null,
      ),
  );
  return (
    <LiveThemeBuilder themeRef={look}>
      <PageFrame title="Theme Settings" actions={<AppFormSubmitButton form={form} label="Save" />}>
        <AppFormScaffold form={form}>
          <FormScroller contentContainerStyle={styles.page}>
            <SectionHeader title="Theme" size={19} />
            <FormThemeField
              field={theme}
              pick={(current) => openThemePresetPicker(current, { preview })}
              preview={preview}
            />
            <BrightnessSection />
          </FormScroller>
        </AppFormScaffold>
      </PageFrame>
    </LiveThemeBuilder>
  );
}

function makeThemeForm() {
  const form = profileForm({
    savedMessage: 'Successfully updated your theme.',
    // Names the field declared below, which works because a load comes after makeThemeForm has
    // returned.
    fill: (user) => theme.load(user.theme.peek()),
  });
  // A theme is an object, so the form is told how to turn it into what is sent and how to tell
  // whether two themes are equal.
  const theme = form.field<Theme>('theme', {
    optional: true,
    encode: encodeTheme,
    isSame: isSameTheme,
  });
  return { form, theme };
}

const modes: { mode: ThemeMode; label: string }[] = [
  { mode: 'dark', label: 'Dark' },
  { mode: 'light', label: 'Light' },
  { mode: 'system', label: 'System' },
];

/** Belongs to this device, and takes effect at once. */
function BrightnessSection() {
  // Reads the mode from the service, so the checked row changes when the service's value does and
  // not merely because a row was pressed.
  const service = ThemeService.instance;
  const current = useRefValue(service.mode);
  return (
    <View role="radiogroup" aria-label="Brightness" style={styles.brightness}>
      <SectionHeader title="Brightness" size={19} />
      {modes.map(({ mode, label }) => (
        <ChoiceRow
          key={mode}
          role="radio"
          label={label}
          checked={mode === current}
          onPress={() => void service.setThemeMode(mode)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: space.lg, gap: space.sm },
  brightness: { paddingTop: space.md, gap: space.xs },
});
