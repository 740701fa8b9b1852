import { mediaFrameSize } from './mediaFrameSize';

const wide = { aspectRatio: 16 / 9 };

test.each([
  ['fills the width', wide, '320.0 × 180.0'],
  ['keeps within a height', { ...wide, maxHeight: 120 }, '213.3 × 120.0'],
  [
    'grows over a height that it nearly reaches',
    { ...wide, maxHeight: 175, tolerance: { x: 0.1, y: 0.1 } },
    '320.0 × 180.0',
  ],
  [
    'stays small where too much would be cut off',
    { ...wide, maxHeight: 120, tolerance: { x: 0.1, y: -0.1 } },
    '213.3 × 120.0',
  ],
])('a frame %s', (_, shape, expected) => {
  const { width, height } = mediaFrameSize(shape, { width: 320, height: 600 });
  expect(`${width.toFixed(1)} × ${height.toFixed(1)}`).toBe(expected);
});
