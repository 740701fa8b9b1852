import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { AppButton } from '@/ui/button/AppButton';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { showAppDialog } from './showAppDialog';

type ConfirmationButtonType = 'yes' | 'ok' | 'custom';

interface ConfirmDialogOptions {
  type?: ConfirmationButtonType;
  title?: string;
  message?: string;
  /** Shown in place of the message. */
  body?: ReactNode;
  /** The two labels count for the type `custom` only. */
  confirmLabel?: string;
  cancelLabel?: string;
  onConfirm?: () => void;
  onCancel?: () => void;
  capitalizeLabels?: boolean;
  /** Nobody needs to answer any more once this is false. */
  onlyWhile?: Ref<boolean>;
}

export function confirmationLabels({
  type = 'yes',
  confirmLabel = 'Yes',
  cancelLabel = 'No',
}: ConfirmDialogOptions): { confirm: string; cancel: string } {
  if (type === 'ok') return { confirm: 'OK', cancel: 'Cancel' };
  return type === 'yes'
    ? { confirm: 'Yes', cancel: 'No' }
    : { confirm: confirmLabel, cancel: cancelLabel };
}

/** Resolves with the answer, or with nothing when the question was dismissed. */
export async function showConfirmDialog(
  options: ConfirmDialogOptions = {},
): Promise<boolean | undefined> {
  const answer = await showAppDialog<boolean>(
    (close) => <Question {...options} onAnswer={close} />,
    { dismissible: true, onlyWhile: options.onlyWhile },
  );
  // Only now, so that a dialog shown by the callback lies over the screen and not over this one.
  if (answer === true) options.onConfirm?.();
  if (answer === false) options.onCancel?.();
  return answer;
}

function Question(options: ConfirmDialogOptions & { onAnswer: (answer: boolean) => void }) {
  const { title = 'Confirm...', message, body, capitalizeLabels = true, onAnswer } = options;
  const labels = confirmationLabels(options);
  return (
    <View style={styles.question}>
      <AppText variant="titleLarge" role="heading">
        {title}
      </AppText>
      {body ?? (message !== undefined && <AppText variant="bodyLarge">{message}</AppText>)}
      <View style={styles.answers}>
        <AppButton
          label={labels.cancel}
          capitalize={capitalizeLabels}
          onPress={() => onAnswer(false)}
        />
        <AppButton
          primary
          label={labels.confirm}
          capitalize={capitalizeLabels}
          onPress={() => onAnswer(true)}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  question: { gap: space.md },
  answers: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: space.sm,
    marginTop: space.xs,
  },
});
