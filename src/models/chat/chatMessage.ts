/*
 * Holds one chat message as the site tells it, and hands the open changes to its reactions to
 * keepOpenChanges when new counts come in.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { keepOpenChanges } from '@/core/optimisticChange';
import { reactionCounts } from '../reactions';
import { flag, int, one, text, time, timeOrNull } from '../store/fields';
import { record } from '../store/record';

export class ChatMessageModel extends record(
  { kind: 'ChatMessageModel', typeName: 'Chat_Message' },
  {
    /** "content" for what people write. */
    type: text,
    userId: int,
    user: one('ChatUserModel'),
    roomId: int,
    /** A content document in JSON text. */
    content: text,
    loggedOn: time,
    editedOn: timeOrNull,
    isAutomated: flag,
    reactionCounts,
  },
) {
  readonly reactionChanges = {};

  protected override refreshDerived(map: JsonMap): void {
    // A map without counts leaves the reactions alone, so only one that has the key needs this
    // step.
    if ('reaction_counts' in map) keepOpenChanges(this.reactionChanges);
  }
}
