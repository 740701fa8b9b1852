/*
 * Turns one search result from loosely typed JSON into an object with fixed fields, and back into
 * plain JSON. A missing or mistyped field falls back to an empty string, 0, null or false, so
 * readers needn't check for undefined.
 */
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';

interface TenorGifFormat {
  url: string;
  /** The same film, smaller. */
  tiny: string;
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
/**
 * Fractions and numbers in quotes count as missing too: 220 stays 220, while 220.5 and '220' both
 * give 0.
 */
const wholeOf = (value: unknown) => (Number.isInteger(value) ? (value as number) : 0);

function readFormat(value: unknown): TenorGifFormat {
  const map = isMap(value) ? value : {};
  return { url: textOf(map.url), tiny: textOf(map.tiny) };
}

/** One result of a search for GIFs. */
export class TenorGif {
  readonly id: string;
  readonly webm: TenorGifFormat;
  readonly mp4: TenorGifFormat;
  readonly preview: string;
  readonly previewGif: string | null;
  readonly url: string;
  readonly width: number;
  readonly height: number;
  readonly favorite: Ref<boolean>;

  constructor(
    json: JsonMap,
    /** Its place in the page that brought it. */
    readonly index: number,
  ) {
    // A numeric id becomes text, and 0 is kept as '0': the empty string stands in for null and
    // undefined alone.
    this.id = String(json.id ?? '');
    this.webm = readFormat(json.webm);
    this.mp4 = readFormat(json.mp4);
    this.preview = textOf(json.preview);
    this.previewGif = textOf(json.previewGif) || null;
    this.url = textOf(json.url);
    this.width = wholeOf(json.width);
    this.height = wholeOf(json.height);
    this.favorite = new Ref(json.favorite === true);
  }

  /** As the content editor takes it in. */
  toJson(): JsonMap {
    const { id, index, webm, mp4, preview, previewGif, url, width, height } = this;
    const favorite = this.favorite.peek();
    return { id, index, webm, mp4, preview, previewGif, url, width, height, favorite };
  }
}
