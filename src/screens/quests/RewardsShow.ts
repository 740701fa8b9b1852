import type { ReactNode } from 'react';
import { Ref } from '@/core/ref';
import { playSequence, type Stage } from '@/core/sequence';
import { QuestRewardType } from '@/models/quest';
import type { Impact } from '@/platform/haptics';
import type { QuestRewardEntry } from '@/services/quests/questRewards';
import { ToastStack } from '@/ui/toast/ToastStack';

/** How long the ceremony takes to come and to go. */
export const CURTAIN_MS = 1000;
export const BUMP_MS = 200;
/** Beyond this nobody counts, and everybody waits. */
const MOST_COPIES = 20;

interface ShowOptions {
  /** Draws one of what flies out. */
  draw: (reward: QuestRewardEntry) => ReactNode;
  /** How far the flights spread, in degrees. */
  spread: number;
  /** For the hand to feel what happens. */
  onTick: (impact: Impact) => void;
  onClose: () => void;
}

/** A cone in which everything lands in the middle third of the screen's width. */
export function spreadFor({ width, height }: { width: number; height: number }): number {
  const [across, up] = [width / 3, height * 0.7];
  return (2 * Math.asin(across / Math.hypot(across, up)) * 180) / Math.PI;
}

/** Coins and charge fly as one, whatever their amount. */
function copiesOf({ type, amount }: Pick<QuestRewardEntry, 'type' | 'amount'>): number {
  const isHeap = type === QuestRewardType.coin || type === QuestRewardType.userCharge;
  return isHeap ? 1 : Math.min(Math.max(amount, 1), MOST_COPIES);
}

/** The ceremony after a quest was taken on or its rewards were collected, in its stages. */
export class RewardsShow {
  readonly isHere = new Ref(false);
  readonly isLeaving = new Ref(false);
  readonly isOpen = new Ref(false);
  readonly isBumped = new Ref(false);
  readonly stack = new ToastStack();
  private stop = () => {};

  constructor(
    private readonly rewards: readonly QuestRewardEntry[],
    private readonly options: ShowOptions,
  ) {}

  start(): void {
    this.stop = playSequence((stage) => this.play(stage));
  }

  /** Ends the show, with all that was still to come. */
  readonly end = (): void => {
    this.stop();
    this.stack.clear();
  };

  private async play(stage: Stage): Promise<void> {
    // The view has to be drawn at its starting place before it moves in.
    await stage.wait(50);
    this.isHere.set(true);
    if (this.rewards.length === 0) await stage.wait(CURTAIN_MS + 2000);
    else {
      await stage.wait(CURTAIN_MS * 0.6);
      this.turnBackpack(true);
      await stage.wait(CURTAIN_MS * 0.4 + 500);
      await this.handOut(stage);
    }
    this.isLeaving.set(true);
    await stage.wait(CURTAIN_MS * 0.2);
    if (this.rewards.length > 0) this.turnBackpack(false);
    await stage.wait(CURTAIN_MS * 0.8);
    this.options.onClose();
  }

  private async handOut(stage: Stage): Promise<void> {
    const flights = this.rewards.flatMap((reward) =>
      Array.from({ length: copiesOf(reward) }, () => reward),
    );
    let gap = 800;
    for (const [index, reward] of flights.entries()) {
      this.throw(reward);
      await stage.wait(Math.min(BUMP_MS, gap));
      this.isBumped.set(false);
      const isLast = index === flights.length - 1;
      await stage.wait((isLast ? 2250 : gap) - Math.min(BUMP_MS, gap));
      gap = Math.max(gap - 150, 200);
    }
  }

  private throw(reward: QuestRewardEntry): void {
    const { draw, spread, onTick } = this.options;
    this.stack.show(draw(reward), {
      duration: 1500,
      gravity: 1.75,
      speed: 35,
      boxSize: 64,
      spread,
      fades: true,
    });
    this.isBumped.set(true);
    onTick('light');
  }

  private turnBackpack(isOpen: boolean): void {
    this.isOpen.set(isOpen);
    this.options.onTick(isOpen ? 'medium' : 'light');
  }
}
