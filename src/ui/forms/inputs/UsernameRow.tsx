import type { FormField } from '../FormField';
import { AppFormTextInput } from './AppFormTextInput';

export const UsernameRow = ({ field }: { field: FormField<string> }) => (
  <AppFormTextInput field={field} label="Username" autoCapitalize="none" autoCorrect={false} />
);
