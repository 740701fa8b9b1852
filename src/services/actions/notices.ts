import type { Ref } from '@/core/ref';
import type { CreatorExperienceModel, StickerModel } from '@/models';

let lastId = 0;

/** A short-lived card that celebrates something a request caused. */
abstract class Notice {
  readonly id = ++lastId;
  /** Set by the notice's view while it is on screen: animates it out. */
  leave: ((delayMs: number) => Promise<void>) | null = null;
}

export class StickerMasteryNotice extends Notice {
  constructor(
    readonly sticker: Ref<StickerModel>,
    readonly progress: number,
    readonly max: number,
  ) {
    super();
  }
}

export class CreatorExperienceNotice extends Notice {
  constructor(
    readonly experience: Ref<CreatorExperienceModel>,
    readonly leveledUp: boolean,
    readonly gained: number,
  ) {
    super();
  }
}

export type AppNotice = StickerMasteryNotice | CreatorExperienceNotice;
