/*
 * Turns the site's answer into options for the media picker, with bounds only for file size, width
 * and height.
 */
import { apiRequest } from '@/core/api';
import { getIfType, payloadTypes } from '@/core/payload';
import type { MediaPickerOptions } from './pickerRequirements';

/** Loads the site's limits for pictures in texts. */
export async function loadMediaUploadLimits(): Promise<MediaPickerOptions> {
  const payload = await apiRequest('/web/dash/media-items');
  // A missing limit becomes undefined, which the picker's checks take as no bound.
  const limit = (key: string) => getIfType(payload[key], payloadTypes.int) ?? undefined;
  return {
    maxFilesize: limit('maxFilesize'),
    maxWidth: limit('maxWidth'),
    maxHeight: limit('maxHeight'),
  };
}
