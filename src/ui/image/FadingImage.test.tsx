import { fireEvent, render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { FadingImage } from './FadingImage';

const picture = (url: string) => (
  <FadingImage
    {...{ url, alt: url, fit: 'cover', position: 'center', style: null }}
    onLoad={() => {}}
    onError={() => {}}
  />
);

test.each([
  ['android', false, 'memory-disk'],
  // Nobody would stop it there.
  ['android', true, 'disk'],
  // Without a limit.
  ['ios', false, 'disk'],
] as const)(
  'on %s, a picture (animated: %s) comes back from %s',
  async (system, isAnimated, cache) => {
    jest.replaceProperty(Platform, 'OS', system);
    const url = `${system} ${isAnimated}`;
    const { unmount } = await render(picture(url));
    const shown = () => screen.getByLabelText(url);
    expect(shown().props.cachePolicy).toBe('disk');
    await fireEvent(shown(), 'load', {
      nativeEvent: { cacheType: 'none', source: { isAnimated } },
    });
    await unmount();
    await render(picture(url));
    expect(shown().props.cachePolicy).toBe(cache);
  },
);
