/*
 * Shows the live camera in a square and hands over the text of the QR codes it sees, one at a
 * time. The camera permission decides what fills the square: a loading picture while it is still
 * unknown, the camera once it is granted, and otherwise a notice with a button below to ask again.
 * While a text is being handled, the loading picture also takes the camera's place.
 */
import { CameraView, useCameraPermissions } from 'expo-camera';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { sleep } from '@/core/async';
import { openAppSettings } from '@/platform/appSettings';
import { onLifecycleChange } from '@/platform/lifecycle';
import { prepareQrReader } from '@/platform/qrReader';
import { AppButton } from '@/ui/button/AppButton';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

// Runs once, when this module is first loaded, and so before a camera view is rendered.
prepareQrReader();

interface QrScannerViewProps {
  /** Gets one text at a time; scanning goes on a moment after it is done. */
  onScan: (text: string) => Promise<void>;
}

/** Looks for QR codes through the camera, once that is allowed. */
export function QrScannerView({ onScan }: QrScannerViewProps) {
  const [permission, request, refresh] = useCameraPermissions();
  const [isBusy, setBusy] = useState(false);
  // The ref blocks at once, while the state only takes effect with the next render, and the camera
  // may report the same code several times before that.
  const busy = useRef(false);
  // The user may return from the system's settings, where they have allowed the camera.
  useEffect(() => onLifecycleChange((state) => state === 'resumed' && void refresh()), [refresh]);

  const scanned = async (text: string) => {
    if (busy.current) return;
    busy.current = true;
    setBusy(true);
    // The pause of half a second comes after `onScan` is done and keeps a code that is still in
    // view from being reported again right away. If `onScan` rejects, the pause is skipped, but
    // both flags are reset all the same, so the camera comes back.
    try {
      await onScan(text);
      await sleep(500);
    } finally {
      busy.current = false;
      setBusy(false);
    }
  };

  const ask = async () => {
    // Only an explicit `false` leads to the settings, because the system then no longer shows its
    // own prompt. While the permission is unknown, the normal request is made.
    if (permission?.canAskAgain !== false) return void request();
    const answer = await showConfirmDialog({
      type: 'ok',
      title: 'Open app settings?',
      message: "You'll need to enable camera permissions manually through your system settings.",
    });
    if (answer) openAppSettings();
  };

  return (
    <View style={styles.column}>
      <View style={styles.square}>
        {isBusy || !permission ? (
          <LoadingMascot />
        ) : permission.granted ? (
          <CameraView
            facing="back"
            barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
            onBarcodeScanned={({ data }) => void scanned(data)}
            style={StyleSheet.absoluteFill}
          />
        ) : (
          <NoCamera />
        )}
      </View>
      {permission && !permission.granted && (
        <AppButton label="Update camera permissions" variant="outline" block onPress={ask} />
      )}
    </View>
  );
}

function NoCamera() {
  const { surface } = usePalette();
  return (
    <View style={[StyleSheet.absoluteFill, styles.refused, { backgroundColor: surface }]}>
      <AppText color="fgMuted" align="center">
        Camera permissions are required to scan QR codes.
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.md },
  square: {
    aspectRatio: 1,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  refused: { alignItems: 'center', justifyContent: 'center', padding: space.xl },
});
