import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { AppButton } from '@/ui/button/AppButton';
import { SelectableThumbnailStrip } from '@/ui/image/SelectableThumbnailStrip';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { radius } from '@/ui/theme/spacing';
import type { FormField } from '../FormField';
import { ChoiceRow } from './ChoiceRow';

interface Described {
  label: string;
  description?: string;
  disabled?: boolean;
}

export function FormCheckbox({ field, ...look }: Described & { field: FormField<boolean> }) {
  const checked = useRefValue(field.value) === true;
  return (
    <ChoiceRow {...look} role="checkbox" checked={checked} onPress={() => field.edit(!checked)} />
  );
}

interface RadioProps<T> extends Described {
  field: FormField<T>;
  option: T;
  /** In place of setting the field's value. */
  onChoose?: (option: T) => void;
}

export function FormRadioOption<T>({ field, option, onChoose, ...look }: RadioProps<T>) {
  const checked = useReactive(() => Object.is(field.value.value, option));
  const choose = () => (onChoose ? onChoose(option) : field.edit(option));
  return <ChoiceRow {...look} role="radio" checked={checked} onPress={choose} />;
}

interface ListItemProps<T> {
  field: FormField<T[]>;
  item: T;
}

function useListItem<T>({ field, item }: ListItemProps<T>) {
  const list = useRefValue(field.value) ?? [];
  const included = list.includes(item);
  const toggle = () =>
    field.edit(included ? list.filter((other) => !Object.is(other, item)) : [...list, item]);
  return { included, toggle };
}

/** Ticks one item in or out of a list. */
export function FormListCheckbox<T>({ field, item, ...look }: Described & ListItemProps<T>) {
  const { included, toggle } = useListItem({ field, item });
  return <ChoiceRow {...look} role="checkbox" checked={included} onPress={toggle} />;
}

export function FormToggleChip<T>({ field, item, label }: ListItemProps<T> & { label: string }) {
  const { included, toggle } = useListItem({ field, item });
  return (
    <AppButton
      label={label}
      capitalize={false}
      variant={included ? 'solid' : 'outline'}
      primary={included}
      borderRadius={radius.pill}
      checked={included}
      onPress={toggle}
    />
  );
}

interface PictureOption<T> {
  picture: Ref<MediaItem>;
  value: T;
}

interface ChoiceProps<T> {
  /** The name of the choice, for screen readers. */
  name: string;
  field: FormField<T>;
  options: readonly PictureOption<T>[];
  /** The name of the option to choose nothing, where that is allowed. */
  none?: string;
  onChosen?: (value: T | null) => void;
}

/** One of several things that are told apart by their pictures. */
export function FormChoice<T>({ name, field, options, none, onChosen }: ChoiceProps<T>) {
  const value = useRefValue(field.value);
  const choose = (index: number) => {
    const chosen = options[index]?.value ?? null;
    field.edit(chosen);
    onChosen?.(chosen);
  };
  return (
    <SelectableThumbnailStrip
      name={name}
      items={options.map(({ picture }) => picture)}
      selected={options.findIndex((option) => Object.is(option.value, value))}
      none={none}
      onSelect={choose}
    />
  );
}

interface SelectProps<T> {
  options: readonly { label: string; value: T }[];
  value: T | null;
  onSelect: (value: T) => void;
}

/** One of a few, as a block of buttons. */
export function FormSelect<T>({ options, value, onSelect }: SelectProps<T>) {
  return (
    <View role="radiogroup">
      {options.map((option, i) => {
        const chosen = Object.is(option.value, value);
        return (
          <AppButton
            key={option.label}
            label={option.label}
            capitalize={false}
            block
            variant={chosen ? 'solid' : 'outline'}
            primary={chosen}
            checked={chosen}
            isOnlyChoice
            style={[i > 0 && styles.joined, cornersOf(i === 0, i === options.length - 1)]}
            onPress={() => onSelect(option.value)}
          />
        );
      })}
    </View>
  );
}

/** Only the ends of the block are round. */
function cornersOf(isFirst: boolean, isLast: boolean) {
  const top = isFirst ? radius.sm : 0;
  const bottom = isLast ? radius.sm : 0;
  return {
    borderTopLeftRadius: top,
    borderTopRightRadius: top,
    borderBottomLeftRadius: bottom,
    borderBottomRightRadius: bottom,
  };
}

const styles = StyleSheet.create({ joined: { marginTop: -1.5 } });
