import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import type { MessageRef } from '@/models/chat/messageOrder';
import { SendCooldown } from '@/models/chat/sendCooldown';
import type { ChatClient } from '@/services/chat/ChatClient';
import type { ChatRoomChannel } from '@/services/chat/ChatRoomChannel';
import { fetchMessageLimits, type MessageLimits } from '@/services/chat/roomSettings';
import type { AppForm } from '@/ui/forms/AppForm';
import { createValueScope } from '@/ui/reactive/ValueScope';

const logger = new AppLogger('ChatRoom');

/** The panels that can lie over the messages. */
export type ChatRoomPanel = 'settings' | 'members';

/** The state that the parts of one room's page share. */
export class ChatRoomScreenState {
  /** Null until the site was asked; only the input waits for it. */
  readonly limits = new Ref<MessageLimits | null>(null);
  readonly editedMessage = new Ref<MessageRef | null>(null);
  /** The one whose time is shown. */
  readonly selectedMessage = new Ref<MessageRef | null>(null);
  readonly panel = new Ref<ChatRoomPanel | null>(null);
  /** The form of the panel, for the button in the page's bar. */
  readonly settingsForm = new Ref<AppForm | null>(null);
  /** How long members wait between two messages, in milliseconds; 0 where the site tells of none. */
  readonly slowMode = new Ref(0);
  readonly sendCooldown = new SendCooldown();
  scrollToNewest: () => void = () => {};
  /** The members were opened from the settings, and lead back there. */
  cameFromSettings = false;

  constructor(
    readonly client: ChatClient | null,
    readonly roomId: number,
  ) {}

  /** Null without a connection, and until the room is joined. A tracked read. */
  get channel(): ChatRoomChannel | null {
    const channel = this.client?.roomChannels.value.get(this.roomId);
    return channel?.room.value ? channel : null;
  }

  /** The user has just sent something, or the room's pause is another one. */
  slowDown({ hasSent }: { hasSent: boolean }): void {
    const room = this.channel?.room.peek()?.peek() ?? null;
    const me = this.client?.currentUser.peek()?.peek() ?? null;
    if (hasSent) this.sendCooldown.start(this.slowMode.peek(), room, me);
    else this.sendCooldown.update(this.slowMode.peek(), room, me);
  }

  async fetchLimits(): Promise<void> {
    try {
      this.limits.set(await fetchMessageLimits(this.roomId));
    } catch (error) {
      const { roomId } = this;
      logger.severe('Error fetching chat room capabilities for room.', error, { roomId });
      this.limits.set({ length: null, capabilities: null });
    }
  }

  showPanel(panel: ChatRoomPanel | null): void {
    this.cameFromSettings = this.panel.peek() === 'settings' && panel === 'members';
    this.panel.set(panel);
  }

  /** One step back from a panel: to the one that it was opened from, or to the messages. */
  leavePanel(): void {
    this.showPanel(this.panel.peek() === 'members' && this.cameFromSettings ? 'settings' : null);
  }
}

export const ChatRoomScope = createValueScope<ChatRoomScreenState>('ChatRoom');
