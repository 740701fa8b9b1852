/*
 * Stands in for a device's photo gallery with made-up albums and pictures. Asking for the albums
 * first draws 360 small photos, one per hue, and keeps them for the life of the module; items then
 * pick their preview, size and length from their index alone. The same index and kind therefore
 * describe the same item however often it is asked for.
 */
import { chosenAlbum } from '@/platform/chosenAlbum';
import type { DeviceGallery, GalleryAsset, PickableKind } from '@/platform/gallery';
import { samplePicture } from './samples';

const sizes = [
  [1600, 1200],
  [1200, 1600],
  [900, 900],
  [3000, 600],
  [320, 240],
] as const;

/**
 * Turns each letter into one byte by its character code, which is enough for the plain ASCII
 * signatures used below.
 */
const letters = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

let photos: Promise<string[]> | undefined;

/** Galleries keep small photos of what they hold. A drawing costs a browser a document of its own. */
const takePhotos = () => {
  // The promise is stored before any photo is finished, so callers that come in meanwhile wait for
  // the same set and do not start another 360 drawings.
  photos ??= Promise.all(Array.from({ length: 360 }, (_, hue) => takePhoto(hue)));
  return photos;
};

/** One for all: a browser that clears away hundreds of them stands still meanwhile. */
let sharedCanvas: HTMLCanvasElement | undefined;

async function takePhoto(hue: number): Promise<string> {
  // Without a DOM there is no canvas to draw on, so the preview is an SVG data address.
  if (typeof document === 'undefined') return samplePicture(hue, 100, 100);
  sharedCanvas ??= Object.assign(document.createElement('canvas'), { width: 200, height: 200 });
  const canvas = sharedCanvas;
  const context = canvas.getContext('2d');
  if (context) {
    const sky = context.createLinearGradient(0, 0, 0, 200);
    sky.addColorStop(0, `hsl(${hue},70%,45%)`);
    sky.addColorStop(1, `hsl(${hue + 50},80%,70%)`);
    context.fillStyle = sky;
    context.fillRect(0, 0, 200, 200);
    context.fillStyle = `hsl(${hue + 20},50%,25%)`;
    context.fill(new Path2D('M0 145 60 80l50 60 35-33L200 160v40H0z'));
  }
  // No await may come between the drawing and this call. Up to here each call runs without a pause
  // and toBlob takes the pixels as they are now, so the next hue can paint over the shared canvas
  // without spoiling this photo.
  const photo = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg'));
  return photo ? URL.createObjectURL(photo) : '';
}

/**
 * Derives everything from the index. A video at 7 gets 7 % 5 = 2, so 900 by 900, a duration of 4 +
 * 49 = 53 and the photo at 259. As 37 and 360 share no factor, 360 items in a row get 360
 * different photos.
 */
async function item(kind: PickableKind, index: number): Promise<GalleryAsset> {
  const [width, height] = sizes[index % sizes.length] ?? sizes[0];
  return {
    id: `${kind}-${index}`,
    kind,
    width,
    height,
    duration: kind === 'video' ? 4 + index * 7 : 0,
    preview: (await takePhotos())[(index * 37) % 360] ?? null,
    file: async () => ({ name: `${index}.jpg`, blob: new Blob() }),
    // Indexes 3, 10, 17 and so on begin with the GIF signature, so code that looks at the first
    // bytes meets both cases.
    firstBytes: async () => letters(index % 7 === 3 ? 'GIF89a' : 'JPEG  '),
    size: async () => index * 1_000_000,
  };
}

const albums = [
  ['Recent', 2000],
  ['Screenshots', 480],
  ['Things that I drew on a train between two towns', 36],
  ['Empty', 0],
] as const;

interface MadeUp {
  refused?: boolean;
  empty?: boolean;
}

/** A phone's gallery for a browser, which has none. */
export const madeUpGallery = ({ refused = false, empty = false }: MadeUp = {}): DeviceGallery => ({
  // Asking for access changes nothing: a refused gallery goes on refusing.
  hasAccess: async () => !refused,
  requestAccess: async () => !refused,
  albums: async (kind) => {
    // Waiting here means the previews are ready by the time an album's items are asked for.
    await takePhotos();
    // With empty set there are no albums at all, which differs from the album named Empty, which
    // is listed with a count of 0. Only the first album is marked as holding everything.
    return (empty ? [] : albums).map(([name, count], album) => ({
      id: name,
      name,
      holdsAll: album === 0,
      count,
      // The album plays no part in the item, so index 3 gives the same id and picture in each of
      // them.
      itemAt: async (index) => item(kind, index),
    }));
  },
  chooseFiles: async (kind) => chosenAlbum([1, 2], (index) => item(kind, index)),
  capturePhoto: async () => ({ path: 'photo.jpg' }),
  savePhoto: async () => item('image', 0),
});
