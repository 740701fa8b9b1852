import { TrackedReaction } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { useBackRule } from '@/routes/back';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';

/** A message on its way gets so long before anybody is asked about it. */
const PATIENCE_MS = 1000;

/** Asks before messages are left behind that the site doesn't have. */
export function useUnsentGuard(room: Ref<ChatRoomModel>): void {
  useBackRule({
    applies: () => room.peek().outgoingMessages.peek().size > 0,
    run: async (goOn) => {
      if (!(await allArrive(room.peek()))) {
        const isLeaving = await showConfirmDialog({
          message: 'You have unsent messages. Are sure you want to leave?',
        });
        if (!isLeaving) return;
        room.peek().dropOutgoingMessages();
      }
      goOn();
    },
  });
}

/** False as soon as one has failed, or when they take too long. */
function allArrive(room: ChatRoomModel): Promise<boolean> {
  const waiting = () => [...room.outgoingMessages.peek()];
  return new Promise((resolve) => {
    const end = (arrived: boolean) => {
      clearTimeout(timer);
      reaction.dispose();
      resolve(arrived);
    };
    const look = () => {
      if (waiting().length === 0) end(true);
      else if (waiting().some((message) => room.messageState(message).sendFailed)) end(false);
    };
    const timer = setTimeout(() => end(false), PATIENCE_MS);
    const reaction = new TrackedReaction(() => [room.outgoingMessages, ...waiting()], look);
    look();
  });
}
