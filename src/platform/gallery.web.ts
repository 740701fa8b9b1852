import { chosenAlbum } from './chosenAlbum';
import type {
  DeviceGallery,
  GalleryAsset,
  PickableKind,
  PictureSize,
  ResizedPicture,
} from './galleryTypes';
import { isTransparentAvif } from './isTransparentAvif';
import type { UploadFile } from './transport';

export * from './galleryTypes';

/** A browser shows no gallery: its own file choice opens, and what is chosen there is the album. */
export const deviceGallery: DeviceGallery = {
  asksSystem: true,
  hasAccess: async () => true,
  requestAccess: async () => true,

  albums: async () => [],

  async chooseFiles(kind) {
    const files = await askForFiles({ accept: `${kind}/*`, multiple: true });
    return chosenAlbum(files, (file) => describe(file, kind));
  },

  async capturePhoto() {
    const [file] = await askForFiles({ accept: 'image/*', capture: 'environment' });
    return file ? { path: file.name, file } : null;
  },

  async savePhoto({ path, file }) {
    return describe(new File([file ?? new Blob()], path, { type: file?.type }), 'image');
  },
};

async function askForFiles(options: { accept: string; multiple?: boolean; capture?: string }) {
  // Too long after a tap, as when its code came late, browsers open no dialog and say nothing of it.
  if (navigator.userActivation?.isActive === false) return [];
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    hidden: true,
    ...options,
  });
  // Safari may forget one that is not in the page, and with it what is being chosen.
  document.body.append(input);
  await new Promise((resolve) => {
    input.onchange = resolve;
    input.oncancel = resolve;
    input.click();
  });
  input.remove();
  return [...(input.files ?? [])];
}

let described = 0;

async function describe(file: File, kind: PickableKind): Promise<GalleryAsset> {
  const measures = await (kind === 'image' ? measureImage(file) : measureVideo(file)).catch(
    () => unreadable,
  );
  described += 1;
  return {
    id: `file-${described}`,
    kind,
    ...measures,
    file: async () => ({ name: file.name, type: file.type, blob: file }),
    firstBytes: (count) => readStart(file, count),
    size: async () => file.size,
  };
}

const readStart = async (file: Blob, count: number) =>
  new Uint8Array(await file.slice(0, count).arrayBuffer());

type Measures = Pick<GalleryAsset, 'width' | 'height' | 'duration' | 'preview'>;

const unreadable: Measures = { width: 0, height: 0, duration: 0, preview: null };

async function measureImage(file: File): Promise<Measures> {
  const image = new Image();
  // `decode()` would draw all of it, which takes a large photo four times as long.
  await new Promise((resolve, reject) => {
    image.onload = resolve;
    image.onerror = reject;
    image.src = URL.createObjectURL(file);
  });
  const { naturalWidth: width, naturalHeight: height, src: preview } = image;
  return { width, height, duration: 0, preview };
}

/** Reads a video's size, length and first picture. */
async function measureVideo(file: File): Promise<Measures> {
  const video = Object.assign(document.createElement('video'), { muted: true, preload: 'auto' });
  video.src = URL.createObjectURL(file);
  await new Promise((resolve, reject) => {
    video.onloadeddata = resolve;
    video.onerror = () => reject(video.error);
    // iPhones load nothing before they are told to.
    video.load();
  });
  const { videoWidth: width, videoHeight: height } = video;
  const blob = await encode(video, { width, height });
  const duration = await readLength(video);
  URL.revokeObjectURL(video.src);
  return { width, height, duration: Math.floor(duration), preview: URL.createObjectURL(blob) };
}

/** What a browser has recorded tells its length only at its end. */
async function readLength(video: HTMLVideoElement): Promise<number> {
  // Where there is nothing to seek in, browsers never tell that they are there.
  if (video.duration === Number.POSITIVE_INFINITY && video.seekable.length > 0) {
    await new Promise((resolve, reject) => {
      video.onseeked = resolve;
      video.onerror = () => reject(video.error);
      video.currentTime = Number.MAX_SAFE_INTEGER;
    });
  }
  return video.duration;
}

/**
 * Encodes a picture anew, so that it fits into `limits`, turned as it is shown: as a JPEG, or as a
 * PNG where that would lose what is transparent.
 */
export async function resizePicture(
  { blob = new Blob(), name }: UploadFile,
  limits: PictureSize,
): Promise<ResizedPicture> {
  const isPng = await isTransparentAvif((count) => readStart(blob, count));
  const type = isPng ? 'image/png' : 'image/jpeg';
  const picture = await createImageBitmap(blob);
  const scale = Math.min(limits.width / picture.width, limits.height / picture.height, 1);
  const size = {
    width: Math.max(1, Math.floor(picture.width * scale)),
    height: Math.max(1, Math.floor(picture.height * scale)),
  };
  const smaller = await encode(picture, size, type);
  picture.close();
  return {
    file: { name: `${name.replace(/\.\w+$/, '')}.${isPng ? 'png' : 'jpg'}`, type, blob: smaller },
    ...size,
    bytes: smaller.size,
  };
}

function encode(
  source: CanvasImageSource,
  { width, height }: PictureSize,
  type = 'image/jpeg',
): Promise<Blob> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d');
  if (context) {
    // A JPEG has black wherever nothing was drawn.
    context.fillStyle = type === 'image/jpeg' ? '#ffffff' : 'transparent';
    context.fillRect(0, 0, width, height);
    context.imageSmoothingQuality = 'high';
    context.drawImage(source, 0, 0, width, height);
  }
  return new Promise((resolve, reject) => {
    canvas.toBlob(
      (blob) => (blob ? resolve(blob) : reject(new Error('The picture could not be encoded.'))),
      type,
      0.95,
    );
  });
}
