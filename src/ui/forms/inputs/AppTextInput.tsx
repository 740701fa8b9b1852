import { type ComponentRef, type ReactNode, type Ref, useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { useSpokenHint } from '@/ui/text/useSpokenHint';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { textStyleOf } from '@/ui/theme/typography';
import { revealWhenFocused } from './revealWhenFocused';
import { useInputColors } from './useInputColors';

/** Moves the cursor into the input, and out of it. */
export type TextInputHandle = ComponentRef<typeof TextInput>;

export interface AppTextInputProps extends Omit<TextInputProps, 'style'> {
  /** The name of the input for screen readers, also shown in it while it is empty. */
  label: string;
  error?: string | null;
  /** Stands before the text, as the "@" of a user name does. */
  prefix?: string;
  /** A button at its end. */
  action?: ReactNode;
  disabled?: boolean;
  inputRef?: Ref<TextInputHandle>;
}

/** The box that people type into, with what is wrong below it. */
export function AppTextInput({
  label,
  error = null,
  prefix,
  action,
  disabled = false,
  multiline = false,
  inputRef,
  onFocus,
  onBlur,
  ...rest
}: AppTextInputProps) {
  const palette = usePalette();
  const colors = useInputColors();
  const [focused, setFocused] = useState(false);
  const spoken = useSpokenHint(error ?? undefined);
  useSpokenText(error ?? undefined);
  const borderColor = error ? palette.error : focused ? palette.accent : palette.muted;
  return (
    <View style={styles.group}>
      <View
        style={[
          styles.box,
          { borderColor, backgroundColor: palette.surface },
          disabled && styles.disabled,
        ]}
      >
        {prefix && (
          <AppText variant="bodyLarge" color="fgMuted" style={styles.prefix} aria-hidden>
            {prefix}
          </AppText>
        )}
        <TextInput
          placeholder={label}
          multiline={multiline}
          numberOfLines={multiline ? 3 : 1}
          // Otherwise an iPhone wraps a long value and shows only its first line.
          lineBreakModeIOS={multiline ? undefined : 'tail'}
          enterKeyHint={multiline ? 'enter' : 'done'}
          {...rest}
          ref={inputRef}
          editable={!disabled}
          aria-label={label}
          aria-disabled={disabled}
          aria-invalid={error !== null}
          {...spoken.control}
          {...colors}
          onFocus={(event) => {
            setFocused(true);
            revealWhenFocused(event);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[
            textStyleOf('bodyLarge'),
            styles.input,
            { color: palette.foreground },
            multiline && styles.multiline,
          ]}
        />
        {action}
      </View>
      {error !== null && (
        <View style={styles.error}>
          <AppIcon name="notice" size={14} color="error" />
          <AppText
            {...spoken.text}
            variant="bodySmall"
            color="error"
            role="alert"
            style={styles.errorText}
          >
            {error}
          </AppText>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.xs },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1.5,
    borderRadius: radius.sm,
    overflow: 'hidden',
  },
  prefix: { paddingLeft: space.lg, marginRight: -space.md },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    outlineStyle: 'none' as never,
  },
  multiline: { minHeight: 96, textAlignVertical: 'top' },
  disabled: { opacity: 0.5 },
  error: { flexDirection: 'row', alignItems: 'center', gap: space.xs, paddingHorizontal: space.xs },
  errorText: { flexShrink: 1 },
});
