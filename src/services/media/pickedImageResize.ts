import { trackEvent } from '@/core/analytics';
import { PayloadError } from '@/core/failures';
import type { UploadFile } from '@/core/http';
import { type ResizedPicture, resizePicture } from '@/platform/gallery';
import type { PickedMediaFile } from './MediaGallery';

const TIME_LIMIT_MS = 10_000;
/** More at once would run out of memory on a phone, and each of them out of time. */
const AT_ONCE = 2;

/** Photos as phones keep them, RAW ones, and much of what the web shows: the site takes none. */
const isRefused = ({ name, type = '' }: UploadFile) =>
  /\.(hei[cf]|avif|dng)$/i.test(name) || /^image\/(hei[cf]|avif|x-adobe-dng)/i.test(type);

/**
 * The file that is sent for a picked one. A picture over the site's limits is made smaller first,
 * and one that the site wouldn't take is written anew.
 */
export async function pickedImageResize(picked: PickedMediaFile): Promise<UploadFile> {
  const { asset, isGif, targetSize } = picked;
  const file = await asset.file();
  if (asset.kind !== 'image') return file;
  const size = targetSize ?? (isRefused(file) ? asset : null);
  if (isGif || !size) {
    trackEvent('media_picker_image_resize_skip', {
      image_width: asset.width,
      image_height: asset.height,
      ...(targetSize && {
        target_width: Math.trunc(targetSize.width),
        target_height: Math.trunc(targetSize.height),
      }),
      is_gif: isGif,
    });
    return file;
  }
  return inTurn(async () => {
    const start = Date.now();
    const work = resizePicture(file, size).finally(() => file.removeCopy?.());
    const resized = await withTimeLimit(work);
    void report(picked, resized, Date.now() - start).catch(ignore);
    return resized.file;
  });
}

let running = 0;
const waiting: (() => void)[] = [];

async function inTurn<T>(work: () => Promise<T>): Promise<T> {
  if (running >= AT_ONCE) await new Promise<void>((start) => waiting.push(start));
  else running += 1;
  try {
    return await work();
  } finally {
    const next = waiting.shift();
    if (next) next();
    else running -= 1;
  }
}

async function withTimeLimit(work: Promise<ResizedPicture>): Promise<ResizedPicture> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(new PayloadError('Your file took too long to process.'));
      void work.then(({ file }) => file.removeCopy?.(), ignore);
    }, TIME_LIMIT_MS);
  });
  const result = work.catch(() => {
    throw new PayloadError('There was an issue processing your file.');
  });
  try {
    return await Promise.race([result, timeout]);
  } finally {
    clearTimeout(timer);
  }
}

async function report({ asset }: PickedMediaFile, end: ResizedPicture, time: number) {
  const startBytes = await asset.size();
  trackEvent('media_picker_image_resize', {
    time_in_ms: time,
    start_width: asset.width,
    start_height: asset.height,
    end_width: end.width,
    end_height: end.height,
    start_bytes: startBytes,
    end_bytes: end.bytes,
    filesize_scale_ratio: end.bytes / startBytes,
    dimensions_scale_ratio: end.width / asset.width,
  });
}

/** Failed reports and late pictures hold up no upload. */
const ignore = () => {};
