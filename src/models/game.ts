import { flag, int, one, oneOrNull, text, texts, time, timeOrNull } from './store/fields';
import { record } from './store/record';

export class Game extends record('Game', {
  title: text,
  developer: one('User'),
  theme: oneOrNull('Theme'),
  followerCount: int,
  isFollowing: flag,
  postedOn: time,
  publishedOn: timeOrNull,
  perms: texts,
}) {}
