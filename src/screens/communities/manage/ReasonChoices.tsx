import { View } from 'react-native';
import type { FormField } from '@/ui/forms/FormField';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormRadioOption } from '@/ui/forms/inputs/choices';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

type Choices = readonly (readonly [value: string, label: string])[];

interface RadioGroupProps {
  label: string;
  field: FormField<string>;
  choices: Choices;
}

export const RadioGroup = ({ label, field, choices }: RadioGroupProps) => (
  <FormFieldGroup label={label}>
    <View role="radiogroup" aria-label={label}>
      {choices.map(([value, text]) => (
        <FormRadioOption key={value} field={field} option={value} label={text} />
      ))}
    </View>
  </FormFieldGroup>
);

interface ReasonChoicesProps {
  label: string;
  choices: Choices;
  reasonType: FormField<string>;
  /** In words of one's own, where the reason is another one. */
  reason: FormField<string>;
  /** The label of that input, and a text that says who reads it. */
  input: string;
  help: string;
}

/** Why a moderator does something to somebody. */
export function ReasonChoices({ label, choices, reasonType, reason, ...own }: ReasonChoicesProps) {
  const isOther = useReactive(() => reasonType.value.value === 'other');
  return (
    <>
      <RadioGroup label={label} field={reasonType} choices={choices} />
      {isOther && (
        <FormFieldGroup label={own.input} help={own.help}>
          <AppFormTextInput field={reason} label={own.input} multiline />
        </FormFieldGroup>
      )}
    </>
  );
}
