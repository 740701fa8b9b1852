import { StyleSheet } from 'react-native';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import type { AppForm } from './AppForm';

interface AppFormSubmitButtonProps {
  form: AppForm;
  label: string;
  block?: boolean;
  /** Stays in view, disabled, while there is nothing to submit. */
  showWhenClean?: boolean;
}

/** Comes into view once something valid was changed, and is busy until that is saved. */
export function AppFormSubmitButton(props: AppFormSubmitButtonProps) {
  const { form, label, block, showWhenClean = false } = props;
  const { canSubmit, submitting } = useReactive(() => ({
    canSubmit: form.canSubmit,
    submitting: form.submitting.value,
  }));
  if (!canSubmit && !submitting && !showWhenClean) return null;
  return (
    <AppButton
      label={label}
      variant="solid"
      primary
      block={block}
      loading={submitting}
      disabled={!canSubmit}
      onPress={() => void form.submit()}
      style={block && styles.wide}
    />
  );
}

// As high as the other buttons that sign people in.
const styles = StyleSheet.create({ wide: { minHeight: 44 } });
