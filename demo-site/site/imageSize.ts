/**
 * Finds a picture's width and height in pixels from its header bytes, without decoding the
 * picture. The leading bytes choose the format: PNG and GIF hold the size at fixed places, WebP
 * has three layouts, and a JPEG is walked segment by segment until its frame header. An
 * orientation note met on that walk may swap the two sides.
 */
export interface ImageSize {
  width: number;
  height: number;
}

const ORIENTATION = 0x0112;

/** Phones store an upright photo lying on its side, with a note on how to turn it. */
function liesOnSide(exif: Buffer): boolean {
  const isLittleEndian = exif[0] === 0x49;
  const numberAt = (at: number) => {
    // Bytes past the end count as 0, so a note that is cut short yields no entries instead of an
    // error.
    const [first = 0, second = 0] = exif.subarray(at, at + 2);
    return isLittleEndian ? first + second * 256 : first * 256 + second;
  };
  // The directory's offset takes four bytes, of which only the low two are read; their place
  // depends on the byte order.
  const notes = numberAt(isLittleEndian ? 4 : 6);
  for (let i = 0; i < numberAt(notes); i += 1) {
    // Entries of 12 bytes follow a two-byte count, with the value 8 bytes in. For a directory at
    // 8, the first entry is at 10 and its value at 18.
    const at = notes + 2 + i * 12;
    if (numberAt(at) === ORIENTATION) return [5, 6, 7, 8].includes(numberAt(at + 8));
  }
  return false;
}

/** As it is shown, and not as it is stored. */
function jpegSize(data: Buffer): ImageSize | undefined {
  let isTurned = false;
  let at = 2;
  while (at + 9 < data.length) {
    const marker = data[at + 1] ?? 0;
    // The length includes its own two bytes but not the marker: 30 at position 2 ends at 34.
    const end = at + 2 + data.readUInt16BE(at + 2);
    if (data.toString('latin1', at + 4, at + 10) === 'Exif\0\0') {
      isTurned = liesOnSide(data.subarray(at + 10, end));
    }
    // These three markers lie in the range but start other kinds of segment, not a frame.
    const isFrame = marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
    if (isFrame) {
      const [height, width] = [data.readUInt16BE(at + 5), data.readUInt16BE(at + 7)];
      return isTurned ? { width: height, height: width } : { width, height };
    }
    at = end;
  }
  return undefined;
}

function webpSize(data: Buffer): ImageSize | undefined {
  const kind = data.toString('latin1', 12, 16);
  if (kind === 'VP8X') {
    // Both sides are stored less one, in three bytes each.
    return { width: data.readUIntLE(24, 3) + 1, height: data.readUIntLE(27, 3) + 1 };
  }
  if (kind === 'VP8L') {
    const bits = data.readUInt32LE(21);
    // Two 14-bit numbers share these bits, each stored less one.
    return { width: (bits & 0x3fff) + 1, height: ((bits >> 14) & 0x3fff) + 1 };
  }
  // The top two bits hold a scale and are masked off.
  return { width: data.readUInt16LE(26) & 0x3fff, height: data.readUInt16LE(28) & 0x3fff };
}

/** Reads the size from a picture's own header; nothing for data that is no known picture. */
export function imageSize(data: Buffer): ImageSize | undefined {
  // Covers the furthest fixed read, which ends at byte 30 in webpSize.
  if (data.length < 32) return undefined;
  const start = data.toString('latin1', 0, 4);
  if (start === '\x89PNG') return { width: data.readUInt32BE(16), height: data.readUInt32BE(20) };
  if (start === 'GIF8') return { width: data.readUInt16LE(6), height: data.readUInt16LE(8) };
  if (start === 'RIFF') return webpSize(data);
  return start.startsWith('\xff\xd8') ? jpegSize(data) : undefined;
}
