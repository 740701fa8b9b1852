import { hasSameNodes } from '../sameNodes';
import { isLater, type MessageRef } from './messageOrder';

/** The site tells of messages as they arrive, and page by page when it is asked. */
export type MessageSource = 'event' | 'page';

/** Before a message is sent again, the site is asked for it. */
export type SendingStep = 'asked for' | 'sent';

/**
 * Knows which of the site's messages is which of those that were written here. An answer can get
 * lost while its message arrives, and people say "ok" many times.
 */
export class WrittenMessages {
  /**
   * For each message written here, the newest one known at that time. Older ones can't be its
   * confirmation.
   */
  private readonly writtenAfter = new WeakMap<MessageRef, MessageRef>();
  /** Which of the site's messages was written here, and the other way round. */
  private readonly writtenAs = new WeakMap<MessageRef, MessageRef>();
  private readonly arrivedAs = new WeakMap<MessageRef, MessageRef>();
  /** The step that each message is in while it waits for the site's answer. */
  private readonly steps = new WeakMap<MessageRef, SendingStep>();

  add(message: MessageRef, newest: MessageRef | undefined): void {
    if (newest) this.writtenAfter.set(message, newest);
  }

  setStep(message: MessageRef, step: SendingStep | null): void {
    if (step) this.steps.set(message, step);
    else this.steps.delete(message);
  }

  isWaiting(message: MessageRef): boolean {
    return this.steps.has(message);
  }

  isOnItsWay(message: MessageRef): boolean {
    return this.steps.get(message) === 'sent';
  }

  writtenOf(arrived: MessageRef): MessageRef | undefined {
    return this.writtenAs.get(arrived);
  }

  arrivedOf(written: MessageRef): MessageRef | undefined {
    return this.arrivedAs.get(written);
  }

  match(arrived: MessageRef, written: MessageRef): void {
    this.unmatch(arrived);
    this.writtenAs.set(arrived, written);
    this.arrivedAs.set(written, arrived);
  }

  unmatch(arrived: MessageRef): void {
    const written = this.writtenAs.get(arrived);
    if (!written) return;
    this.writtenAs.delete(arrived);
    this.arrivedAs.delete(written);
  }

  canBe(written: MessageRef, arrived: MessageRef): boolean {
    const after = this.writtenAfter.get(written);
    return !after || isLater(arrived, after);
  }

  /**
   * Finds the written message that one of the site's stands for. An event mostly tells of one that
   * is on its way, a page never does: the site answers one after the other.
   */
  find(
    outgoing: Iterable<MessageRef>,
    arrived: MessageRef,
    from: MessageSource,
  ): MessageRef | undefined {
    const { userId, content } = arrived.peek();
    let [onItsWay, lost]: (MessageRef | undefined)[] = [];
    // The latest one that fits: older pages may still bring matches for the others.
    const later = (written: MessageRef, other: MessageRef | undefined) =>
      other && !this.isWrittenLater(written, other) ? other : written;
    for (const written of outgoing) {
      const { userId: writer, content: said } = written.peek();
      if (writer !== userId || !this.canBe(written, arrived) || !hasSameNodes(said, content)) {
        continue;
      }
      if (this.isOnItsWay(written)) onItsWay = later(written, onItsWay);
      else lost = later(written, lost);
    }
    return from === 'event' ? (onItsWay ?? lost) : (lost ?? onItsWay);
  }

  /** The site has told of another message between the two. */
  private isWrittenLater(message: MessageRef, other: MessageRef): boolean {
    const after = this.writtenAfter.get(message);
    return after !== undefined && this.canBe(other, after);
  }
}
