import { act, render } from '@testing-library/react-native';
import { registerService } from '@/core/services';
import { createNetworkVideo } from '@/platform/video/networkVideo';
import { AccountService } from '@/services/account/AccountService';
import { KeepAwakeService } from '@/services/device/KeepAwakeService';
import { OrientationService } from '@/services/device/OrientationService';
import { AppVideoController } from './AppVideoController';
import { AppVideoPlayer } from './AppVideoPlayer';
import { FakeVideo } from './testing';

jest.mock('@/platform/video/networkVideo');
jest.mock('@/platform/video/VideoPicture', () => ({ VideoPicture: () => null }));
jest.mock('@/core/analytics');
let mockIsInFront: boolean;
jest.mock('@/ui/visibility/useIsInFront', () => ({ useIsInFront: () => mockIsInFront }));

beforeEach(() => {
  jest.useFakeTimers();
  registerService(new AccountService()).autoplayVideos.set(false);
  registerService(new KeepAwakeService());
  registerService(new OrientationService());
});
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

type Step = (controller: AppVideoController) => void;
const leave: Step = (controller) => controller.pause({ isLeft: true });
const begin: Step = (controller) => {
  controller.pause();
  jest.advanceTimersByTime(100);
  void controller.play();
};
const nothing = () => {};

/** What happens right before it is covered, and then. */
const cases: [string, Step, Step, boolean][] = [
  ['plays goes on', nothing, nothing, true],
  ['has only just begun goes on', begin, nothing, true],
  ['was just left stays off', leave, nothing, false],
  ['is left meanwhile stays off', nothing, leave, false],
];

// On Android no timer runs while the app is away.
describe.each([100, 0])('covered while timers run for %i ms', (coveredMs) => {
  test.each(cases)('a video that %s', async (_what, before, meanwhile, playsOn) => {
    let video: FakeVideo | undefined;
    jest.mocked(createNetworkVideo).mockImplementation((_url, reports) => {
      video = new FakeVideo(reports);
      return video;
    });
    const controller = new AppVideoController('/video.mp4', 1);
    const player = () => <AppVideoPlayer aspectRatio={1} controller={controller} />;
    mockIsInFront = true;
    const { rerender } = await render(player());
    await act(() => controller.play());
    await pass(100);
    await act(() => before(controller));
    mockIsInFront = false;
    await rerender(player());
    expect(video?.playback.isPlaying).toBe(false);
    await act(() => meanwhile(controller));
    await pass(coveredMs);
    mockIsInFront = true;
    await rerender(player());
    await pass(100);
    expect(video?.playback.isPlaying).toBe(playsOn);
  });
});
