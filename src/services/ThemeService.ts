import { setUserProperty } from '@/core/analytics';
import type { Brightness } from '@/core/color';
import { LocalPref } from '@/core/prefs';
import { Computed, watchRef, watchRefs } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import { currentUserRef } from '@/models/currentUser';
import { defaultTheme } from '@/models/theme';
import {
  onSystemBrightnessChange,
  styleSystemBars,
  styleSystemViews,
  systemBrightness,
} from '@/platform/systemBars';
import { AppPageRoute } from '@/routes/AppRoute';
import { rootNavigator } from '@/routes/RouteNavigator';

export type ThemeMode = 'system' | 'dark' | 'light';

/** As the preference stores them. */
const storedModes: readonly ThemeMode[] = ['system', 'dark', 'light'];
const themeModePref = new LocalPref('theme-mode', storedModes.indexOf('dark'));

/** The app's own theme, which is the signed-in user's, and the choice between dark and light. */
export class ThemeService extends AppService {
  static override readonly serviceName = 'ThemeService';

  static get instance(): ThemeService {
    return getService(ThemeService);
  }

  private readonly systemBrightness = new Ref<Brightness>(systemBrightness());
  readonly mode = new Ref<ThemeMode>('dark');
  /** Follows the account by itself, also when the user picks another theme. */
  readonly theme = new Computed(() => currentUserRef.value?.value.theme.value ?? defaultTheme);
  /** The landing pages are dark for everybody: the choice belongs to who is signed in. */
  private readonly shownMode = new Computed(() =>
    currentUserRef.value ? this.mode.value : 'dark',
  );
  readonly brightness = new Computed<Brightness>(() => (this.isDark ? 'dark' : 'light'));

  /** Sheets and dialogs leave the bars to the page that they lie on. */
  private readonly barsBrightness = new Computed<Brightness>(() => {
    const page = rootNavigator.routes.findLast((route) => route instanceof AppPageRoute);
    return page?.topBrightness.value ?? this.brightness.value;
  });

  get isDark(): boolean {
    const mode = this.shownMode.value;
    return (mode === 'system' ? this.systemBrightness.value : mode) === 'dark';
  }

  override init(): void {
    super.init();
    onSystemBrightnessChange(() => this.systemBrightness.set(systemBrightness()));
    watchRef(this.mode, () => this.reportMode());
    watchRefs([this.theme, this.barsBrightness], () => this.styleSystemBars());
    this.styleSystemBars();
    watchRef(this.shownMode, () => styleSystemViews(this.shownMode.peek()));
    styleSystemViews(this.shownMode.peek());
    void this.readMode();
    themeModePref.followElsewhere(() => void this.readMode());
  }

  /** Shows the mode at once and remembers it. */
  async setThemeMode(mode: ThemeMode): Promise<void> {
    this.mode.set(mode);
    await themeModePref.set(storedModes.indexOf(mode));
  }

  private styleSystemBars(): void {
    const brightness = this.barsBrightness.peek();
    const { darkHighlight, backlight } = this.theme.peek().derivedColors;
    styleSystemBars(
      brightness === 'dark'
        ? { brightness, color: '#000000', accent: darkHighlight }
        : { brightness, color: '#ffffff', accent: backlight },
    );
  }

  private async readMode(): Promise<void> {
    const stored = storedModes[await themeModePref.get()];
    if (stored) this.mode.update(() => stored);
  }

  private reportMode(): void {
    const mode = this.mode.peek();
    const shown = this.isDark ? 'dark' : 'light';
    setUserProperty('theme_brightness', mode === 'system' ? `system-${shown}` : mode);
  }
}
