/*
 * Checks the arithmetic of cropping with plain numbers, without rendering anything. Most cases
 * start from `cropSizes` for a phone's view and follow a place through the other functions, either
 * back to pixels of the picture or to the place where it comes to rest.
 */
import {
  type CropBounds,
  cropSizes,
  cropUnderFrame,
  filledFrame,
  maximumZoom,
  placeOfCrop,
  type Size,
} from './cropGeometry';

const size = (width: number, height: number): Size => ({ width, height });
const phone = size(390, 700);

// The largest square in 1000 by 500 is 500 by 500. With a least width of 300 that gives 500 / 300
// = 1.666…, cut down to 1.66 so that the result never falls short of the minimum. In the third
// case the box is 900 by 300, and the height allows 1.5 where the width would allow 9.
test.each<[string, Size, CropBounds, number]>([
  ['twice without a smallest size', size(1000, 500), { aspectRatio: 1 }, 2],
  ['down to the smallest size', size(1000, 500), { aspectRatio: 1, minWidth: 300 }, 1.66],
  ['by what allows less', size(900, 600), { aspectRatio: 3, minWidth: 100, minHeight: 200 }, 1.5],
  ['not at all where it is too small', size(300, 300), { aspectRatio: 1, minWidth: 400 }, 0.75],
])('a picture can be enlarged %s', (_how, image, bounds, expected) => {
  expect(maximumZoom(image, bounds)).toBe(expected);
});

test.each([
  ['wide', size(1000, 500), 1, { left: 0, top: 0, right: 500, bottom: 500 }],
  ['tall', size(500, 4000), 1, { left: 0, top: 0, right: 500, bottom: 500 }],
  ['flat', size(800, 800), 4, { left: 0, top: 0, right: 800, bottom: 200 }],
])('untouched, a %s picture is cut at its corner', (_shape, image, aspectRatio, expected) => {
  const sizes = cropSizes(image, phone, aspectRatio);
  expect(cropUnderFrame(sizes, { zoom: 1, x: 0, y: 0 })).toEqual(expected);
  expect(sizes.frame.width).toBeLessThanOrEqual(phone.width);
  expect(sizes.frame.height).toBeLessThanOrEqual(phone.height);
});

test('a picture opens on what was cut out before', () => {
  // Drawn at 390 / 1200 = 0.325, the picture is 390 by 292.5. The crop is 600 pixels wide and
  // high, so the zoom is min(1200 / 600, 900 / 600) = 1.5 and the corner lies at x -146.25, y
  // -73.125.
  const sizes = cropSizes(size(1200, 900), phone, 1);
  const before = { left: 300, top: 150, right: 900, bottom: 750 };
  const again = cropUnderFrame(sizes, placeOfCrop(sizes, before, 3));
  for (const side of ['left', 'top', 'right', 'bottom'] as const) {
    expect(again[side]).toBeCloseTo(before[side], 6);
  }
});

test('a picture that was pulled away comes back as far as it has to', () => {
  const sizes = cropSizes(size(1000, 500), phone, 1);
  const { base, frame } = sizes;
  // The picture is drawn 390 by 195 behind a frame of 195 by 195. At zoom 2, `x` may lie from -585
  // to 0 and `y` from -195 to 0.
  expect(filledFrame(sizes, { zoom: 2, x: 80, y: -10_000 })).toEqual({
    zoom: 2,
    x: 0,
    y: frame.height - 2 * base.height,
  });
  // A place within those ranges is kept as it is.
  expect(filledFrame(sizes, { zoom: 2, x: -20, y: -30 })).toEqual({ zoom: 2, x: -20, y: -30 });
});

test('the cut-out never reaches beyond the picture', () => {
  const sizes = cropSizes(size(1000, 500), phone, 1);
  const { right, bottom } = cropUnderFrame(sizes, { zoom: 1, x: -10_000, y: 0 });
  expect([right, bottom]).toEqual([1000, 500]);
});
