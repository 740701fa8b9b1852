import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppButton } from '@/ui/button/AppButton';
import { space } from '@/ui/theme/spacing';
import { showAppDialog } from './showAppDialog';

interface FramedDialogOptions {
  padding?: number;
  /** Buttons below the content. */
  actions?: ReactNode;
}

/**
 * Shows a view in the dialog frame; resolves with what `popAppRoute` closes it with.
 * @public
 */
export function showFramedDialog<Result>(
  content: ReactNode,
  { padding = space.md, actions }: FramedDialogOptions = {},
): Promise<Result | undefined> {
  return showAppDialog<Result>(
    () => (
      <>
        {content}
        {actions && <View style={styles.actions}>{actions}</View>}
      </>
    ),
    { dismissible: true, padding },
  );
}

/** Shows something to look at, which a tap beside it or its own button takes away. */
export function showDismissibleAppDialog(content: ReactNode): Promise<unknown> {
  return showAppDialog(
    (close) => (
      <>
        {content}
        <View style={styles.actions}>
          <AppButton label="Close" onPress={() => close()} />
        </View>
      </>
    ),
    { dismissible: true },
  );
}

const styles = StyleSheet.create({
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: space.sm,
    marginTop: space.md,
  },
});
