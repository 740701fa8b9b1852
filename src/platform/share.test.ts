import { Dimensions, Platform, Share } from 'react-native';
import { copyText } from './clipboard';
import { shareLink } from './share';

jest.mock('./clipboard', () => ({ copyText: jest.fn() }));

test.each([
  ['ios', 440, 956, 'offered'],
  ['ios', 956, 440, 'offered'],
  ['ios', 760, 960, 'copied'],
  ['android', 800, 1280, 'offered'],
] as const)('on %s, at %i x %i, a link is %s', async (system, width, height, outcome) => {
  Object.defineProperty(Platform, 'OS', { value: system });
  const size = { width, height, scale: 3, fontScale: 1 };
  Dimensions.set({ window: size, screen: size });
  const share = jest
    .spyOn(Share, 'share')
    .mockReset()
    .mockResolvedValue({ action: 'sharedAction', activityType: undefined });
  jest.mocked(copyText).mockReset();

  expect(await shareLink('https://site.example/p/1')).toBe(outcome);
  expect(share).toHaveBeenCalledTimes(outcome === 'offered' ? 1 : 0);
  expect(copyText).toHaveBeenCalledTimes(outcome === 'copied' ? 1 : 0);
});
