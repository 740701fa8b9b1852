import { int, oneOrNull, text } from './store/fields';
import { record } from './store/record';

export class User extends record('User', {
  displayName: text,
  followerCount: int,
  avatarMediaItem: oneOrNull('MediaItem'),
  theme: oneOrNull('Theme'),
}) {}
