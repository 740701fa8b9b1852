/*
 * Opens a dialog with a QR scanner and passes on the first claim code found. Scanned texts go
 * through `claimCodeIn`: one without a code is merely logged and the scanner carries on, while a
 * code closes the dialog and so settles the promise that `showClaimScanner` awaits. The scanner
 * itself sits behind a dynamic import, with a loading picture standing in for it.
 */
import { StyleSheet, View } from 'react-native';
import { AppLogger } from '@/core/logger';
import { vibrate } from '@/platform/haptics';
import { SheetCloseButton } from '@/ui/button/SheetCloseButton';
import { showAppDialog } from '@/ui/dialogs/showAppDialog';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { fetchedView } from '@/ui/states/fetchedView';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { claimCodeIn } from './claimLink';

/**
 * The placeholder is as square as the scanner's own picture area, which spares the dialog a jump
 * when the camera takes its place.
 */
const QrScannerView = fetchedView(
  'scanner',
  () => import('./QrScannerView').then((module) => module.QrScannerView),
  (controller) => (
    <LoadStateBuilder
      controller={controller}
      asPage={false}
      shrink
      builder={() => (
        <View style={styles.loading}>
          <LoadingMascot />
        </View>
      )}
    />
  ),
);

const logger = new AppLogger('PromoKeys');

/** Scans the code on a card or poster; `claim` gets it once the scanner has closed. */
export async function showClaimScanner(claim: (code: string) => Promise<void>): Promise<void> {
  // The close button passes no code, and then `claim` is not called.
  const code = await showAppDialog<string>((close) => <ClaimCodeScannerSheet onClose={close} />);
  if (code) await claim(code);
}

function ClaimCodeScannerSheet({ onClose }: { onClose: (code?: string) => void }) {
  // Never log the scanned text: a claim code can be used by anyone who reads it.
  const look = async (text: string) => {
    const code = claimCodeIn(text);
    if (!code) return logger.info('No /x/claim link or claim code found.');
    vibrate();
    logger.info('Found claim code in /x/claim link. Showing promo code dialog.');
    onClose(code);
  };
  return (
    <View style={styles.column}>
      <AppText variant="titleSmall" align="center">
        Scan a Quorvel QR code to redeem cool stuff
      </AppText>
      <QrScannerView onScan={look} />
      <SheetCloseButton onPress={() => onClose()} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.sm },
  loading: { aspectRatio: 1, alignItems: 'center', justifyContent: 'center' },
});
