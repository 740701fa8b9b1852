import { expoModules, later } from './modules';

export interface Size {
  width: number;
  height: number;
}

/** How large each picture is that lies on the device. */
const sizes = new Map<string, Size>();

/** The first bytes tell what a picture is. */
function bytesOf(name: string, { width, height }: Size): Uint8Array {
  const bytes = Buffer.alloc(64);
  if (/\.heic$/i.test(name)) bytes.write('ftypheic', 4);
  // This one can be seen through.
  else if (/\.avif$/i.test(name))
    bytes.write('ftypavif auxCurn:mpeg:mpegB:cicp:systems:auxiliary:alpha', 4);
  else if (/\.png$/i.test(name)) {
    bytes.write('\x89PNG', 'latin1');
    bytes.writeUInt32BE(width, 16);
    bytes.writeUInt32BE(height, 20);
  } else if (/\.gif$/i.test(name)) {
    bytes.write('GIF89a');
    bytes.writeUInt16LE(width, 6);
    bytes.writeUInt16LE(height, 8);
  } else {
    bytes.writeUInt32BE(0xffd8ffc0);
    bytes.writeUInt16BE(height, 7);
    bytes.writeUInt16BE(width, 9);
  }
  return new Uint8Array(bytes);
}

export function putPicture(uri: string, size: Size, name = uri): void {
  const { File } = require('expo-file-system');
  const file = new File(uri);
  file.create({ overwrite: true, intermediates: true });
  file.write(bytesOf(name, size));
  sizes.set(uri, size);
}

export function sizeOf(uri: string): Size {
  const size = sizes.get(uri);
  if (!size) throw new Error(`There is no picture at ${uri}.`);
  return size;
}

/** The files that were written for the app alone, and are still there. */
export const copies = () =>
  [...sizes.keys()].filter(
    (uri) => uri.startsWith('file:///cache/') && new (require('expo-file-system').File)(uri).exists,
  );

/** The system makes room. */
export function clearCaches(): void {
  const { File } = require('expo-file-system');
  for (const uri of copies()) new File(uri).delete();
}

/** Decoded pictures that the app hasn't given back: a few of them fill a phone's memory. */
export const decoded = new Set<object>();
let saved = 0;

function decode(size: Size) {
  const picture = {
    ...size,
    release: () => void decoded.delete(picture),
    async saveAsync({ format }: { format: 'jpeg' | 'png' }) {
      await later();
      saved += 1;
      const uri = `file:///cache/ImageManipulator/${saved}.${format === 'png' ? 'png' : 'jpg'}`;
      putPicture(uri, size);
      return { uri, ...size };
    },
  };
  decoded.add(picture);
  return picture;
}

/** Makes pictures smaller and writes them anew; the app asks for nothing else. */
export function connectImageManipulator(): void {
  expoModules.ExpoImageManipulator = {
    manipulate: (source: string | Size, most: { maxWidth: number; maxHeight: number }) => ({
      release() {},
      async renderAsync() {
        await later();
        const { width, height } = typeof source === 'string' ? sizeOf(source) : source;
        const scale = Math.min(1, most.maxWidth / width, most.maxHeight / height);
        return decode({ width: Math.round(width * scale), height: Math.round(height * scale) });
      },
    }),
  };
}
