import { Ref } from '@/core/ref';
import { playSequence, type Stage } from '@/core/sequence';
import type { StickerModel, UserStickerPack } from '@/models';
import { openPack } from '@/services/stickers/openPack';

/** `confirm` asks; from `packOpen` on one stage leads to the next. */
export type PackStage =
  'confirm' | 'packOpen' | 'packSlice' | 'resultsShow' | 'resultsStash' | 'closing';

export interface OpenedSticker {
  /** Where it comes in the show. The same sticker can come twice. */
  rank: number;
  sticker: Ref<StickerModel>;
  /** In the pack, spread out for all to see, or in the backpack. */
  place: Ref<'pack' | 'shown' | 'stashed'>;
}

/** How a pack is opened and its stickers find their way into the backpack, step by step. */
export class PackOpening {
  readonly stage = new Ref<PackStage>('confirm');
  /** The rarest first. */
  readonly openedStickers = new Ref<readonly OpenedSticker[]>([]);
  readonly isCut = new Ref(false);
  readonly isLidOff = new Ref(false);
  /**
   * The thing that holds the stickers: the pack that they come from, or the backpack that they go
   * to.
   */
  readonly container = new Ref<'pack' | 'backpack'>('pack');
  readonly isBackpackOpen = new Ref(false);

  private stop: () => void = () => {};
  private isLeft = false;

  constructor(
    private readonly pack: Ref<UserStickerPack>,
    private readonly effects: { onClose: () => void; onReveal: () => void },
  ) {}

  /** A tap beside the pack may end the show; not while there is more of it to come. */
  get closesOnTap(): boolean {
    const stage = this.stage.value;
    return stage === 'confirm' || stage === 'resultsStash';
  }

  async open(): Promise<void> {
    if (this.stage.peek() !== 'confirm') return;
    this.stage.set('packOpen');
    const won = await openPack(this.pack.peek().id);
    if (this.isLeft) return;
    if (!won) return this.close();
    const byRarity = [...won].sort((a, b) => b.peek().rarity - a.peek().rarity);
    this.openedStickers.set(
      byRarity.map((sticker, rank) => ({ rank, sticker, place: new Ref('pack') })),
    );
    this.stop = playSequence((steps) => this.play(steps));
  }

  close(): void {
    if (this.stage.peek() === 'closing') return;
    this.leave();
    this.stage.set('closing');
    this.effects.onClose();
  }

  /** Nobody looks any more. */
  leave(): void {
    this.isLeft = true;
    this.stop();
  }

  private async play(steps: Stage): Promise<void> {
    await this.slice(steps);
    await this.show(steps);
    await this.stash(steps);
    this.close();
  }

  private async slice({ wait }: Stage): Promise<void> {
    this.stage.set('packSlice');
    await wait(500);
    this.isCut.set(true);
    await wait(750);
    this.isLidOff.set(true);
    await wait(500);
  }

  private async show({ wait }: Stage): Promise<void> {
    this.stage.set('resultsShow');
    const last = this.openedStickers.peek().at(-1);
    for (const opened of this.openedStickers.peek()) {
      opened.place.set('shown');
      this.effects.onReveal();
      await wait(opened === last ? 500 : 200);
    }
    await wait(200);
    this.container.set('backpack');
    await wait(500);
    this.isBackpackOpen.set(true);
    await wait(250);
  }

  private async stash({ wait }: Stage): Promise<void> {
    this.stage.set('resultsStash');
    for (const { place } of this.openedStickers.peek()) {
      place.set('stashed');
      await wait(200);
    }
    await wait(750);
    this.isBackpackOpen.set(false);
    await wait(250);
  }
}
