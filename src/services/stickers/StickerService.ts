/*
 * Send every change of the stickers through `change`, so that no earlier read brings anything back
 * (`core/steadyReads`). A view that stickers can be put on stands in a `StickerTargetArea`, inside
 * a `StickerPlacementScope`; `placeSticker` opens the sheet for a scope. One opened sheet is one
 * `PlacementRun`, and what belongs to a run ends with it. `npm run bench:stickers` measures how
 * smoothly a sticker follows the finger.
 */

import { apiPath, apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, getPayloadList, getPayloadMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { getService, registerService, serviceMap } from '@/core/services';
import { SteadyReads } from '@/core/steadyReads';
import { type StickerModel, UserStickerPack } from '@/models';
import { holdUser } from '@/models/currentUser';
import { GridService } from '@/realtime/grid/service';
import { SessionBoundService } from '../account/SessionBoundService';
import {
  addOpenedStickers,
  allStickers,
  buildPlaceableLists,
  noStickers,
  type PlaceableStickerLists,
  readStickers,
  type StickerSort,
  type StickerWithCount,
  withUsedUp,
} from './placeableStickers';

interface ChargeUpdate {
  current?: number | null;
  max?: number | null;
  cost?: number | null;
}

const int = (value: unknown) => getIfType(value, payloadTypes.int);

/** Everything the app knows about the signed-in user's stickers, unopened packs and charge. */
export class StickerService extends SessionBoundService {
  static override readonly serviceName = 'StickerService';

  /** Registered by whoever needs it first: most of the app does without stickers. */
  static get instance(): StickerService {
    if (!serviceMap.has(StickerService.serviceName)) registerService(new StickerService());
    return getService(StickerService);
  }

  readonly userPacks = new Ref<readonly Ref<UserStickerPack>[]>([]);
  readonly stickers = new Ref<PlaceableStickerLists>(noStickers);
  /** Whether all of the user's stickers are loaded, and not only those that fit some target. */
  readonly hasLoadedOwned = new Ref(false);
  readonly sort = new Ref<StickerSort>('rarity');

  readonly currentCharge = new Ref(0);
  readonly knowsCharge = new Ref(false);
  readonly maxCharge = new Ref(7);
  /** The charge that one charged sticker costs. */
  readonly chargeCost = new Ref(2);

  private readonly reads = new SteadyReads();

  override init(): void {
    super.init();
    const grid = getService(GridService);
    // Won elsewhere: whoever looks at their stickers finds the new ones among them.
    grid.onNotificationEvent('sticker-unlock', () => {
      if (this.hasLoadedOwned.peek()) void this.loadOwned().catch(() => {});
    });
    grid.onBootstrap(({ charge }) => {
      const { charge: current, max, costs } = getPayloadMap(charge);
      const cost = int(getPayloadMap(costs).sticker);
      this.updateCharge({ current: int(current), max: int(max), cost });
    });
  }

  override onSignedOut(): void {
    this.userPacks.set([]);
    this.stickers.set(noStickers);
    this.hasLoadedOwned.set(false);
    this.currentCharge.set(0);
    this.knowsCharge.set(false);
  }

  /** Only a full charge allows for charged stickers; what one costs is taken afterwards. */
  get canPlaceCharged(): boolean {
    return this.currentCharge.value >= this.maxCharge.value;
  }

  updateCharge({ current, max, cost }: ChargeUpdate): void {
    if (current != null) {
      this.currentCharge.set(current);
      this.knowsCharge.set(true);
    }
    if (max != null) this.maxCharge.set(max);
    if (cost != null) this.chargeCost.set(cost);
  }

  /** Reads the user's packs and stickers. */
  async loadOwned(): Promise<void> {
    await this.take(
      () =>
        apiRequest('/mobile/sticker', {
          data: {
            _fields: {
              ownedPacks: true,
              ownedStickers: true,
              unreadStickerIds: true,
              unownedStickerMasteries: true,
            },
          },
        }),
      (payload) => this.applyOwned(payload),
    );
  }

  /** Reads what the user can place on something, and their charge. */
  async fetchPlaceable(resource: string, id: number): Promise<void> {
    await this.take(
      () => apiRequest(apiPath`/web/stickers/placeable/${resource}/${id}`),
      ({ stickerCounts, stickers, currentCharge, maxCharge, chargeCost }) => {
        // Keeps used-up stickers for a backpack below; this answer leaves them out.
        const held = allStickers(this.stickers.peek());
        this.show(withUsedUp(readStickers(stickerCounts, stickers), held));
        this.updateCharge({
          current: int(currentCharge),
          max: int(maxCharge),
          cost: int(chargeCost),
        });
      },
    );
  }

  /** Sends what changes the user's packs or stickers. Reads wait for its answer. */
  change<Result>(send: () => Promise<Result>): Promise<Result> {
    return this.reads.change(send);
  }

  sortBy(sort: StickerSort): void {
    this.sort.set(sort);
    this.show(allStickers(this.stickers.peek()));
  }

  addOpenedStickers(won: readonly Ref<StickerModel>[]): void {
    this.show(addOpenedStickers(allStickers(this.stickers.peek()), won));
  }

  /** One of the user's stickers was placed. */
  takeSticker(id: number): void {
    this.show(
      allStickers(this.stickers.peek()).map((entry) =>
        entry.count && entry.sticker.peek().id === id
          ? { ...entry, count: entry.count - 1 }
          : entry,
      ),
    );
  }

  addPack(pack: Ref<UserStickerPack>): void {
    const { id } = pack.peek();
    const others = this.userPacks.peek().filter((held) => held.peek().id !== id);
    this.userPacks.set([...others, pack]);
  }

  removePack(id: number): void {
    this.userPacks.set(this.userPacks.peek().filter((held) => held.peek().id !== id));
  }

  private async take(
    ask: () => Promise<JsonMap>,
    apply: (payload: JsonMap) => void,
  ): Promise<void> {
    const isSameUser = holdUser();
    const payload = await this.reads.read(ask);
    if (isSameUser()) apply(payload);
  }

  private applyOwned({ ownedPacks, ownedStickers, unownedStickerMasteries }: JsonMap): void {
    const owned = getPayloadMap(ownedStickers);
    const used = getPayloadMap(unownedStickerMasteries);
    this.userPacks.set(
      UserStickerPack.registerList(getPayloadList(ownedPacks, payloadTypes.map)).peek(),
    );
    this.show(readStickers(owned.stickerCounts, owned.stickers, used.stickers));
    this.hasLoadedOwned.set(true);
  }

  private show(stickers: readonly StickerWithCount[]): void {
    this.stickers.set(buildPlaceableLists(stickers, this.sort.peek()));
  }
}
