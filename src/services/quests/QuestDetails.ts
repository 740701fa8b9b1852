import { apiPath, apiRequest } from '@/core/api';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import { checkPayloadSuccess, getIfType, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { findRef, QuestModel, User } from '@/models';
import { holdUser } from '@/models/currentUser';
import { QuestService } from './QuestService';

interface WantedQuest {
  id?: number;
  quest?: Ref<QuestModel>;
}

/** One quest, and which friends take part in it. */
export class QuestDetails {
  /** Null while only its id is known. */
  readonly quest: Ref<Ref<QuestModel> | null>;
  readonly hasLoaded = new Ref(false);
  readonly participatingFriends = new Ref<readonly Ref<User>[]>([]);
  readonly participatingFriendCount = new Ref(0);
  readonly errors = new ErrorController(() => this.load());
  private readonly id: number;
  private isLoading = false;

  constructor({ id, quest }: WantedQuest) {
    this.id = id ?? quest?.peek().id ?? 0;
    this.quest = new Ref(quest ?? findRef(QuestModel, this.id));
  }

  async load(): Promise<void> {
    if (this.isLoading) return;
    this.isLoading = true;
    try {
      await this.read();
      this.hasLoaded.set(true);
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.hasLoaded.peek());
    } finally {
      this.isLoading = false;
    }
  }

  private async read(): Promise<void> {
    const service = QuestService.instance;
    const isSameUser = holdUser();
    const _fields = { quest: true, participatingFriends: true, participatingFriendCount: true };
    const payload = await service.read(() =>
      apiRequest(apiPath`/mobile/quest/${this.id}`, { data: { _fields } }),
    );
    if (!isSameUser()) return;
    checkPayloadSuccess(payload);
    const quest = service.markQuestSeen(payload.quest);
    if (!quest) throw ErrorControllerIssue.notFound;
    this.quest.set(quest);
    this.participatingFriends.set(User.registerList(payload.participatingFriends).peek());
    this.participatingFriendCount.set(
      getIfType(payload.participatingFriendCount, payloadTypes.int) ?? 0,
    );
  }
}
