import { screenPixelSize } from './screenPixelSize';

test.each([
  [390, 844, 3, 1200, 2600],
  [844, 390, 3, 1200, 2600],
  [400, 800, 1, 400, 800],
])('%d by %d at %d times', (width, height, ratio, shorter, longer) => {
  expect(screenPixelSize({ width, height }, ratio)).toEqual({ width: shorter, height: longer });
});
