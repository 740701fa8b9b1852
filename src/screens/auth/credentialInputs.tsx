import { Platform } from 'react-native';
import type { FormField } from '@/ui/forms/FormField';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import type { TextInputHandle } from '@/ui/forms/inputs/AppTextInput';

interface CredentialInputProps {
  field: FormField<string>;
  /** The account doesn't exist yet, or its password is about to change. */
  isNew?: boolean;
  inputRef?: React.Ref<TextInputHandle>;
  /** Handles Enter: it goes to the next input, or submits. */
  onEnter: () => void;
}

/** Browsers know one hint for both. */
const newUsername = Platform.OS === 'web' ? 'username' : 'username-new';

export const UsernameInput = ({ field, isNew, inputRef, onEnter }: CredentialInputProps) => (
  <AppFormTextInput
    field={field}
    label="Username"
    autoComplete={isNew ? newUsername : 'username'}
    autoCapitalize="none"
    autoCorrect={false}
    inputRef={inputRef}
    enterKeyHint="next"
    submitBehavior="submit"
    onSubmitEditing={onEnter}
  />
);

export const PasswordInput = ({
  field,
  isNew,
  inputRef,
  onEnter,
  label = 'Password',
}: CredentialInputProps & { label?: string }) => (
  <AppFormTextInput
    field={field}
    label={label}
    secret
    autoComplete={isNew ? 'new-password' : 'current-password'}
    inputRef={inputRef}
    enterKeyHint="go"
    onSubmitEditing={onEnter}
  />
);
