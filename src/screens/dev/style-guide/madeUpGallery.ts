import type { DeviceGallery, GalleryAsset, PickableKind } from '@/platform/gallery';
import { samplePicture } from './samples';

const sizes = [
  [1600, 1200],
  [1200, 1600],
  [900, 900],
  [3000, 600],
  [320, 240],
] as const;

const letters = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

function item(kind: PickableKind, index: number): GalleryAsset {
  const [width, height] = sizes[index % sizes.length] ?? sizes[0];
  return {
    id: `${kind}-${index}`,
    kind,
    width,
    height,
    duration: kind === 'video' ? 4 + index * 7 : 0,
    preview: samplePicture((index * 37) % 360, 100, 100),
    file: async () => ({ name: `${index}.jpg`, blob: new Blob() }),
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
  requestAccess: async () => !refused,
  albums: async (kind) =>
    (empty ? [] : albums).map(([name, count], album) => ({
      id: name,
      name,
      holdsAll: album === 0,
      count,
      itemAt: async (index) => item(kind, index),
    })),
  capturePhoto: async () => ({ path: 'photo.jpg' }),
  savePhoto: async () => item('image', 0),
});
