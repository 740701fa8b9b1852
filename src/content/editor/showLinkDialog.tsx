import { StyleSheet, View } from 'react-native';
import { isSafeAddress } from '@/core/webAddress';
import { showAppDialog } from '@/ui/dialogs/showAppDialog';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { useForm } from '@/ui/forms/useForm';
import type { Validator } from '@/ui/forms/validators';
import { space } from '@/ui/theme/spacing';

/** A word, a dot and a word make a link, and nothing that runs or reads what lies on the device. */
export const linkValidator: Validator<string> = (text) =>
  /\w+\.\w+/.test(text ?? '') && isSafeAddress(text ?? '') ? null : 'You must enter a valid link.';

/** Without a scheme a link takes that of the page that it is read on. */
export const completeLink = (text: string): string =>
  /^(mailto:|[a-z][a-z0-9+\-.]*:\/\/)/i.test(text) ? text : `//${text}`;

/** Asks where the selected words are to lead. */
export const showLinkDialog = (): Promise<string | undefined> =>
  showAppDialog<string>((close) => <InsertLinkDialog onSubmit={close} />, {
    dismissible: true,
    padding: 0,
  });

function InsertLinkDialog({ onSubmit }: { onSubmit: (link: string) => void }) {
  const { form, link } = useForm(() => {
    const form = new AppForm({
      confirmDiscard: false,
      onSubmit: () => onSubmit(completeLink((link.value.peek() ?? '').trim())),
    });
    const link = form.field<string>('link', { initialValue: '', validators: [linkValidator] });
    return { form, link };
  });
  return (
    <View style={styles.dialog}>
      <AppFormTextInput
        field={link}
        label="Link"
        placeholder="https://example.com"
        inputMode="url"
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
        onSubmitEditing={() => void form.submit()}
      />
      <View style={styles.end}>
        <AppFormSubmitButton form={form} label="Insert Link" showWhenClean />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  dialog: { gap: space.md, padding: space.md },
  end: { alignItems: 'flex-end' },
});
