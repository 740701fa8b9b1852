import { getIfType, type JsonMap, payloadTypes } from '@/core/payload';

/** The site's limits for one kind of picture (an avatar, a header ...), and how it cuts them. */
export interface PictureLimits {
  maxFilesize?: number;
  minWidth?: number;
  minHeight?: number;
  maxWidth?: number;
  maxHeight?: number;
  /** Width over height of what is cut out; none where nothing can be cut. */
  cropAspectRatio?: number;
}

const readers = (payload: JsonMap) => ({
  int: (key: string) => getIfType(payload[key], payloadTypes.int) ?? undefined,
  real: (key: string) => getIfType(payload[key], payloadTypes.number) ?? undefined,
});

export function squareLimits(payload: JsonMap): PictureLimits {
  const { int } = readers(payload);
  const [min, max] = [int('minSize'), int('maxSize')];
  return {
    maxFilesize: int('maxFilesize'),
    minWidth: min,
    minHeight: min,
    maxWidth: max,
    maxHeight: max,
    cropAspectRatio: 1,
  };
}

export const WIDE_ASPECT_RATIO = 4;

export function wideLimits(payload: JsonMap): PictureLimits {
  const { int, real } = readers(payload);
  const [exact, least, most] = ['aspectRatio', 'minAspectRatio', 'maxAspectRatio'].map(real);
  const isBound = [exact, least, most].some((ratio) => ratio !== undefined);
  const nearest = Math.max(Math.min(WIDE_ASPECT_RATIO, most ?? WIDE_ASPECT_RATIO), least ?? 0);
  return {
    maxFilesize: int('maxFilesize'),
    minWidth: int('minWidth') ?? int('minSize'),
    minHeight: int('minHeight') ?? int('minSize'),
    maxWidth: int('maxWidth') ?? int('maxSize'),
    maxHeight: int('maxHeight') ?? int('maxSize'),
    cropAspectRatio: isBound ? (exact ?? nearest) : undefined,
  };
}
