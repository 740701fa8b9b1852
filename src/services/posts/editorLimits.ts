import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, payloadTypes } from '@/core/payload';

/** The site's usual limits, until it has sent the real ones. */
export const usualLimits = {
  leadLengthLimit: 255,
  articleLengthLimit: 50_000,
  maxCommunities: 5,
  maxRealms: 5,
  maxPollItemLength: 64,
  maxFilesize: 20 * 1024 ** 2,
  maxWidth: 5120,
  maxHeight: 5120,
  videoMaxFilesize: 1250 * 1024 ** 2,
  /** In seconds. */
  videoMinDuration: 1,
  videoMaxDuration: 900,
  videoMinDimensions: 200,
  videoMinAspect: 0.4,
  videoMaxAspect: 2.5,
};
export type EditorLimits = typeof usualLimits;

/** The site sends none for polls but the length of a choice. */
export const pollLimits = { fewestChoices: 2, mostChoices: 10, leastMinutes: 5, mostDays: 14 };

const wholeNumbers = [
  'videoMaxFilesize',
  'videoMinDimensions',
  'maxFilesize',
  'maxWidth',
  'maxHeight',
  'leadLengthLimit',
  'articleLengthLimit',
  'maxCommunities',
] as const;
const ratios = ['videoMinAspect', 'videoMaxAspect'] as const;
const durations = ['videoMinDuration', 'videoMaxDuration'] as const;

/** Fails where a limit is no number: who guesses one loses people's work later. */
export function readLimits(payload: JsonMap): EditorLimits {
  const limits = { ...usualLimits };
  for (const key of [...wholeNumbers, ...ratios]) {
    const value = payload[key] ?? limits[key];
    const isRatio = (ratios as readonly string[]).includes(key);
    if (typeof value !== 'number' || !(isRatio || Number.isInteger(value))) {
      throw new TypeError(`${key} is no limit.`);
    }
    limits[key] = value;
  }
  for (const key of durations) {
    limits[key] = getIfType(payload[key], payloadTypes.int) ?? limits[key];
  }
  const { maxPollItemLength } = payload;
  if (typeof maxPollItemLength === 'number' && maxPollItemLength > 0) {
    limits.maxPollItemLength = Math.trunc(maxPollItemLength);
  }
  return limits;
}
