import { Platform } from 'react-native';
import type { FormField } from '@/ui/forms/FormField';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';

interface CredentialInputProps {
  field: FormField<string>;
  /** The account doesn't exist yet, or its password is about to change. */
  isNew?: boolean;
  /** Handles Enter: it goes to the next input, or submits. */
  onEnter: () => void;
}

/** Only Android has a hint of its own for it. */
const newUsername = Platform.OS === 'android' ? 'username-new' : 'username';

export const UsernameInput = ({ field, isNew, onEnter }: CredentialInputProps) => (
  <AppFormTextInput
    field={field}
    label="Username"
    autoComplete={isNew ? newUsername : 'username'}
    autoCapitalize="none"
    autoCorrect={false}
    enterKeyHint="next"
    submitBehavior="submit"
    onSubmitEditing={onEnter}
  />
);

export const PasswordInput = ({
  field,
  isNew,
  onEnter,
  label = 'Password',
}: CredentialInputProps & { label?: string }) => (
  <AppFormTextInput
    field={field}
    label={label}
    secret
    autoComplete={isNew ? 'new-password' : 'current-password'}
    enterKeyHint="go"
    onSubmitEditing={onEnter}
  />
);
