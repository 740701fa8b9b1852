import { useContext, useRef } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { AppButton } from '@/ui/button/AppButton';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { TextGrowth } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { textStyleOf } from '@/ui/theme/typography';
import { Tappable } from '@/ui/touch/Tappable';
import type { TextInputHandle } from './AppTextInput';
import { useInputColors } from './useInputColors';

interface SearchFieldProps {
  value: string;
  onChangeText: (text: string) => void;
  /** The search key of the keyboard. */
  onSearch?: () => void;
  autoFocus?: boolean;
  /** The text shown while the field is empty, which says what can be looked for. */
  hint?: string;
}

/** Where one writes what to look for. */
export function SearchField({
  value,
  onSearch,
  onChangeText,
  hint = 'Search...',
  ...input
}: SearchFieldProps) {
  const { faint, foreground } = usePalette();
  const field = useRef<TextInputHandle>(null);
  const clear = () => {
    onChangeText('');
    field.current?.focus();
  };
  return (
    <View style={[styles.box, { backgroundColor: faint }]}>
      <AppIcon name="search" size={16} color="fgMuted" />
      <TextInput
        {...input}
        ref={field}
        value={value}
        onChangeText={onChangeText}
        onSubmitEditing={onSearch}
        placeholder={hint}
        aria-label={hint}
        enterKeyHint="search"
        autoCorrect={false}
        autoCapitalize="none"
        lineBreakModeIOS="tail"
        maxFontSizeMultiplier={useContext(TextGrowth)}
        {...useInputColors()}
        style={[textStyleOf('bodyLarge'), styles.input, { color: foreground }]}
      />
      {value !== '' && (
        <AppButton
          icon="remove"
          iconSize={12}
          accessibilityLabel="Clear the search"
          onPress={clear}
          style={styles.clear}
        />
      )}
    </View>
  );
}

/** Looks like the field, and leads to the page that has it. */
export function SearchLink({ onPress }: { onPress: () => void }) {
  const { faint } = usePalette();
  return (
    <Tappable
      aria-label="Search"
      onPress={onPress}
      style={[styles.box, { backgroundColor: faint }]}
    >
      <AppIcon name="search" size={16} color="fgMuted" />
      <AppText variant="bodyLarge" color="fgMuted">
        Search
      </AppText>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 40,
    paddingHorizontal: space.md,
    borderRadius: radius.sm,
  },
  // Without a padding of its own Android gives it one, which leaves too little room for a line.
  input: { flex: 1, minWidth: 0, minHeight: 40, padding: 0, outlineStyle: 'none' as never },
  clear: { marginRight: -space.sm },
});
