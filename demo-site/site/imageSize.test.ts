/*
 * Checks that imageSize gives a JPEG's size as shown, using a tiny header built by hand in both
 * byte orders. Orientations 1 and 3 keep 4 by 3, while 6 and 8 swap the sides.
 */
import { imageSize } from './imageSize.ts';

/** The start of a JPEG that is stored 4 wide and 3 high, with a note on how to turn it. */
function photo(byteOrder: 'II' | 'MM', orientation: number): Buffer {
  // Two bytes with the high one fixed at 0, so values must stay below 256.
  const number = (value: number) => (byteOrder === 'II' ? [value, 0] : [0, value]);
  const notes = [
    ...[...Buffer.from(byteOrder), ...number(42)],
    ...(byteOrder === 'II' ? [8, 0, 0, 0] : [0, 0, 0, 8]),
    ...number(1),
    ...(byteOrder === 'II' ? [0x12, 0x01] : [0x01, 0x12]),
    ...[...number(3), ...(byteOrder === 'II' ? [1, 0, 0, 0] : [0, 0, 0, 1])],
    ...[...number(orientation), 0, 0],
  ];
  // The length counts its own two bytes and the six of "Exif\0\0": 22 + 8 = 30.
  const exif = [0xff, 0xe1, 0, notes.length + 8, ...Buffer.from('Exif\0\0'), ...notes];
  // The frame begins at byte 34 of 45; without the closing zeros jpegSize would stop before
  // reading it.
  return Buffer.from([0xff, 0xd8, ...exif, 0xff, 0xc0, 0, 17, 8, 0, 3, 0, 4, 0, 0]);
}

test.each([
  ['II', 1, { width: 4, height: 3 }],
  ['II', 6, { width: 3, height: 4 }],
  ['MM', 3, { width: 4, height: 3 }],
  ['MM', 8, { width: 3, height: 4 }],
] as const)('a photo has the size that it is shown at: %s, %i', (byteOrder, orientation, size) => {
  expect(imageSize(photo(byteOrder, orientation))).toEqual(size);
});
