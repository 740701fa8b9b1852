import { createContext, type RefObject } from 'react';
import { Ref } from '@/core/ref';
import type { Comment, EmberlitPost } from '@/models';
import {
  type Stickerable,
  StickerTargetController,
} from '@/services/stickers/StickerTargetController';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** A view that stickers can be dropped on. */
export interface StickerDropZone {
  readonly target: StickerTargetController;
  readonly view: RefObject<ViewElement | null>;
}

/** The parts of a page that take stickers. The first is offered first, and the last lies on top. */
export class StickerPlacementScope {
  readonly rootTarget: StickerTargetController;
  /** The sheet with the user's stickers is open for it. */
  readonly sheetShown = new Ref(false);
  readonly dropZones = new Ref<readonly StickerDropZone[]>([]);

  constructor(model: Ref<EmberlitPost> | Ref<Comment>) {
    this.rootTarget = new StickerTargetController(model as Ref<Stickerable>);
  }

  /** A zone belongs to the scope until the returned function is called. */
  register(zone: StickerDropZone): () => void {
    const zones = this.dropZones.peek();
    // The text lies over the pictures, but some register after it, once people swipe to them.
    this.dropZones.set(zone.target === this.rootTarget ? [...zones, zone] : [zone, ...zones]);
    return () => this.dropZones.set(this.dropZones.peek().filter((other) => other !== zone));
  }
}

export const StickerScopeContext = createContext<StickerPlacementScope | null>(null);
