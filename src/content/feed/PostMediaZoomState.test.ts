/*
 * Checks how the distance between two fingers turns into progress and a single opening. The helper
 * records both kinds of call in one list, so the tests see their order too.
 */
import { PostMediaZoomState } from './PostMediaZoomState';

/**
 * All fingers share one height, so their distance is the difference of pageX.
 */
const finger = (identifier: number, pageX: number) => ({ identifier, pageX, pageY: 200 });

function pinching(reach = 150) {
  const told: (number | 'open')[] = [];
  const zoom = new PostMediaZoomState({
    reach: () => reach,
    onProgress: (progress) => told.push(Number(progress.toFixed(2))),
    onOpen: () => told.push('open'),
  });
  return { zoom, told };
}

test('a picture opens once, when the fingers are far enough apart', () => {
  const { zoom, told } = pinching();
  // The scale is the squared ratio of distances: 110 against 100 gives 1.21. With a reach of 150
  // the picture opens beyond 2.5, so progress is 0.21 / 1.5 = 0.14. At 158 it is 0.998, rounded to
  // 1, and 159 passes the limit.
  for (const apart of [100, 110, 158, 159, 300]) zoom.follow([finger(1, 0), finger(2, apart)]);
  expect(told).toEqual([0, 0.14, 1, 1, 'open']);
  zoom.follow([finger(1, 0)]);
  zoom.follow([]);
  expect(told).toHaveLength(5);
});

test('one finger means nothing, and one that is lifted takes everything back', () => {
  const { zoom, told } = pinching();
  zoom.follow([finger(1, 0)]);
  zoom.follow([finger(1, 300)]);
  expect(told).toEqual([]);
  zoom.follow([finger(1, 0), finger(2, 100)]);
  zoom.follow([finger(1, 0), finger(2, 130)]);
  zoom.follow([finger(1, 0)]);
  expect(told).toEqual([0, 0.46, 0]);
});

test('a third finger waits, and goes on for one that leaves', () => {
  const { zoom, told } = pinching();
  zoom.follow([finger(1, 0), finger(2, 100)]);
  zoom.follow([finger(1, 0), finger(2, 120), finger(3, 125)]);
  // Finger 3 takes over at 125 with the scale of 1.44 kept, so progress moves just from 0.29 to
  // 0.31.
  zoom.follow([finger(1, 0), finger(3, 125)]);
  zoom.follow([finger(1, 0), finger(3, 120)]);
  const [, before, taken, after = 0] = told;
  expect(taken).toBeCloseTo(Number(before), 1);
  expect(Number(after)).toBeLessThan(Number(taken));
});
