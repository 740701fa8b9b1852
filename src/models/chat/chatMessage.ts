import type { JsonMap } from '@/core/jsonTypes';
import { PendingReactions, reactionCounts } from '../reactions';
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
  readonly pendingReactions = new PendingReactions();

  protected override refreshDerived(map: JsonMap): void {
    this.pendingReactions.settleWith(map);
  }
}
