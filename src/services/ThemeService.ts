import type { Brightness } from '@/core/color';
import { LocalPref } from '@/core/prefs';
import { Computed, watchRefs } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import { defaultTheme, type Theme } from '@/models/theme';
import { onSystemBrightnessChange, styleSystemBars, systemBrightness } from '@/platform/systemBars';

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

  readonly theme = new Ref<Theme>(defaultTheme);
  readonly mode = new Ref<ThemeMode>('dark');
  private readonly systemBrightness = new Ref<Brightness>(systemBrightness());
  readonly brightness = new Computed<Brightness>(() => (this.isDark ? 'dark' : 'light'));

  get isDark(): boolean {
    const mode = this.mode.value;
    return (mode === 'system' ? this.systemBrightness.value : mode) === 'dark';
  }

  override init(): void {
    super.init();
    onSystemBrightnessChange(() => this.systemBrightness.set(systemBrightness()));
    void this.readMode();
    const styleBars = () =>
      styleSystemBars(this.brightness.peek(), this.isDark ? '#000000' : '#ffffff');
    watchRefs([this.theme, this.brightness], styleBars);
    styleBars();
  }

  /** Shows the mode at once and remembers it. */
  async setMode(mode: ThemeMode): Promise<void> {
    this.mode.set(mode);
    await themeModePref.set(storedModes.indexOf(mode));
  }

  private async readMode(): Promise<void> {
    const stored = storedModes[await themeModePref.get()];
    if (stored) this.mode.set(stored);
  }
}
