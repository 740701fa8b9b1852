import type { ReactNode } from 'react';
import { Keyboard, Platform, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Ref } from '@/core/ref';
import { ModalRoute } from '@/routes/AppRoute';
import { requestClose } from '@/routes/back';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';
import { AboveKeyboard } from '@/ui/layout/AboveKeyboard';
import { usePageHeading } from '@/ui/layout/pageHeading';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Blurred } from './Blurred';
import { Barrier } from './ModalSurroundings';

const DIALOG_DURATION_MS = 200;

/** Closes the dialog or sheet that it was given to; false when that was closed before. */
export type CloseModal<Result> = (result?: Result) => boolean;

export interface AppDialogOptions {
  /** A tap beside the dialog closes it. */
  dismissible?: boolean;
  /** It closes by itself as soon as this is false. */
  onlyWhile?: Ref<boolean>;
  padding?: number;
}

/** Shows content in the app's dialog frame; resolves with what it is closed with. */
export function showAppDialog<Result>(
  content: (close: CloseModal<Result>) => ReactNode,
  { dismissible = false, onlyWhile, padding = space.xl }: AppDialogOptions = {},
): Promise<Result | undefined> {
  // In browsers the dialog takes the focus, and hands it back.
  if (Platform.OS !== 'web') Keyboard.dismiss();
  const route = new ModalRoute<Result>({ kind: 'dialog', duration: DIALOG_DURATION_MS }, () => (
    <AppDialogFrame
      padding={padding}
      onBarrierTap={dismissible ? () => void requestClose(route) : undefined}
    >
      {content(close)}
    </AppDialogFrame>
  ));
  const close: CloseModal<Result> = (result) => closeRoute(route, result);
  const stop = onlyWhile?.addListener(() => onlyWhile.peek() || close());
  void route.popped.then(stop);
  return pushBuiltRoute(route);
}

interface AppDialogFrameProps {
  padding: number;
  onBarrierTap?: () => void;
  children: ReactNode;
}

function AppDialogFrame({ padding, onBarrierTap, children }: AppDialogFrameProps) {
  const { background } = usePalette();
  const insets = useSafeAreaInsets();
  return (
    <AboveKeyboard>
      <Blurred />
      <View style={[StyleSheet.absoluteFill, styles.dimming]} />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[
          styles.around,
          { paddingTop: insets.top + space.xl, paddingBottom: insets.bottom + space.xl },
        ]}
      >
        <Barrier onTap={onBarrierTap} />
        <View {...usePageHeading()} style={[styles.card, { backgroundColor: background, padding }]}>
          {children}
        </View>
      </ScrollView>
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  dimming: { backgroundColor: 'rgba(0, 0, 0, 0.54)' },
  around: { flexGrow: 1, justifyContent: 'center', alignItems: 'center', paddingHorizontal: 32 },
  card: {
    width: '100%',
    maxWidth: 640,
    borderRadius: radius.md,
    boxShadow: elevation4Shadows,
  },
});
