import { registerService } from '@/core/services';
import { ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { defaultTheme } from '@/models/theme';
import { preferences } from '@/platform/preferences';
import * as systemBars from '@/platform/systemBars';
import type { AppPageRoute } from '@/routes/AppRoute';
import { defineRoute } from '@/routes/defineRoute';
import { popAppRoute, pushRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { ThemeService } from './ThemeService';

jest.mock('@/platform/systemBars', () => ({
  styleSystemBars: jest.fn(),
  styleSystemViews: jest.fn(),
  systemBrightness: jest.fn(() => 'light'),
  onSystemBrightnessChange: jest.fn(),
}));

async function start(stored?: string) {
  if (stored) await preferences.setItem('theme-mode', stored);
  registerService(new ModelService());
  currentUserRef.set(null);
  const themes = registerService(new ThemeService());
  await new Promise(setImmediate);
  const signIn = (theme?: object) =>
    currentUserRef.set(User.register({ id: 1, username: 'ada', theme }));
  return { themes, signIn };
}

test.each([
  [undefined, true],
  ['0', false],
  ['1', true],
  ['2', false],
  ['7', true],
  ['"x"', true],
])(
  'stored mode %s: dark is %s for who is signed in, and true for who is not',
  async (stored, dark) => {
    const { themes, signIn } = await start(stored);
    expect(themes.isDark).toBe(true);
    signIn();
    expect(themes.isDark).toBe(dark);
    expect(themes.brightness.peek()).toBe(dark ? 'dark' : 'light');
  },
);

test('the bars of the system fit a page that is dark at its top under every theme', async () => {
  const { signIn } = await start('2');
  signIn();
  const icons = () => jest.mocked(systemBars.styleSystemBars).mock.lastCall?.[0].brightness;
  void replaceWithRootRoute();
  expect(icons()).toBe('light');
  (rootNavigator.peek()[0] as AppPageRoute).topBrightness.set('dark');
  expect(icons()).toBe('dark');
  void pushRoute(defineRoute('settings'));
  expect(icons()).toBe('light');
  popAppRoute();
  expect(icons()).toBe('dark');
});

test('the app wears the theme of its user, also one that was just picked', async () => {
  const { themes, signIn } = await start();
  const highlights: string[] = [];
  themes.theme.addListener(() => highlights.push(themes.theme.peek().highlight));

  signIn({ id: 5, highlight: 'ff0000' });
  User.register({ id: 1, theme: { id: 5, highlight: '00ff00' } });
  currentUserRef.set(null);

  expect(highlights).toEqual(expect.arrayContaining(['#ff0000', '#00ff00']));
  expect(themes.theme.peek()).toBe(defaultTheme);
  expect(systemBars.styleSystemBars).toHaveBeenLastCalledWith({
    brightness: 'dark',
    color: '#000000',
    accent: defaultTheme.highlight,
  });
});
