import { apiRequest } from '@/core/api';
import { SignedOutError } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { type AnyOption, featureToggles } from './options';

export const remoteConfigLogger = new AppLogger('RemoteConfig');

interface FetchOptions {
  /** Forget the toggles that the answer doesn't mention. */
  replace: boolean;
  /** Ask also for those that were asked for a moment ago. */
  force?: boolean;
}

/** Refreshes toggles; a failure is logged and leaves them as they are. */
export async function fetchFeatureToggles(
  options: readonly AnyOption[],
  settings: FetchOptions,
): Promise<void> {
  try {
    await requestFeatureToggles(options, settings);
  } catch {
    // Logged where it happened. Every option has a default.
  }
}

/** The same for callers that have to know whether the site answered. */
export async function requestFeatureToggles(
  options: readonly AnyOption[],
  { replace, force = false }: FetchOptions,
): Promise<void> {
  const now = serverNow().getTime();
  const due = options.filter(
    ({ lastToggleFetch, toggleRefreshMs }) =>
      force || lastToggleFetch === null || now - lastToggleFetch >= toggleRefreshMs,
  );
  for (const option of due) option.lastToggleFetch = now;
  try {
    const fields = Object.fromEntries(due.map(({ key }) => [key, true]));
    storeToggles(await apiRequest('/mobile/feature', { data: { _fields: fields } }), replace);
  } catch (error) {
    // They are still unknown, and whoever needs one next asks again.
    for (const option of due) option.lastToggleFetch = null;
    // Whoever asked has left meanwhile.
    if (error instanceof SignedOutError) throw error;
    remoteConfigLogger.severe('Failed to fetch feature toggles.', error, {
      features: options.map(({ key }) => key),
    });
    throw error;
  }
}

function storeToggles(payload: JsonMap, replace: boolean): void {
  featureToggles.update((toggles) => {
    if (replace) toggles.clear();
    for (const [key, value] of Object.entries(payload)) {
      const held = toggles.get(key);
      if (held) held.set(value === true);
      else toggles.set(key, new Ref(value === true));
    }
    return toggles;
  });
}
