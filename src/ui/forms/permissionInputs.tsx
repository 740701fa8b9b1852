import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import type { FormField } from './FormField';
import { AppFormTextInput } from './inputs/AppFormTextInput';
import { FormRadioOption } from './inputs/choices';
import { FormFieldGroup } from './inputs/FormFieldGroup';

interface ChoicesProps<T> {
  /** The name of the choice for screen readers, where no group around it has one. */
  name?: string;
  field: FormField<T>;
  options: readonly { value: T; label: string; description?: string }[];
}

const Choices = <T,>({ name, field, options }: ChoicesProps<T>) => (
  <View role="radiogroup" aria-label={name}>
    {options.map(({ value, ...texts }) => (
      <FormRadioOption key={texts.label} field={field} option={value} {...texts} />
    ))}
  </View>
);

export const FormMentionSetting = (choices: ChoicesProps<number>) => (
  <View style={styles.group}>
    <AppText weight={700}>Who can mention you?</AppText>
    <Choices name="Who can mention you?" {...choices} />
    <AppText variant="bodySmall" color="fgMuted">
      Select which users you will receive mention notifications from. "People you know" are users
      you follow or are friends with.
    </AppText>
  </View>
);

export const CollaboratorUserInput = ({ field }: { field: FormField<string> }) => (
  <FormFieldGroup label="User">
    <AppFormTextInput
      field={field}
      label="Username"
      prefix="@"
      autoCapitalize="none"
      autoCorrect={false}
    />
  </FormFieldGroup>
);

export const CollaboratorRoleInput = ({ field }: { field: FormField<string> }) => (
  <FormFieldGroup label="Moderator Status">
    <Choices field={field} options={collaboratorRoles} />
  </FormFieldGroup>
);

const collaboratorRoles = [
  {
    value: 'collaborator',
    label: 'Full Collaborator',
    description:
      "They will be able to access and modify everything for the community. They won't be able to add other collaborators.",
  },
  {
    value: 'moderator',
    label: 'Moderator',
    description:
      'They will be able to feature community posts, move them between channels and eject them from the community.',
  },
];

/** "Moderator", as people read the role. */
export const collaboratorRoleLabel = (role: string): string =>
  collaboratorRoles.find(({ value }) => value === role)?.label ?? role;

export const ChannelPostingInput = ({ field }: { field: FormField<string> }) => (
  <FormFieldGroup label="Channel posting permissions" help="Choose who can post to this channel.">
    <Choices
      field={field}
      options={[
        { value: 'all', label: 'Everyone' },
        { value: 'mods', label: 'Only moderators' },
      ]}
    />
  </FormFieldGroup>
);

const styles = StyleSheet.create({
  group: { gap: space.sm },
});
