import type { JsonMap } from '@/core/jsonTypes';
import type { AppForm } from '@/ui/forms/AppForm';
import type { FormField } from '@/ui/forms/FormField';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { RadioGroup, ReasonChoices } from './ReasonChoices';

interface AuthorNotice {
  notifyUser: FormField<string>;
  reasonType: FormField<string>;
  reason: FormField<string>;
}

export const authorNotice = (form: AppForm): AuthorNotice => ({
  notifyUser: form.field<string>('notifyUser', { initialValue: 'yes' }),
  reasonType: form.field<string>('reasonType', { initialValue: 'spam' }),
  reason: form.field<string>('reason', { optional: true }),
});

/** The notice as the site wants it: with a reason only where the author gets to see it. */
export function sentNotice({ notifyUser, reasonType, reason }: AuthorNotice): JsonMap {
  const answer = notifyUser.value.peek();
  const type = answer === 'yes-reason' ? reasonType.value.peek() : null;
  return {
    notifyUser: answer !== 'no',
    reasonType: type,
    // Words may have been written before another reason was chosen.
    reason: type === 'other' ? reason.value.peek() : null,
  };
}

const answers = [
  ['no', 'No, do not notify the user.'],
  ['yes', 'Yes, notify the user.'],
  ['yes-reason', 'Yes, notify the user and show them the following reason.'],
] as const;

interface AuthorNoticeInputsProps {
  notice: AuthorNotice;
  question: string;
  reasons: readonly (readonly [value: string, label: string])[];
}

/** Whether the author of a post hears what a moderator does with it, and why. */
export function AuthorNoticeInputs({ notice, question, reasons }: AuthorNoticeInputsProps) {
  const givesReason = useReactive(() => notice.notifyUser.value.value === 'yes-reason');
  return (
    <>
      <RadioGroup label={question} field={notice.notifyUser} choices={answers} />
      {givesReason && (
        <ReasonChoices
          {...notice}
          label="Eject reason"
          choices={reasons}
          input="Enter other eject reason."
          help="This is shown to the post author."
        />
      )}
    </>
  );
}
