import { attempt } from '@/core/attempt';
import { LocalPref } from '@/core/prefs';
import { replaceAll } from '@/core/ref';
import { getService } from '@/core/services';
import { remoteConfig } from '@/platform/remoteConfig';
import { AccountService } from '@/services/account/AccountService';
import { SessionBoundService } from '@/services/account/SessionBoundService';
import { remoteConfigLogger, requestFeatureToggles } from './featureToggles';
import {
  allConfigOptions,
  clearEngagementLog,
  featureToggleOptions,
  joinOptions,
  modValuesEnabled,
  remoteConfigOptions,
  useModValuesPref,
} from './options';

const FETCH_TIMEOUT_MS = 10_000;
const FETCH_INTERVAL_MS = 12 * 60 * 60_000;
const OVERRIDES_TIMEOUT_MS = 2000;

export const joinOptionsPref = new LocalPref<string[]>('config:join-options', [], {
  onChanged: (keys) => replaceAll(joinOptions, keys),
});

/** Loads the configuration options, and forgets what belongs to a user when they leave. */
export class RemoteConfigService extends SessionBoundService {
  static override readonly serviceName = 'RemoteConfigService';

  static get instance(): RemoteConfigService {
    return getService(RemoteConfigService);
  }

  override init(): void {
    super.init();
    AccountService.instance.signInPreparations.push(async () =>
      replaceAll(joinOptions, await joinOptionsPref.get()),
    );
  }

  override onSignedOut(): void {
    clearEngagementLog();
  }

  /**
   * Loads the configuration that the first screen needs. The site's answer also tells who is signed
   * in, so without it the app can't start. Nobody waits for Firebase, which can take long and has
   * defaults.
   */
  async loadAll(): Promise<void> {
    void this.fetchRemoteConfig();
    await Promise.all([
      attempt(remoteConfigLogger, 'read the developer overrides', loadOverrides),
      requestFeatureToggles(featureToggleOptions, { replace: true, force: true }),
    ]);
  }

  private async fetchRemoteConfig(): Promise<void> {
    await attempt(remoteConfigLogger, 'fetch the remote configuration', async () => {
      remoteConfig.setDefaults(defaultValues());
      remoteConfig.setSettings({
        fetchTimeoutMillis: FETCH_TIMEOUT_MS,
        minimumFetchIntervalMillis: FETCH_INTERVAL_MS,
      });
      await remoteConfig.fetchAndActivate();
    });
    remoteConfigLogger.info('Got Remote Config data.', {
      mod_values: Object.fromEntries(allConfigOptions.map((it) => [it.key, it.remoteValue])),
      config_values: remoteConfig.getAll(),
    });
  }
}

/** Marks a new user as one who joined while today's options existed. */
export function saveJoinOptions(): Promise<void> {
  return joinOptionsPref.set(allConfigOptions.map(({ key }) => key));
}

const defaultValues = () =>
  Object.fromEntries(remoteConfigOptions.map(({ key, defaultValue }) => [key, defaultValue]));

async function loadOverrides(): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('No answer in time.')), OVERRIDES_TIMEOUT_MS);
  });
  const load = async () => {
    modValuesEnabled.set(await useModValuesPref.get());
    await Promise.all(allConfigOptions.map((option) => option.loadOverride()));
  };
  try {
    await Promise.race([load(), tooLate]);
  } finally {
    clearTimeout(timer);
  }
}
