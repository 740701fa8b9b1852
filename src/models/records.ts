/** Every record there is. A record's kind is its name here. */
export { Game } from './game';
export { MediaItem } from './mediaItem';
export { Theme } from './theme';
export { User } from './user';
