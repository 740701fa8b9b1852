import { showErrorGrowl } from '@/core/errors';
import { HttpError, mayHaveWorked } from '@/core/failures';
import { Ref } from '@/core/ref';
import { lookForLate } from '@/core/untilAnswered';
import { type StickerModel, StickerPlacementModel } from '@/models';
import { placeSticker, wasStickerPlaced } from '@/services/stickers/placeSticker';
import { StickerService } from '@/services/stickers/StickerService';
import type { StickerTargetController } from '@/services/stickers/StickerTargetController';
import { type Rect, screenRectOf } from '@/ui/layout/screenRectOf';
import { screenLeft, screenLogicalSize } from '@/ui/layout/screenSize';
import type { StickerDropZone, StickerPlacementScope } from './StickerScope';

/** A zone, and where it is on the screen. */
export interface ShownZone {
  zone: StickerDropZone;
  rect: Rect;
}

export interface Point {
  x: number;
  y: number;
}

interface DraggedSticker {
  sticker: Ref<StickerModel>;
  /** How it will lie, from 0 to 1. */
  rotation: number;
}

/** A sticker that was dropped and waits for "Place sticker". */
export interface PendingStickerPlacement extends DraggedSticker {
  target: StickerTargetController;
  /** Where it lies on the screen, and on its target. */
  dropPosition: Point;
  positionX: number;
  positionY: number;
}

/** The zone that is seen at a point: a text lies over its picture. */
export function zoneAt(zones: readonly ShownZone[], { x, y }: Point): number {
  return zones.findLastIndex(
    ({ rect }) => x >= rect.left && x < rect.right && y >= rect.top && y < rect.bottom,
  );
}

/** A post's other pictures wait beside the frame, where nobody would see a sticker land. */
function isInView({ rect }: ShownZone): boolean {
  const middle = (rect.left + rect.right) / 2 - screenLeft();
  return middle > 0 && middle < screenLogicalSize().width;
}

const AFTER_ALL = 'Your last sticker was placed after all. Do you want to place this one, too?';

interface SentSticker {
  pending: PendingStickerPlacement;
  /** Whether it was to be charged. There may be no charge left to tell it by, once it was. */
  inChargedMode: boolean;
  placement: Ref<StickerPlacementModel>;
}

/** From the opened sheet to the sticker that lies on a post. What belongs to one run ends with it. */
export class PlacementRun {
  readonly placeableLoading = new Ref(true);
  readonly zones = new Ref<readonly ShownZone[]>([]);
  readonly dragged = new Ref<DraggedSticker | null>(null);
  /** The dragged sticker is back over the sheet. */
  readonly isOverSheet = new Ref(true);
  readonly hoveredDropZone = new Ref<ShownZone | null>(null);
  readonly pendingPlacement = new Ref<PendingStickerPlacement | null>(null);
  /** The one that lay there while it is moved on. A browser follows a finger only where it came down. */
  readonly lifted = new Ref<PendingStickerPlacement | null>(null);
  readonly chargedMode = new Ref(false);
  readonly isPlacing = new Ref(false);

  private readonly service = StickerService.instance;
  hasPlaced = false;
  private isOver = false;
  /** Sent, but nobody knows yet whether it arrived. */
  private unsettled: SentSticker | null = null;
  private readonly stopFollowing: () => void;

  constructor(
    readonly scope: StickerPlacementScope,
    private readonly close: () => void,
  ) {
    this.stopFollowing = scope.dropZones.addListener(() => this.onZonesChanged());
  }

  async start(): Promise<void> {
    // Read again, since one that seemed lost the last time may lie there.
    this.scope.rootTarget.showLayer({ show: true, reset: true });
    const { typeName, id } = this.scope.rootTarget.model.peek();
    void this.measure();
    try {
      await this.service.fetchPlaceable(typeName, id);
      this.placeableLoading.set(false);
    } catch (error) {
      if (this.isOver) return;
      showErrorGrowl(error);
      this.closePlacement();
    }
  }

  closePlacement(): void {
    if (this.isOver) return;
    this.leave();
    this.close();
  }

  /** The sheet has gone, for whatever reason. */
  leave(): void {
    this.isOver = true;
    this.stopFollowing();
  }

  /** Whether the sheet makes way for what lies above it; a tracked read. */
  get isStickerOut(): boolean {
    return this.dragged.value ? !this.isOverSheet.value : this.pendingPlacement.value !== null;
  }

  /** Whether charge has a use where the sticker lies, or on the page at all; a tracked read. */
  get chargedAllowedHere(): boolean {
    return (this.pendingPlacement.value?.target ?? this.scope.rootTarget).acceptsCharged;
  }

  /** Whether the user can charge it now; a tracked read. */
  get canPlaceChargedHere(): boolean {
    return this.service.canPlaceCharged && this.chargedAllowedHere;
  }

  /** Whether the sticker that lies there will be charged; a tracked read. */
  get isCharged(): boolean {
    return this.chargedMode.value && this.canPlaceChargedHere;
  }

  /** Finds out where the zones are; the page below keeps still meanwhile. */
  async measure(): Promise<void> {
    const found = await Promise.all(
      this.scope.dropZones.peek().map(async (zone) => {
        const rect = await screenRectOf(zone.view.current);
        return rect && { zone, rect };
      }),
    );
    this.zones.set(found.filter((zone) => zone !== null).filter(isInView));
  }

  /** Takes a sticker to place it. One that was taken before and isn't placed yet goes back. */
  take(sticker: Ref<StickerModel>, from: 'sheet' | 'page'): void {
    if (this.isPlacing.peek()) return;
    const held = from === 'page' ? this.pendingPlacement.peek() : null;
    const rotation = held?.rotation ?? Math.random();
    this.lifted.set(held);
    this.pendingPlacement.set(null);
    this.isOverSheet.set(held === null);
    this.dragged.set({ sticker, rotation });
  }

  hover(index: number, isOverSheet: boolean): void {
    this.isOverSheet.set(isOverSheet);
    this.hoveredDropZone.set((!isOverSheet && this.zones.peek()[index]) || null);
  }

  drop(point: Point): void {
    const dragged = this.dragged.peek();
    const zone = this.hoveredDropZone.peek();
    this.dragged.set(null);
    this.lifted.set(null);
    this.hoveredDropZone.set(null);
    if (!dragged) return;
    if (zone) this.stagePlacement(dragged, zone, point);
    else this.chargedMode.set(false);
  }

  /** For those who don't drag: into the middle of the first zone. */
  putDown(sticker: Ref<StickerModel>): void {
    const [first] = this.zones.peek();
    if (!first || this.isPlacing.peek()) return;
    const { left, right, top, bottom } = first.rect;
    const middle = { x: (left + right) / 2, y: (top + bottom) / 2 };
    this.stagePlacement({ sticker, rotation: Math.random() }, first, middle);
  }

  async place(): Promise<void> {
    const pending = this.pendingPlacement.peek();
    if (!pending || this.isPlacing.peek()) return;
    this.isPlacing.set(true);
    try {
      const isThisOne = await this.settle(pending);
      this.hasPlaced = true;
      // Shown although the sheet may be closed by now: its user looks for it on the post.
      this.scope.rootTarget.showLayer({ show: true });
      if (isThisOne) this.closePlacement();
      else if (!this.isOver) showErrorGrowl(null, { message: AFTER_ALL });
    } catch (error) {
      // Whoever has left meanwhile takes it for placed.
      showErrorGrowl(error);
      // One that the site refused goes; what got no answer can be sent again.
      if (!mayHaveWorked(error)) {
        this.pendingPlacement.set(null);
        this.chargedMode.set(false);
      }
    }
    this.isPlacing.set(false);
  }

  private stagePlacement(dragged: DraggedSticker, { zone, rect }: ShownZone, point: Point): void {
    this.pendingPlacement.set({
      ...dragged,
      target: zone.target,
      dropPosition: point,
      positionX: (point.x - rect.left) / (rect.right - rect.left),
      positionY: (point.y - rect.top) / (rect.bottom - rect.top),
    });
  }

  /**
   * Ends when a sticker is known to lie there, and fails when it is known not to, or unknown. False:
   * it is an earlier one, and this one wasn't sent.
   */
  private async settle(pending: PendingStickerPlacement): Promise<boolean> {
    const { unsettled, isCharged } = this;
    const inChargedMode = this.chargedMode.peek();
    if (unsettled && (await this.hasArrived(unsettled))) {
      return unsettled.pending === pending && unsettled.inChargedMode === inChargedMode;
    }
    const { target, sticker, rotation, positionX, positionY } = pending;
    const placement = StickerPlacementModel.fromJson({
      id: 0,
      sticker: { id: sticker.peek().id },
      position_x: positionX,
      position_y: positionY,
      rotation,
      is_charged: isCharged,
    });
    const sent = { pending, inChargedMode, placement: new Ref(placement) };
    try {
      await placeSticker(target, sent.placement);
    } catch (error) {
      if (error instanceof HttpError && !mayHaveWorked(error)) throw error;
      this.unsettled = sent;
      const look = () => this.hasArrived(sent);
      // A refusal may be the second answer, to a browser that asked twice.
      if (!(await (error instanceof HttpError ? lookForLate(look) : look()))) throw error;
    }
    return true;
  }

  private async hasArrived(sent: SentSticker): Promise<boolean> {
    const isThere = await wasStickerPlaced(sent.pending.target, sent.placement);
    if (isThere) this.unsettled = null;
    return isThere;
  }

  private onZonesChanged(): void {
    const { pendingPlacement, scope } = this;
    const zones = scope.dropZones.peek();
    const target = pendingPlacement.peek()?.target;
    const isGone = target && !zones.some((zone) => zone.target === target);
    if (zones.length === 0 || isGone) this.closePlacement();
    else void this.measure();
  }
}
