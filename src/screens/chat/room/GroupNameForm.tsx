/*
 * Lets a group's name be edited and sends it over the room's channel. The form loads its length
 * bounds first and only then creates the field, so the input appears after the load. The form is
 * also put into the shared screen state, where the button in the page's bar finds it, and a
 * successful save closes the panel if this form is still the one shown.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { getIfType, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { PhoenixException } from '@/realtime/phoenix/errors';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import type { FormField } from '@/ui/forms/FormField';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { useForm } from '@/ui/forms/useForm';
import { maxLengthValidator, minLengthValidator, type Validator } from '@/ui/forms/validators';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { space } from '@/ui/theme/spacing';
import { ChatRoomScope } from './ChatRoomScreenState';

/** The form for a group's name. The button that saves it stands in the page's bar. */
export function GroupNameForm({ room }: { room: Ref<ChatRoomModel> }) {
  const screen = useValueScope(ChatRoomScope);
  const { form, title } = useForm(() => {
    // A ref, because the field does not exist until the form has loaded, and its arrival has to
    // draw the input.
    const title = new Ref<FormField<string> | null>(null);
    const form = new AppForm({
      loadUrl: '/web/chat/rooms/room-edit',
      onLoad: ({ titleMinLength, titleMaxLength }) => {
        // A bound that is missing or no integer falls back to 3 or 50.
        const min = getIfType(titleMinLength, payloadTypes.int) ?? 3;
        const max = getIfType(titleMaxLength, payloadTypes.int) ?? 50;
        const held = form.field<string>('title', {
          initialValue: room.peek().givenTitle,
          optional: true,
          validators: [trimmed(minLengthValidator(min)), trimmed(maxLengthValidator(max))],
        });
        title.set(held);
      },
      onSubmit: async () => {
        // The channel is null without a connection or before the room is joined. Throwing lets the
        // submit fail; returning would look like a saved name and close nothing.
        if (!screen.channel) throw new PhoenixException();
        await screen.channel.updateTitle(title.peek()?.value.peek() ?? '');
        // Another panel may be open by then, or the same one anew.
        const isShown = screen.panel.peek() === 'settings' && screen.settingsForm.peek() === form;
        // From the settings this leads to the messages.
        if (isShown) screen.leavePanel();
      },
    });
    return { form, title };
  });
  // The cleanup takes the form back when the panel closes, so the bar's button does not hold on to
  // one that is gone.
  useEffect(() => {
    screen.settingsForm.set(form);
    return () => screen.settingsForm.set(null);
  }, [screen, form]);
  const field = useRefValue(title);
  return (
    <View style={styles.section}>
      <AppFormScaffold form={form}>
        {field && <AppFormTextInput field={field} label="Group Name" />}
      </AppFormScaffold>
    </View>
  );
}

/**
 * Spaces at the ends do not count towards the length: '  ab  ' is judged as 'ab', which is too
 * short for a minimum of 3. A missing value stays null for the validator.
 */
const trimmed =
  (validator: Validator<string>): Validator<string> =>
  (value) =>
    validator(value?.trim() ?? null);

const styles = StyleSheet.create({
  section: { paddingHorizontal: space.md, minHeight: 48 },
});
