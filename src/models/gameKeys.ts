import { int, text } from './store/fields';
import { record } from './store/record';

/** A key for another shop that comes with a package. */
export class LinkedKeyModel extends record(
  { kind: 'LinkedKeyModel', typeName: 'LinkedKey' },
  { key: text, provider: text, providerLabel: text },
) {}

/** Keys that a developer made together, to hand them out. */
export class KeyGroupModel extends record(
  { kind: 'KeyGroupModel', typeName: 'KeyGroup' },
  {
    gameId: int,
    type: text,
    name: text,
    keyCount: int,
    viewedCount: int,
    claimedCount: int,
  },
) {}
