import { fireEvent, render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { FadingImage } from './FadingImage';
import { FADE_MS } from './fadingImageProps';

const picture = (url: string) => (
  <FadingImage
    {...{ url, alt: url, fit: 'cover', position: 'center', style: null }}
    onLoad={() => {}}
    onError={() => {}}
  />
);

const fades = { transition: { duration: FADE_MS } };

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  // With a fade it would vanish when its view gets another size.
  ['android', false, { cachePolicy: 'memory-disk', transition: null }],
  // Nobody would stop it there.
  ['android', true, { cachePolicy: 'disk', ...fades }],
  // Without a limit.
  ['ios', false, { cachePolicy: 'disk', ...fades }],
] as const)(
  'on %s, a picture (animated: %s) comes back with %j',
  async (system, isAnimated, known) => {
    jest.replaceProperty(Platform, 'OS', system);
    const url = `${system} ${isAnimated}`;
    const { rerender, unmount } = await render(picture(url));
    const shown = () => screen.getByLabelText(url);
    await fireEvent(shown(), 'load', {
      nativeEvent: { cacheType: 'none', source: { isAnimated } },
    });
    // It still fades in.
    jest.advanceTimersByTime(FADE_MS);
    await rerender(picture(url));
    expect(shown().props).toMatchObject({ cachePolicy: 'disk', ...fades });
    jest.advanceTimersByTime(FADE_MS);
    await unmount();
    await render(picture(url));
    expect(shown().props).toMatchObject(known);
  },
);
