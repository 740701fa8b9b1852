import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCloser } from '@/routes/back';
import { pollLimits } from '@/services/posts/editorLimits';
import {
  newPoll,
  type PollTime,
  type PostPollData,
  pollDuration,
  pollProblem,
  pollTimeOf,
} from '@/services/posts/postPoll';
import { AppButton } from '@/ui/button/AppButton';
import { ExplainedButton } from '@/ui/button/ExplainedButton';
import { RemoveMenu } from '@/ui/button/RemoveMenu';
import type { FormField } from '@/ui/forms/FormField';
import { FormScroller } from '@/ui/forms/FormScroller';
import { AppTextInput } from '@/ui/forms/inputs/AppTextInput';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { SwitchRow } from '@/ui/forms/inputs/SwitchRow';
import { useDiscardQuestion } from '@/ui/forms/useDiscardQuestion';
import { PageFrame } from '@/ui/layout/PageFrame';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

interface PollEditorScreenProps {
  field: FormField<PostPollData>;
  maxItemLength: number;
}

interface Choice {
  key: number;
  text: string;
}

const timeParts = [
  ['days', 'Days'],
  ['hours', 'Hours'],
  ['minutes', 'Minutes'],
] as const;

/** Asks readers something: the choices, how long it runs, and whether its results are seen. */
export function PollEditorScreen({ field, maxItemLength }: PollEditorScreenProps) {
  const close = useCloser();
  const saved = field.value.peek();
  const hasStarted = saved?.hasStarted === true;
  const [choices, setChoices] = useState<readonly Choice[]>(() =>
    (saved ?? newPoll).items.map((text, key) => ({ key, text })),
  );
  const [time, setTime] = useState<PollTime>(() => pollTimeOf((saved ?? newPoll).duration));
  const [isPrivate, setPrivate] = useState((saved ?? newPoll).isPrivate);
  const [isTouched, setTouched] = useState(false);

  const items = choices.map(({ text }) => text);
  // A saved poll counts as valid, even if the site wouldn't take a new one like it.
  const problem = hasStarted ? null : pollProblem(time, items);
  const mayBeSaved = isTouched || !saved;
  useDiscardQuestion({ applies: () => isTouched });

  /** Marks the poll as changed, so that it can be saved and leaving asks first. */
  const touch =
    <T,>(set: (value: T) => void) =>
    (value: T) => {
      set(value);
      setTouched(true);
    };
  const save = () => {
    const duration = hasStarted && saved ? saved.duration : pollDuration(time);
    field.edit({ duration, isPrivate, items, hasStarted });
    close();
  };
  const remove = () => {
    field.edit(null);
    close();
  };
  return (
    <PageFrame
      title="Post Poll"
      actions={
        <>
          {mayBeSaved && (
            <ExplainedButton
              obstacle={problem}
              label="Save"
              variant="solid"
              primary
              onPress={save}
            />
          )}
          {saved && (
            <RemoveMenu
              label="Remove Poll"
              question="Are you sure you want to remove your poll?"
              onRemove={remove}
            />
          )}
        </>
      }
    >
      <FormScroller contentContainerStyle={styles.column}>
        <Choices
          choices={choices}
          maxLength={maxItemLength}
          isFixed={hasStarted}
          onChange={touch(setChoices)}
          onAdd={() => setChoices([...choices, { key: (choices.at(-1)?.key ?? 0) + 1, text: '' }])}
        />
        <FormFieldGroup label="Duration">
          <View style={styles.time}>
            {timeParts.map(([part, label]) => (
              <View key={part} style={styles.part}>
                <AppText variant="bodySmall" color="fgMuted">
                  {label}
                </AppText>
                <AppTextInput
                  label={label}
                  value={time[part]}
                  disabled={hasStarted}
                  inputMode="numeric"
                  onChangeText={(text) =>
                    touch(setTime)({ ...time, [part]: text.replace(/\D/g, '') })
                  }
                />
              </View>
            ))}
          </View>
        </FormFieldGroup>
        <FormFieldGroup label="Privacy">
          <SwitchRow
            label="Hide the results"
            description="The poll's results will be kept hidden if this is turned on."
            isOn={isPrivate}
            onChange={touch(setPrivate)}
          />
        </FormFieldGroup>
      </FormScroller>
    </PageFrame>
  );
}

interface ChoicesProps {
  choices: readonly Choice[];
  maxLength: number;
  isFixed: boolean;
  onChange: (choices: readonly Choice[]) => void;
  onAdd: () => void;
}

function Choices({ choices, maxLength, isFixed, onChange, onAdd }: ChoicesProps) {
  const [first] = useState(choices);
  const isNew = (key: number) => first.every((choice) => choice.key !== key);
  return (
    <FormFieldGroup label="Choices">
      {choices.map(({ key, text }, i) => (
        <AppTextInput
          key={key}
          label={`Choice ${i + 1}`}
          value={text}
          autoFocus={isNew(key)}
          maxLength={maxLength}
          disabled={isFixed}
          onChangeText={(text) =>
            onChange(choices.map((choice) => (choice.key === key ? { key, text } : choice)))
          }
          action={
            i >= pollLimits.fewestChoices &&
            !isFixed && (
              <AppButton
                icon="remove"
                accessibilityLabel={`Remove choice ${i + 1}`}
                onPress={() => onChange(choices.filter((choice) => choice.key !== key))}
              />
            )
          }
        />
      ))}
      {choices.length < pollLimits.mostChoices && !isFixed && (
        <AppButton label="Add Choice" icon="add" variant="outline" onPress={onAdd} />
      )}
    </FormFieldGroup>
  );
}

const styles = StyleSheet.create({
  column: { padding: space.lg, gap: space.xl },
  time: { flexDirection: 'row', gap: space.md },
  part: { flex: 1, gap: space.xs },
});
