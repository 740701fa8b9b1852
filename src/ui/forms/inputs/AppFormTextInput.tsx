import { useState } from 'react';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import type { FormField } from '../FormField';
import { AppTextInput, type AppTextInputProps } from './AppTextInput';

type InputSettings = Omit<AppTextInputProps, 'value' | 'onChangeText' | 'error' | 'inputRef'>;

interface TextFieldProps extends InputSettings {
  field: FormField<string>;
  /** Hides what is typed, with a button that shows it. */
  secret?: boolean;
}

export function AppFormTextInput({ field, secret = false, ...look }: TextFieldProps) {
  const [shown, setShown] = useState(false);
  field.isTyped = true;
  field.isSecret = secret;
  const { value, error } = useReactive(() => ({
    value: field.value.value ?? '',
    error: field.visibleError,
  }));
  const reveal = secret && (
    <AppButton
      label={shown ? 'Hide' : 'Show'}
      accessibilityLabel={shown ? 'Hide password' : 'Show password'}
      onPress={() => setShown((now) => !now)}
    />
  );
  // A shown password is a text like any other, which phones would begin with a capital.
  const asTyped = secret && ({ autoCapitalize: 'none', autoCorrect: false } as const);
  return (
    <AppTextInput
      {...asTyped}
      {...look}
      inputRef={field.input}
      value={value}
      error={error}
      secureTextEntry={secret && !shown}
      action={reveal || look.action}
      onChangeText={(text) => field.edit(text)}
    />
  );
}

/** Takes whole numbers; an emptied one is no value. */
export function AppFormNumberInput({
  field,
  ...look
}: InputSettings & { field: FormField<number> }) {
  const { value, error } = useReactive(() => ({
    value: field.value.value?.toString() ?? '',
    error: field.visibleError,
  }));
  return (
    <AppTextInput
      {...look}
      inputRef={field.input}
      value={value}
      error={error}
      inputMode="numeric"
      onChangeText={(text) => {
        const digits = text.replace(/\D/g, '');
        field.edit(digits === '' ? null : Number(digits));
      }}
    />
  );
}
