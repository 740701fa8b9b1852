import { Dimensions, Platform, Share } from 'react-native';
import { copyText } from './clipboard';
import { shareLink } from './share';

jest.mock('./clipboard', () => ({ copyText: jest.fn() }));

const now = jest.spyOn(performance, 'now');
const open = jest.spyOn(Share, 'share');
let time = 0;

beforeEach(() => {
  // Each test comes long after the last.
  time += 60_000;
  now.mockReturnValue(time);
  open.mockReset().mockResolvedValue({ action: 'sharedAction', activityType: undefined });
  jest.mocked(copyText).mockReset();
});

function showOn(system: string, width: number, height: number) {
  Object.defineProperty(Platform, 'OS', { value: system });
  const size = { width, height, scale: 3, fontScale: 1 };
  Dimensions.set({ window: size, screen: size });
}

test.each([
  ['ios', 440, 956, 'offered'],
  ['ios', 956, 440, 'offered'],
  ['ios', 760, 960, 'copied'],
  ['android', 800, 1280, 'offered'],
] as const)('on %s, at %i x %i, a link is %s', async (system, width, height, outcome) => {
  showOn(system, width, height);
  expect(await shareLink('https://site.example/p/1')).toBe(outcome);
  expect(open).toHaveBeenCalledTimes(outcome === 'offered' ? 1 : 0);
  expect(copyText).toHaveBeenCalledTimes(outcome === 'copied' ? 1 : 0);
});

test('two taps open one sheet, and another one later the next', async () => {
  for (const later of [0, 200, 2000]) {
    now.mockReturnValue(time + later);
    await shareLink('https://site.example/p/1');
  }
  expect(open).toHaveBeenCalledTimes(2);
});

test('where links are copied, the last one is, however soon it follows another', async () => {
  showOn('ios', 760, 960);
  await shareLink('https://site.example/p/1');
  expect(await shareLink('https://site.example/p/2')).toBe('copied');
  expect(copyText).toHaveBeenLastCalledWith('https://site.example/p/2');
});
