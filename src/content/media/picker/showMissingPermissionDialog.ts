import { openAppSettings } from '@/platform/appSettings';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';

interface MissingPermissionOptions {
  /** The name of the missing permission: "camera". */
  type: string;
  askFirst?: boolean;
}

/** Leads to the system's settings, where the app can be given what it was refused. */
export async function showMissingPermissionDialog({
  type,
  askFirst = false,
}: MissingPermissionOptions): Promise<void> {
  const goes =
    !askFirst ||
    (await showConfirmDialog({
      type: 'custom',
      title: 'Missing Permissions',
      message: `We don't have permissions to access your device's ${type}.\n\nWould you like to open your device's permission settings?`,
      confirmLabel: 'Open Settings',
      cancelLabel: 'Cancel',
    }));
  if (goes) openAppSettings();
}
