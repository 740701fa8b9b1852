import { trackEvent } from '@/core/analytics';
import { LocalPref } from '@/core/prefs';
import { Ref } from '@/core/ref';
import { currentUserIsStaff } from '@/models/currentUser';
import { remoteConfig } from '@/platform/remoteConfig';

const ENGAGEMENT_SPACING_MS = 5 * 60_000;
const MAX_NAME_LENGTH = 35;
const MAX_VALUE_LENGTH = 95;

type OptionValue = boolean | number | string;

interface OptionKind<T extends OptionValue> {
  is: (value: unknown) => value is T;
  readRemote: (key: string) => T | null;
}

const BOOL: OptionKind<boolean> = {
  is: (value) => typeof value === 'boolean',
  readRemote: (key) => remoteConfig.getBool(key),
};
const INT: OptionKind<number> = {
  is: (value): value is number => Number.isInteger(value),
  readRemote: (key) => remoteConfig.getNumber(key),
};
const TEXT: OptionKind<string> = {
  is: (value) => typeof value === 'string',
  readRemote: (key) => remoteConfig.getString(key),
};

/** Feature toggles by key, as the site last gave them. */
export const featureToggles = new Ref(new Map<string, Ref<boolean>>());

/** Developer overrides switched on. */
export const modValuesEnabled = new Ref(true);
export const useModValuesPref = new LocalPref<boolean>('use_config_mod_values', true, {
  onChanged: (on) => modValuesEnabled.set(on),
});

/** The keys of the options that existed when this user joined. */
export const joinOptions = new Ref<string[]>([]);

const engagementLog = new Map<string, number>();
export const clearEngagementLog = () => engagementLog.clear();

interface OptionSettings<T extends OptionValue> {
  key: string;
  kind: OptionKind<T>;
  defaultValue: T;
  description: string;
  conditions?: readonly 'join'[];
  toggleRefreshMs?: number;
}

/**
 * A setting that the makers can turn from afar. What staff set on their device wins over the site's
 * toggle, that over the remote value, and that over the default.
 */
export class RemoteConfigOption<T extends OptionValue = OptionValue> {
  readonly key: string;
  readonly description: string;
  readonly defaultValue: T;
  readonly toggleRefreshMs: number;
  readonly override = new Ref<T | null>(null);
  /** When the toggle was last asked for, in server time. */
  lastToggleFetch: number | null = null;

  /** It keeps its default unless they are met. */
  readonly conditions: readonly 'join'[];
  private readonly kind: OptionKind<T>;
  private readonly overridePref: LocalPref<T | null>;

  constructor(settings: OptionSettings<T>) {
    this.key = settings.key;
    this.kind = settings.kind;
    this.description = settings.description;
    this.defaultValue = settings.defaultValue;
    this.conditions = settings.conditions ?? [];
    this.toggleRefreshMs = settings.toggleRefreshMs ?? 0;
    this.overridePref = LocalPref.nullable<T>(settings.key, settings.kind.is);
  }

  get value(): T {
    const remote = this.remoteValue ?? this.defaultValue;
    if (this.isExcluded) return this.defaultValue;
    return (this.isOverrideActive ? this.override.value : null) ?? remote;
  }

  /** The toggle or the remote value, whatever the developer set. */
  get remoteValue(): T | null {
    const toggle = featureToggles.value.get(this.key)?.value;
    return this.kind.is(toggle) ? toggle : this.kind.readRemote(this.key);
  }

  get isExcluded(): boolean {
    return this.conditions.includes('join') && !joinOptions.value.includes(this.key);
  }

  /** Overrides are for staff alone. */
  get isOverrideActive(): boolean {
    return modValuesEnabled.value && currentUserIsStaff();
  }

  get isOverridden(): boolean {
    return this.override.value !== null;
  }

  /** Tells analytics which value was seen, so that it can compare those who saw another. */
  logEngagement(): void {
    const now = Date.now();
    const last = engagementLog.get(this.key);
    if (last !== undefined && last + ENGAGEMENT_SPACING_MS > now) return;
    trackEvent('experiment_engagement', {
      [`exp_${this.key.slice(0, MAX_NAME_LENGTH)}`]: this.seenValue.slice(0, MAX_VALUE_LENGTH),
    });
    engagementLog.set(this.key, now);
  }

  setOverride(value: T | null): void {
    engagementLog.delete(this.key);
    this.override.set(value);
    void this.overridePref.remove(value);
  }

  async loadOverride(): Promise<void> {
    this.override.set(await this.overridePref.get());
  }

  private get seenValue(): string {
    if (this.isOverrideActive) return `overridden-${this.value}`;
    return this.isExcluded ? 'excluded' : String(this.value);
  }
}

export const appFeedbackInitialDelay = new RemoteConfigOption({
  key: 'app_feedback_initial_delay',
  kind: INT,
  defaultValue: 720,
  description: 'Duration (in minutes) the app must installed for until we request feedback',
});
export const appFeedbackLaunchDelay = new RemoteConfigOption({
  key: 'app_feedback_launch_delay',
  kind: INT,
  defaultValue: 3,
  description: 'Duration (in minutes) after launching until we can request feedback',
});
export const appFeedbackRemindMeDelay = new RemoteConfigOption({
  key: 'app_feedback_remind_me_delay',
  kind: INT,
  defaultValue: 10080,
  description: 'Duration (in minutes) until we can request feedback after a user taps "Remind me"',
});
export const fypExperiment = new RemoteConfigOption({
  key: 'fyp_experiment',
  kind: TEXT,
  defaultValue: 'default',
  description: 'Allows custom selection of FYP page results.',
});
export const newWebviewHandler = new RemoteConfigOption({
  key: 'new_webview_handler',
  kind: BOOL,
  defaultValue: false,
  description: 'Use a newer (potentially unstable) version of our content editor.',
});
export const appGifting = new RemoteConfigOption({
  key: 'app_gifting',
  kind: BOOL,
  defaultValue: false,
  description: 'Enable gifting.',
  toggleRefreshMs: 60_000,
});

// An option of any type, for the lists below; each keeps its own when it is named.
export type AnyOption = Pick<
  RemoteConfigOption,
  | 'key'
  | 'description'
  | 'defaultValue'
  | 'toggleRefreshMs'
  | 'lastToggleFetch'
  | 'value'
  | 'remoteValue'
  | 'conditions'
  | 'isExcluded'
  | 'isOverrideActive'
  | 'isOverridden'
  | 'logEngagement'
  | 'loadOverride'
> & { setOverride(value: null): void };

/** Those whose defaults the platform's remote configuration is told. */
export const remoteConfigOptions: readonly AnyOption[] = [
  appFeedbackInitialDelay,
  appFeedbackLaunchDelay,
  appFeedbackRemindMeDelay,
  fypExperiment,
];
export const allConfigOptions: readonly AnyOption[] = [
  ...remoteConfigOptions,
  newWebviewHandler,
  appGifting,
];
export const featureToggleOptions: readonly AnyOption[] = [appGifting];
