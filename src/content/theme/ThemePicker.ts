import { colorOfHsv, type Hsv, hsvOf } from '@/core/color';
import { ErrorController } from '@/core/errors';
import { Computed } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { Theme } from '@/models';
import { defaultTheme } from '@/models/theme';
import { fetchThemePresets } from '@/services/themes/fetchThemePresets';
import { isSameTheme } from '@/ui/forms/FormThemeField';

export type ThemePickerTab = 'presets' | 'custom';

export interface OfferedTheme {
  name: string;
  /** Null for the site's own look. */
  theme: Theme | null;
}

/** The state of the sheet for choosing a theme. Each of its two tabs keeps a choice of its own. */
export class ThemePicker {
  readonly tab: Ref<ThemePickerTab>;
  readonly offered = new Ref<readonly OfferedTheme[] | null>(null);
  readonly errors = new ErrorController(() => this.load());
  readonly preset: Ref<Theme | null>;
  readonly color: Ref<Hsv>;

  readonly choice: Computed<Theme | null>;
  /** The theme that the current choice makes. */
  readonly look: Computed<Theme>;
  readonly canSelect: Computed<boolean>;

  constructor(current: Theme | null) {
    this.tab = new Ref<ThemePickerTab>(current?.custom ? 'custom' : 'presets');
    this.preset = new Ref(current?.themePresetId != null && !current.custom ? current : null);
    this.color = new Ref(hsvOf(current?.custom ?? defaultTheme.highlight));
    this.choice = new Computed(() =>
      this.tab.value === 'custom'
        ? Theme.withCustom(colorOfHsv(this.color.value))
        : this.preset.value,
    );
    this.look = new Computed(() => this.choice.value ?? defaultTheme);
    this.canSelect = new Computed(
      () => this.tab.value === 'custom' || !isSameTheme(this.preset.value, current),
    );
  }

  /** Never fails: what goes wrong stands in `errors`. */
  readonly load = async (): Promise<void> => {
    try {
      const presets = await fetchThemePresets();
      this.offered.set([
        ...presets.map((preset) => ({ name: preset.name, theme: Theme.fromPreset(preset) })),
        { name: '', theme: null },
      ]);
    } catch (error) {
      this.errors.setFromError(error);
    }
  };
}
