import { apiPath, apiRequest } from '@/core/api';
import { AppLogger } from '@/core/logger';
import { getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { SteadyReads } from '@/core/steadyReads';
import { Comment, EmberlitPost, type MediaItem, type Poll, StickerPlacementModel } from '@/models';
import { isCurrentUser } from '@/models/currentUser';

const logger = new AppLogger('StickerTarget');

export type Stickerable = EmberlitPost | Comment | MediaItem | Poll;

const NEARLY = 0.01;

const isNearly = (a: number, b: number) => Math.abs(a - b) < NEARLY;

/** A piece of content that people put stickers on, with those that lie there. */
export class StickerTargetController {
  readonly placements = new Ref<readonly Ref<StickerPlacementModel>[]>([]);
  /** Whether its stickers are shown; a post and what belongs to it show theirs together. */
  readonly layerVisible: Ref<boolean>;
  /** The parts of the target that take stickers of their own: the pictures and the poll of a post. */
  readonly parts = new Ref<readonly StickerTargetController[]>([]);
  private readonly reads = new SteadyReads();
  /** How many lay just so before a sticker was put there: taps put each in the middle. */
  private readonly alikeBefore = new WeakMap<Ref<StickerPlacementModel>, number>();
  private loading: Promise<void> | null = null;

  constructor(
    readonly model: Ref<Stickerable>,
    readonly parent: StickerTargetController | null = null,
  ) {
    this.layerVisible = parent?.layerVisible ?? new Ref(false);
  }

  /** The target for a part of this one, such as a picture of a post. */
  partFor(model: Ref<Stickerable>): StickerTargetController {
    const known = this.parts.peek().find((part) => part.model === model);
    if (known) return known;
    const part = new StickerTargetController(model, this);
    this.parts.set([...this.parts.peek(), part]);
    return part;
  }

  /** Charged stickers support a creator, and nobody supports themselves. A tracked read. */
  get acceptsCharged(): boolean {
    const model = this.model.value;
    if (model instanceof Comment) return false;
    if (!(model instanceof EmberlitPost)) return this.parent?.acceptsCharged ?? false;
    return model.canReceiveChargedStickers && !isCurrentUser(model.displayUser.value);
  }

  /** Shows or hides the stickers; without `show` it switches. `reset` reads them again. */
  showLayer({ show = !this.layerVisible.peek(), reset = false } = {}): void {
    if (show && reset) {
      for (const target of [this, ...this.parts.peek()]) {
        target.loading = null;
        // A view asks only when it begins to show them.
        if (this.layerVisible.peek()) void target.load();
      }
    }
    this.layerVisible.set(show);
  }

  /** Reads the stickers that lie here, once; a failed read is made again the next time. */
  load(): Promise<void> {
    this.loading ??= this.reload().catch((error) => {
      this.loading = null;
      logger.warning('Failed to load stickers.', { error });
    });
    return this.loading;
  }

  async reload(): Promise<void> {
    const { typeName, id } = this.model.peek();
    const { stickers } = await this.reads.read(() =>
      apiRequest(apiPath`/web/stickers/fetch/${typeName}/${id}`),
    );
    const found = StickerPlacementModel.registerList(getPayloadList(stickers, payloadTypes.map));
    this.placements.set([...found.peek()].sort((a, b) => a.peek().id - b.peek().id));
  }

  /** Sends what puts a sticker here; what is read meanwhile is read again. */
  async place(sticker: Ref<StickerPlacementModel>, send: () => Promise<void>): Promise<void> {
    this.alikeBefore.set(sticker, this.countLike(sticker.peek()));
    await this.reads.change(async () => {
      await send();
      this.placements.set([...this.placements.peek(), sticker]);
    });
  }

  /** How often a sticker that was put here has arrived. */
  countArrived(sticker: Ref<StickerPlacementModel>): number {
    return this.countLike(sticker.peek()) - (this.alikeBefore.get(sticker) ?? 0);
  }

  private countLike(placement: StickerPlacementModel): number {
    const alike = this.placements.peek().filter((other) => {
      const { sticker, positionX, positionY, rotation } = other.peek();
      return (
        sticker.peek().id === placement.sticker.peek().id &&
        isNearly(positionX, placement.positionX) &&
        isNearly(positionY, placement.positionY) &&
        isNearly(rotation, placement.rotation)
      );
    });
    return alike.length;
  }
}
