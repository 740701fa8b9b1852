/*
 * Send every change of a quest through `change`. A request without an answer is looked up before
 * anybody may press again (`actOnQuest`). Celebrations that take the whole screen follow each
 * other (`services/actions/celebrations`).
 */

import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { checkPayloadSuccess, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { getService } from '@/core/services';
import { SteadyReads } from '@/core/steadyReads';
import { type EventItemModel, QuestModel, QuestNotificationModel } from '@/models';
import { holdUser } from '@/models/currentUser';
import { asRefOf } from '@/models/store/asRefOf';
import { GridService } from '@/realtime/grid/service';
import { SessionBoundService } from '../account/SessionBoundService';
import {
  clearUnreadCount,
  type QuestSeen,
  questsSeenElsewhere,
  UnreadCountKind,
} from '../account/unreadCounts';
import { newEventItems } from '../notifications/newEventItems';

const logger = new AppLogger('QuestService');

type Ids = ReadonlySet<number>;
const none: Ids = new Set();

/** The signed-in user's quests, and which of them have something new to tell. */
export class QuestService extends SessionBoundService {
  static override readonly serviceName = 'QuestService';

  static get instance(): QuestService {
    return getService(QuestService);
  }

  /** The daily ones first. */
  readonly quests = new Ref<readonly Ref<QuestModel>[]>([]);
  /** Those that were new when the list was read: they keep their place when they are looked at. */
  readonly newAvailableQuestIds = new Ref(none);
  readonly newQuestIds = new Ref(none);
  readonly questActivityIds = new Ref(none);
  readonly isLoaded = new Ref(false);
  readonly isLoading = new Ref(false);
  /** The daily quests are over, and the next ones are on their way. */
  readonly isDailyBusy = new Ref(false);

  private readonly reads = new SteadyReads();
  private reading: Promise<void> | null = null;

  override init(): void {
    super.init();
    getService(GridService).onBootstrap(({ newQuestIds, questActivityIds }) => {
      this.newQuestIds.set(new Set(newQuestIds));
      this.questActivityIds.set(new Set(questActivityIds));
    });
    questsSeenElsewhere.subscribe((seen) => this.forget(seen));
    newEventItems.subscribe((item) => this.hear(item.peek()));
  }

  override onSignedOut(): void {
    this.quests.set([]);
    for (const ids of [this.newAvailableQuestIds, this.newQuestIds, this.questActivityIds]) {
      ids.set(none);
    }
    for (const flag of [this.isLoaded, this.isLoading, this.isDailyBusy]) flag.set(false);
    this.reading = null;
  }

  get dailyQuests(): Ref<QuestModel>[] {
    return this.quests.value.filter((quest) => quest.value.isDaily);
  }

  get hasNews(): boolean {
    return this.newQuestIds.value.size > 0 || this.questActivityIds.value.size > 0;
  }

  /** Reads the list. Whoever asks while that is happening gets what comes of it. */
  fetchQuests(): Promise<void> {
    this.reading ??= this.readQuests();
    return this.reading;
  }

  private async readQuests(): Promise<void> {
    const isSameUser = holdUser();
    this.isLoading.set(true);
    try {
      const payload = await this.read(() =>
        apiRequest('/mobile/quest', { data: { _fields: { dailyQuests: true, quests: true } } }),
      );
      if (isSameUser()) this.takeIn(payload);
    } catch (error) {
      logger.severe('Error while fetching [quests]', error);
      throw error;
    } finally {
      if (isSameUser()) {
        this.reading = null;
        this.isLoading.set(false);
        this.isDailyBusy.set(false);
      }
    }
  }

  /** Reads something about quests; never how it was before a `change`. */
  read(ask: () => Promise<JsonMap>): Promise<JsonMap> {
    return this.reads.read(ask);
  }

  /** Sends what changes a quest. Reads wait for its answer. */
  change<Result>(send: () => Promise<Result>): Promise<Result> {
    return this.reads.change(send);
  }

  /** Takes in a quest that the user has in front of them. */
  markQuestSeen(map: unknown): Ref<QuestModel> | null {
    const quest = QuestModel.registerNullable(map);
    if (!quest) return null;
    const { id: questId, isNew, hasActivity } = quest.peek();
    if (!isNew) this.clear({ kind: UnreadCountKind.newQuest, questId });
    if (!hasActivity) this.clear({ kind: UnreadCountKind.questActivity, questId });
    return quest;
  }

  private clear(seen: QuestSeen): void {
    clearUnreadCount(seen.kind, { data: { questId: seen.questId } });
    this.forget(seen);
    // The site is told over the live connection, whose first message still has it as news.
    getService(GridService)
      .whenBootstrapped(() => this.forget(seen))
      .catch(() => {});
  }

  private forget({ kind, questId }: QuestSeen): void {
    const ids = kind === UnreadCountKind.newQuest ? this.newQuestIds : this.questActivityIds;
    if (ids.peek().has(questId)) ids.set(new Set([...ids.peek()].filter((id) => id !== questId)));
  }

  private hear({ actionModel }: EventItemModel): void {
    const news = actionModel && asRefOf(QuestNotificationModel, actionModel)?.peek();
    if (!news) return;
    const { questId, isNew, hasActivity } = news;
    // A list that is on its way may not know of it yet.
    this.reads.askAgain();
    if (isNew) this.newQuestIds.set(new Set([...this.newQuestIds.peek(), questId]));
    if (hasActivity) this.questActivityIds.set(new Set([...this.questActivityIds.peek(), questId]));
    this.quests
      .peek()
      .find((quest) => quest.peek().id === questId)
      ?.update((quest) => {
        quest.isNew ||= isNew;
        quest.hasActivity ||= hasActivity;
        return quest;
      });
  }

  private takeIn(payload: JsonMap): void {
    checkPayloadSuccess(payload);
    const others = registerQuests(payload.quests).filter((quest) => !quest.peek().isDaily);
    const quests = [...registerQuests(payload.dailyQuests), ...others];
    const idsOf = (test: (quest: QuestModel) => boolean) =>
      new Set(
        quests
          .map((quest) => quest.peek())
          .filter(test)
          .map(({ id }) => id),
      );
    const keep = (ids: Ref<Ids>, listed: Ids) =>
      ids.set(new Set([...ids.peek()].filter((id) => listed.has(id))));

    this.newAvailableQuestIds.set(idsOf(({ isOffered, isNew }) => isOffered && isNew));
    this.quests.set(quests);
    keep(
      this.newQuestIds,
      idsOf(({ isNew }) => isNew),
    );
    keep(
      this.questActivityIds,
      idsOf(({ hasActivity }) => hasActivity),
    );
    this.isLoaded.set(true);
  }
}

/** Without a list there is nothing to show, which is not the same as no quests. */
function registerQuests(list: unknown): readonly Ref<QuestModel>[] {
  if (list != null && !payloadTypes.list.is(list)) throw new TypeError('Quests are no list.');
  return QuestModel.registerList(list).peek();
}
