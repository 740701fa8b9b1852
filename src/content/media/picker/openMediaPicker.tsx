import { type DeviceGallery, deviceGallery } from '@/platform/gallery';
import type { PickedMediaFile } from '@/services/media/MediaGallery';
import type { MediaPickerFileType, MediaPickerOptions } from '@/services/media/pickerRequirements';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { MediaPickerSheet } from './MediaPickerSheet';

export interface MediaPickerRequest {
  options?: MediaPickerOptions;
  /** Asks the site what it takes. What it gives counts in place of all of `options`. */
  limitsLoader?: () => Promise<MediaPickerOptions | null>;
  /** Without it one may choose as many as one likes. */
  maxCount?: number;
  /** In place of the device's own: for the style guide and tests. */
  device?: DeviceGallery;
}

/**
 * Lets people choose photos or videos of their device. Resolves with what they chose, in their
 * order, or with nothing when they left. `pickedImageResize` makes each ready to be uploaded.
 */
export const openMediaPicker = (
  fileType: MediaPickerFileType,
  { device = deviceGallery, ...request }: MediaPickerRequest = {},
): Promise<PickedMediaFile[] | undefined> =>
  showAppSheet<PickedMediaFile[]>('media-picker', (close) => (
    <MediaPickerSheet {...request} {...{ fileType, device, close }} />
  ));
