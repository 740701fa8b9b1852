/*
 * Reads the mixed list of images and videos on a game's page into refs to two record classes.
 * `registerGameMedia` picks the class by `media_type`, and the order of the entries is kept.
 */
import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import { int, one, text, time } from './store/fields';
import { record } from './store/record';

const logger = new AppLogger('GameMedia');

/** An image of a game's page. */
export class GameScreenshot extends record(
  { kind: 'GameScreenshot', typeName: 'MediaItem' },
  { gameId: int, caption: text, postedOn: time, status: int, mediaItem: one('MediaItem') },
) {}

/** A video of a game's page. */
export class GameVideo extends record(
  { kind: 'GameVideo', typeName: 'MediaItem' },
  {
    gameId: int,
    type: text,
    url: text,
    description: text,
    postedOn: time,
    status: int,
    imgThumbnail: text,
  },
) {}

export type GameMedia = Ref<GameScreenshot> | Ref<GameVideo>;

/** The images and videos of a game's page, in the page's order. */
export function registerGameMedia(entries: readonly unknown[]): GameMedia[] {
  const media: GameMedia[] = [];
  // Entries that are no map, or of another media type, are passed over without a log line.
  for (const entry of entries) {
    if (!isMap(entry)) continue;
    // The `try` stands inside the loop, so a broken entry costs only itself: of three, the other
    // two remain.
    try {
      if (entry.media_type === 'image') media.push(GameScreenshot.register(entry));
      else if (entry.media_type === 'video') media.push(GameVideo.register(entry));
    } catch (error) {
      logger.severe('Skipped a media item that does not parse.', error);
    }
  }
  return media;
}
