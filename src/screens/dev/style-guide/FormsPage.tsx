/*
 * Shows the form inputs bound to one working form. makeForm creates the form and its fields,
 * useForm holds on to them, and the sections hand the fields to the inputs. Several inputs share a
 * field on purpose, so a change in one should show in the others. The submit button belongs to the
 * form as a whole, so the fields of the lower sections take part in it too, although it stands in
 * the first.
 */
import { View } from 'react-native';
import { Theme } from '@/models';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormThemeField } from '@/ui/forms/FormThemeField';
import { AppFormNumberInput, AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import {
  FormCheckbox,
  FormChoice,
  FormListCheckbox,
  FormRadioOption,
  FormSelect,
  FormToggleChip,
} from '@/ui/forms/inputs/choices';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { FormSwitch, SwitchRow } from '@/ui/forms/inputs/SwitchRow';
import {
  ChannelPostingInput,
  CollaboratorRoleInput,
  CollaboratorUserInput,
  FormMentionSetting,
} from '@/ui/forms/permissionInputs';
import { useForm } from '@/ui/forms/useForm';
import { emailPattern, maxLengthValidator, patternValidator } from '@/ui/forms/validators';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { GuideRow, GuideSection } from './GuideSection';
import { sampleItem } from './samples';

/**
 * The hue is the value the form stores and the picture is what one picks it by. The cover field
 * starts at 20, which has to stay among these.
 */
const covers = [20, 140, 260].map((hue) => ({ picture: sampleItem(hue), value: hue }));
/**
 * All four are drawn as chips, and the first two again as checkboxes on the same field. The field
 * starts with Cozy, which is only among the chips.
 */
const genres = ['Puzzle', 'Platformer', 'Cozy', 'Horror'];

function makeForm() {
  // Nothing is sent. The promise resolves after a second and a half, which leaves time to see the
  // form while it is submitting.
  const form = new AppForm({ onSubmit: () => new Promise((done) => setTimeout(done, 1500)) });
  // The starting values of the choices must match an option offered below, such as small for the
  // size or 1 for the mentions; otherwise nothing would look chosen. The genres are a list and are
  // marked optional, so clearing them all is allowed.
  return {
    form,
    name: form.field<string>('name', { validators: [maxLengthValidator(12)] }),
    email: form.field<string>('email', { validators: [patternValidator(emailPattern)] }),
    password: form.field<string>('password'),
    players: form.field<number>('players', { initialValue: 2 }),
    about: form.field<string>('about', { optional: true }),
    news: form.field<boolean>('news', { initialValue: true }),
    cover: form.field<number>('cover', { initialValue: 20 }),
    size: form.field<string>('size', { initialValue: 'small' }),
    genres: form.field<string[]>('genres', { initialValue: ['Cozy'], optional: true }),
    theme: form.field<Theme>('theme', { optional: true }),
    mentions: form.field<number>('mentions', { initialValue: 1 }),
    role: form.field<string>('role', { initialValue: 'moderator' }),
    posting: form.field<string>('posting', { initialValue: 'all' }),
  };
}

/**
 * The name is bound to three inputs: the editable one, the disabled one, and the collaborator
 * input further down. Typing a name therefore also fills the other two, and its length limit
 * counts for them as well. The news field is shared by a checkbox and a switch, and the size by
 * two radio options and a select. The locked switch has no field at all and stays on.
 */
export function FormsPage() {
  const { form, ...fields } = useForm(makeForm);
  // FormSelect takes a plain value and a callback instead of a field, so the size is read here and
  // written back through edit. This keeps the select in step when a radio option changes the same
  // field.
  const size = useRefValue(fields.size.value);
  // The theme field's pick is a function in two steps: it resolves to another function, and only
  // calling that one makes the theme. Returning the theme directly would not fit what the other
  // samples of this shape hand over.
  return (
    <>
      <GuideSection title="Text" note="Errors show once an input was touched, or a submit refused.">
        <AppFormTextInput field={fields.name} label="Name of your game" />
        <AppFormTextInput field={fields.email} label="Email" inputMode="email" />
        <AppFormTextInput field={fields.password} label="Password" secret />
        <AppFormNumberInput field={fields.players} label="Players" />
        <AppFormTextInput field={fields.about} label="What is it about?" multiline />
        <AppFormTextInput field={fields.name} label="Can't be changed" disabled />
        <AppFormSubmitButton form={form} label="Save" block showWhenClean />
      </GuideSection>
      <GuideSection title="Choices">
        <FormCheckbox
          field={fields.news}
          label="Send me news"
          description="Once a month, and never about crypto."
        />
        <FormSwitch
          field={fields.news}
          label="Send me news"
          description="The same choice, as a preference that takes effect at once."
        />
        <SwitchRow label="Locked" isOn disabled onChange={() => {}} />
        <View role="radiogroup">
          <FormRadioOption field={fields.size} option="small" label="A small game" />
          <FormRadioOption field={fields.size} option="large" label="A large one" />
        </View>
        <FormSelect
          value={size}
          onSelect={(value) => fields.size.edit(value)}
          options={[
            { label: 'Small', value: 'small' },
            { label: 'Large', value: 'large' },
          ]}
        />
        <FormChoice name="Cover" field={fields.cover} options={covers} />
        <FormFieldGroup label="Genres" help="As many as fit.">
          <GuideRow>
            {genres.map((genre) => (
              <FormToggleChip key={genre} field={fields.genres} item={genre} label={genre} />
            ))}
          </GuideRow>
          {genres.slice(0, 2).map((genre) => (
            <FormListCheckbox key={genre} field={fields.genres} item={genre} label={genre} />
          ))}
        </FormFieldGroup>
      </GuideSection>
      <GuideSection title="Shared pieces">
        <FormThemeField field={fields.theme} pick={async () => () => Theme.withCustom('#ff7a00')} />
        <FormMentionSetting
          field={fields.mentions}
          options={[
            { value: 1, label: 'Anyone' },
            { value: 2, label: 'People you know' },
            { value: 3, label: 'Nobody' },
          ]}
        />
        <CollaboratorUserInput field={fields.name} />
        <CollaboratorRoleInput field={fields.role} />
        <ChannelPostingInput field={fields.posting} />
      </GuideSection>
    </>
  );
}
