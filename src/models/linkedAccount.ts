/*
 * Describes an account linked to a game and finds the chosen blog in its `extraData`. `tumblrBlog`
 * parses that text anew at each reading, and whatever `JSON.parse` or `readBlog` throws is logged
 * and becomes null.
 */
import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { int, text, textOrNull } from './store/fields';
import { record } from './store/record';
import { RecordError } from './store/storeModel';

const logger = new AppLogger('LinkedAccountModel');

export interface TumblrBlog {
  url: string;
  title: string;
}

/** An account elsewhere that was linked to a game. */
export class LinkedAccountModel extends record(
  { kind: 'LinkedAccountModel', typeName: 'LinkedAccount' },
  {
    gameId: int,
    provider: text,
    providerId: text,
    name: text,
    /** A JSON document as text. */
    extraData: textOrNull,
  },
) {
  /** The blog that was chosen on a Tumblr account. */
  get tumblrBlog(): TumblrBlog | null {
    if (this.provider !== 'tumblr' || !this.extraData) return null;
    try {
      const { selectedBlog } = JSON.parse(this.extraData) as { selectedBlog?: unknown };
      // Absent and null both mean that no blog was chosen, which is no error and is not logged.
      return selectedBlog == null ? null : readBlog(selectedBlog);
    } catch (error) {
      logger.severe('Error parsing tumblr data.', error);
      return null;
    }
  }
}

function readBlog(value: unknown): TumblrBlog {
  const { name, title, url } = isMap(value) ? value : {};
  // A value that is no map became `{}` above and fails here too. `name` is required, though only
  // the other two are returned.
  if (typeof name !== 'string' || typeof title !== 'string' || typeof url !== 'string') {
    throw new RecordError('The chosen blog is incomplete.');
  }
  return { url, title };
}
