/*
 * Shows one configuration option with the input that fits the type of its default value, and
 * writes each edit to the option as an override at once. A tile is locked while the option is
 * excluded or mod values are off, and then says why. Number and text inputs share a component that
 * keeps a draft of the typed text, apart from the value that the option makes of it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  type AnyOption,
  modValuesEnabled,
  type RemoteConfigOption,
} from '@/services/config/options';
import { AppTextInput, type AppTextInputProps } from '@/ui/forms/inputs/AppTextInput';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { SwitchRow } from '@/ui/forms/inputs/SwitchRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/**
 * The largest number this allows, 999,999,999,999, is well below 2 to the power of 53, so Number
 * holds it exactly.
 */
const MOST_DIGITS = 12;

/** One option of the configuration, to be set on this device. */
export function OptionTile({ option }: { option: AnyOption }) {
  // One call gives both the note and the lock, so an input can't be locked without a reason shown.
  // It runs inside `useReactive` so that the tile follows the values it reads.
  const lock = useReactive(() => whyLocked(option));
  const locked = lock !== null;
  return (
    <View style={styles.tile}>
      {isSwitch(option) && <SwitchOption {...{ option, locked }} />}
      {isNumber(option) && <NumberOption {...{ option, locked }} />}
      {isText(option) && <TextOption {...{ option, locked }} />}
      {option.conditions.length > 0 && (
        <Note text={`Conditions: ${option.conditions.join(', ')}`} />
      )}
      {lock && <Note text={lock} />}
    </View>
  );
}

/**
 * Exclusion comes first because turning mod values on wouldn't lift it; the other note would send
 * the reader to a switch that doesn't help.
 */
function whyLocked(option: AnyOption): string | null {
  if (option.isExcluded) {
    return 'Conditions are not met - using default value. Conditions can be altered below.';
  }
  if (modValuesEnabled.value) return null;
  return 'Mod values are disabled. Enable mod values above to allow altering config values.';
}

/**
 * These three guards go by the default value, not the current one, and at most one of them holds.
 * An option whose default is of another type gets no input, only its notes.
 */
const isSwitch = (option: AnyOption): option is RemoteConfigOption<boolean> =>
  typeof option.defaultValue === 'boolean';
const isNumber = (option: AnyOption): option is RemoteConfigOption<number> =>
  typeof option.defaultValue === 'number';
const isText = (option: AnyOption): option is RemoteConfigOption<string> =>
  typeof option.defaultValue === 'string';

interface OptionProps<T extends boolean | number | string> {
  option: RemoteConfigOption<T>;
  locked: boolean;
}

const SwitchOption = ({ option, locked }: OptionProps<boolean>) => (
  <SwitchRow
    label={option.description}
    disabled={locked}
    isOn={useReactive(() => option.value)}
    onChange={(isOn) => option.setOverride(isOn)}
  />
);

/**
 * Everything but digits is dropped while typing: "1a2" becomes 12, and "-5" becomes 5. An emptied
 * input sets the default as the override, since Number would turn the empty text into 0.
 */
const NumberOption = ({ option, locked }: OptionProps<number>) => (
  <OptionInput
    label={option.description}
    help={`${option.defaultValue}`}
    text={useReactive(() => `${option.value}`)}
    disabled={locked}
    inputMode="numeric"
    maxLength={MOST_DIGITS}
    clean={(text) => text.replace(/\D/g, '')}
    onEdit={(digits) => option.setOverride(digits === '' ? option.defaultValue : Number(digits))}
  />
);

/**
 * Here an emptied input passes null, which gives the override up, so an empty text can't be set as
 * one. The help shows the default beside the remote value, with nothing between the brackets where
 * there is none.
 */
function TextOption({ option, locked }: OptionProps<string>) {
  const { value, given } = useReactive(() => ({
    value: option.value,
    given: option.remoteValue ?? '',
  }));
  return (
    <OptionInput
      label={option.description}
      help={`default: [${option.defaultValue}], given: [${given}]`}
      text={value}
      disabled={locked}
      autoCapitalize="none"
      autoCorrect={false}
      onEdit={(text) => option.setOverride(text === '' ? null : text)}
    />
  );
}

interface OptionInputProps extends Omit<AppTextInputProps, 'value'> {
  help: string;
  text: string;
  clean?: (text: string) => string;
  onEdit: (text: string) => void;
}

/** Keeps what is typed until it is left, since an emptied input stands for another value. */
function OptionInput({ help, text, clean = (it) => it, onEdit, ...input }: OptionInputProps) {
  // Null means that nobody is typing, and the option's value is shown. An empty draft is a draft
  // too, hence `??` and not `||` where it is used.
  const [draft, setDraft] = useState<string | null>(null);
  // With a default of 20, clearing a number input shows an empty field while the override is
  // already 20; on leaving, the draft goes and 20 appears. Likewise "007" stays as typed until
  // then and becomes 7.
  const edit = (typed: string) => {
    const next = clean(typed);
    setDraft(next);
    onEdit(next);
  };
  return (
    <FormFieldGroup label={input.label}>
      <AppTextInput
        {...input}
        value={draft ?? text}
        onChangeText={edit}
        onBlur={() => setDraft(null)}
      />
      <Note text={help} />
    </FormFieldGroup>
  );
}

const Note = ({ text }: { text: string }) => (
  <AppText variant="bodySmall" color="fgMuted">
    {text}
  </AppText>
);

const styles = StyleSheet.create({ tile: { gap: space.xs } });
