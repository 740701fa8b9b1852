import { HttpError } from './failures';
import { countAsOpen } from './openRequests';
import { changeOptimistically, keepOpenChanges } from './optimisticChange';

/** A light switch whose requests are answered by hand. */
function lightSwitch() {
  const light = { on: false };
  const answers: ((worked: boolean) => void)[] = [];
  const tap = () => {
    const wanted = !light.on;
    return changeOptimistically(light, 'on', {
      read: () => light.on,
      to: wanted,
      show: (on) => {
        light.on = on;
      },
      send: () =>
        new Promise<boolean>((resolve, reject) =>
          answers.push((worked) => (worked ? resolve(wanted) : reject(new Error('offline')))),
        ),
    }).then(
      () => true,
      () => false,
    );
  };
  return { light, tap, answers };
}

type Answer = [request: number, worked: boolean];

test.each<[string, taps: number, answers: (Answer | 'older state')[], ends: boolean]>([
  ['one that works', 1, [[0, true]], true],
  ['one that works, though an older state came in meanwhile', 1, ['older state', [0, true]], true],
  ['one that fails', 1, [[0, false]], false],
  [
    'on and off, offline',
    2,
    [
      [0, false],
      [1, false],
    ],
    false,
  ],
  [
    'three, of which only the first arrives',
    3,
    [
      [0, true],
      [1, false],
      [2, false],
    ],
    true,
  ],
  [
    'a failure that comes after a later success',
    2,
    [
      [1, true],
      [0, false],
    ],
    false,
  ],
  [
    'answers that overtake each other',
    2,
    [
      [1, true],
      [0, true],
    ],
    false,
  ],
  [
    'a success that comes after a later failure',
    2,
    [
      [1, false],
      [0, true],
    ],
    true,
  ],
])('%s', async (_name, taps, order, ends) => {
  const { light, tap, answers } = lightSwitch();
  const results = Array.from({ length: taps }, tap);
  expect(light.on).toBe(taps % 2 === 1);

  for (const answer of order) {
    if (answer === 'older state') {
      light.on = false;
      continue;
    }
    const [request, worked] = answer;
    answers[request]?.(worked);
    expect(await results[request]).toBe(worked);
  }

  expect(light.on).toBe(ends);
});

test('after answers that overtook each other, what the site tells shows again', async () => {
  const { light, tap, answers } = lightSwitch();
  let answerOlder = () => {};
  const older = countAsOpen(new Promise<void>((resolve) => (answerOlder = resolve)));
  const taps = [tap(), tap()];
  answers[1]?.(true);
  answers[0]?.(true);
  await Promise.all(taps);
  const tell = (on: boolean) => {
    light.on = on;
    keepOpenChanges(light);
    return light.on;
  };
  expect(tell(true)).toBe(false);
  answerOlder();
  await older;
  await new Promise((done) => setTimeout(done, 5));
  expect(tell(true)).toBe(true);
});

test.each<[string, onSite: boolean | null, fails: boolean]>([
  ['it was done', true, false],
  ['it was not', false, true],
  ['nobody answers', null, true],
])(
  'a change whose answer got lost has only failed if the site says so: %s',
  async (_, onSite, fails) => {
    const light = { on: false };
    const change = changeOptimistically(light, 'on', {
      read: () => light.on,
      to: true,
      show: (on) => Object.assign(light, { on }),
      send: () => Promise.reject(new HttpError('offline')),
      reread: async () => {
        if (onSite === null) throw new HttpError('offline');
        light.on = onSite;
      },
    });
    expect(light.on).toBe(true);
    expect(
      await change.then(
        () => false,
        () => true,
      ),
    ).toBe(fails);
    expect(light.on).toBe(onSite === true);
  },
);
