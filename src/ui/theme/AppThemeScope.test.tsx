/*
 * Checks that a theme change reaches the views below a builder without mounting them anew, and
 * which colors the default theme gives in the dark and in the light. Each swatch prints its accent
 * and its mount number, so one comparison catches a wrong color as well as a remount.
 */
import { act, render, screen } from '@testing-library/react-native';
import { useRef } from 'react';
import { Text } from 'react-native';
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { defaultTheme, Theme } from '@/models/theme';
import { ThemeService } from '@/services/ThemeService';
import { AppThemeBuilder, AppThemed, usePalette } from './AppThemeScope';
import { buildPalette } from './palette';

beforeEach(() => registerService(new ThemeService()));

let mounts = 0;

/** Says which accent it draws with, and the how-manieth of its kind it is. */
function Swatch() {
  const mount = useRef(0);
  // Assigns only while the ref still holds 0: a redraw keeps its number, and a new mount takes the
  // next.
  mount.current ||= ++mounts;
  return <Text>{`${usePalette().accent} ${mount.current}`}</Text>;
}

const drawn = () => screen.getAllByText(/#/).map((text) => text.props.children);

test('a theme that changes in place recolors the views below, which stay', async () => {
  const red = new Ref<Theme | null>(Theme.fromJson({ id: 1, highlight: 'ff0000' }));
  mounts = 0;
  await render(
    <AppThemeBuilder themeRef={red}>
      <Swatch />
      <AppThemeBuilder brightness="light">
        <Swatch />
      </AppThemeBuilder>
      <AppThemed>
        <Swatch />
      </AppThemed>
    </AppThemeBuilder>,
  );
  // The second swatch shares the red theme but is drawn in the light, where the accent isn't the
  // highlight; the third is back in the app's own theme.
  expect(drawn()).toEqual(['#ff0000 1', '#2f7f6f 2', '#ccff00 3']);

  // The backlight is what the light swatch turns to, while the dark one follows the highlight.
  const green = { id: 1, highlight: '00ff00', backlight: '0000ff' };
  await act(async () => red.update((theme) => theme && Theme.assignJson(theme, green)));
  expect(drawn()).toEqual(['#00ff00 1', '#0000ff 2', '#ccff00 3']);

  // An empty ref falls back to the service's theme, for the nested light builder too, since it
  // took over the same ref.
  await act(async () => red.set(null));
  expect(drawn()).toEqual(['#ccff00 1', '#2f7f6f 2', '#ccff00 3']);
});

test('the default theme in the dark and in the light', () => {
  expect(buildPalette(defaultTheme, 'dark')).toMatchObject({
    accent: '#ccff00',
    highlight: '#ccff00',
    highlightFg: '#000000',
    foreground: '#ffffff',
    faint: '#ffffff1a',
  });
  expect(buildPalette(defaultTheme, 'light')).toMatchObject({
    accent: '#2f7f6f',
    link: '#2f7f6f',
    highlight: '#ccff00',
    background: '#ffffff',
    foreground: '#000000',
  });
});
