import { ErrorController } from '@/core/errors';
import { type DeviceGallery, deviceGallery } from '@/platform/gallery';
import { MediaGallery, type PickedMediaFile } from '@/services/media/MediaGallery';
import type { MediaPickerFileType, MediaPickerOptions } from '@/services/media/pickerRequirements';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { MediaPickerSheet } from './MediaPickerSheet';

export interface MediaPickerRequest {
  options?: MediaPickerOptions;
  /** Loads the site's limits, which replace all of `options`. */
  limitsLoader?: () => Promise<MediaPickerOptions | null>;
  /** Without it one may choose as many as one likes. */
  maxCount?: number;
  /** In place of the device's own: for the style guide and tests. */
  device?: DeviceGallery;
}

/**
 * Lets people choose photos or videos of their device. Resolves with what they chose, in their
 * order, or with nothing when they left. `pickedImageResize` makes each ready to be uploaded.
 *
 * Browsers open their dialog only shortly after a tap: nothing may be waited for between the two.
 */
export function openMediaPicker(
  fileType: MediaPickerFileType,
  { device = deviceGallery, options = {}, limitsLoader, maxCount }: MediaPickerRequest = {},
): Promise<PickedMediaFile[] | undefined> {
  let take: (limits: MediaPickerOptions) => void = () => {};
  const limits = new Promise<MediaPickerOptions>((resolve) => {
    take = resolve;
  });
  const errors = new ErrorController(async () => take((await limitsLoader?.()) ?? options));
  const gallery = new MediaGallery({ fileType, device, maxCount, options: limits });
  void gallery.start();
  void errors.retryNow();
  return showAppSheet<PickedMediaFile[]>('media-picker', (close) => (
    <MediaPickerSheet {...{ gallery, errors, close }} />
  ));
}
