import { StyleSheet, View } from 'react-native';
import type { JsonMap } from '@/core/jsonTypes';
import type { Ref } from '@/core/ref';
import type { Theme } from '@/models';
import { colorToHex } from '@/models/colors';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { useSpokenHint } from '@/ui/text/useSpokenHint';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { FormField } from './FormField';
import { FormLabel } from './inputs/FormFieldGroup';

/** The theme as the site stores it: a preset, or a color of the user's own. */
export function encodeTheme(theme: Theme | null): JsonMap {
  return {
    ...(theme?.custom && { custom: colorToHex(theme.custom) }),
    ...(theme?.themePresetId != null && { theme_preset_id: theme.themePresetId }),
  };
}

/** Two records are the same theme when the site would store the same of them. */
export const isSameTheme = (a: Theme | null, b: Theme | null): boolean =>
  (a?.custom ?? null) === (b?.custom ?? null) &&
  (a?.themePresetId ?? null) === (b?.themePresetId ?? null);

const ownTheme =
  "Setting a theme will change how Quorvel looks for you. When other people view your profile, they'll also be switched to your theme.";

interface FormThemeFieldProps {
  field: FormField<Theme>;
  /** The text that explains what the theme is for. */
  help?: string;
  /** Lets the user choose. Nothing when they kept what they had: no theme is a choice as well. */
  pick: (current: Theme | null) => Promise<(() => Theme | null) | undefined>;
  /** The theme that is being tried out, if any. */
  preview?: Ref<Theme | null>;
}

export function FormThemeField({ field, help = ownTheme, pick, preview }: FormThemeFieldProps) {
  const choose = async () => {
    const chosen = await pick(field.value.peek());
    if (chosen) field.edit(chosen());
  };
  const spoken = useSpokenHint(help);
  return (
    <Tappable
      {...spoken.control}
      aria-label="Theme"
      onPress={() => void choose()}
      style={styles.theme}
    >
      <View style={styles.themeTexts}>
        <FormLabel size={14}>Theme</FormLabel>
        <AppText {...spoken.text} variant="bodySmall" color="fgMuted">
          {help}
        </AppText>
      </View>
      <ThemeColor field={field} preview={preview} />
      <AppIcon name="chevron-right" size={20} color="fgMuted" />
    </Tappable>
  );
}

function ThemeColor({ field, preview }: Pick<FormThemeFieldProps, 'field' | 'preview'>) {
  const theme = useReactive(() => preview?.value ?? field.value.value);
  const { faint } = usePalette();
  if (theme?.custom == null && theme?.themePresetId == null) return null;
  const backgroundColor = theme.custom ?? theme.highlight;
  return <View style={[styles.preview, { backgroundColor, borderColor: faint }]} />;
}

const styles = StyleSheet.create({
  theme: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.sm },
  themeTexts: { flex: 1, gap: space.xs },
  preview: { width: 32, height: 32, borderRadius: radius.pill, borderWidth: 1 },
});
