import { answerSteps } from '@/core/api';
import { sleep } from '@/core/async';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getIfType, getPayloadList, getPayloadMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { getService } from '@/core/services';
import { CreatorExperienceModel, StickerModel, UserStickerPack } from '@/models';
import { holdUser, isCurrentUser } from '@/models/currentUser';
import { AccountService } from '@/services/account/AccountService';
import { SessionBoundService } from '@/services/account/SessionBoundService';
import { openStickerPack } from '../stickers/packHooks';
import { celebrateNext } from './celebrations';
import { type AppNotice, CreatorExperienceNotice, StickerMasteryNotice } from './notices';

const apiHelpersLogger = new AppLogger('ApiHelpers');

/** Celebrates what the site attaches to its answers. */
export class PayloadActionService extends SessionBoundService {
  static override readonly serviceName = 'PayloadActionService';

  static get instance(): PayloadActionService {
    return getService(PayloadActionService);
  }

  /** Those on screen, the oldest first. */
  readonly notices = new Ref<readonly AppNotice[]>([]);

  override init(): void {
    super.init();
    answerSteps.actions = (body) => this.handlePayloadActions(body);
  }

  /** A card that was pulled in would stay there for whoever signs in next. */
  override onSignedOut(): void {
    this.notices.set([]);
  }

  /** One bad action is logged by itself: the request that carried it has succeeded all the same. */
  handlePayloadActions(body: JsonMap): void {
    // Skips a late answer, for a user who isn't signed in any more.
    if (isMap(body.user) && !isCurrentUser({ id: Number(body.user.id) })) return;
    for (const action of getPayloadList(body.actions, payloadTypes.map)) {
      try {
        this.handle(action);
      } catch (error) {
        apiHelpersLogger.severe('Failed to follow a payload action.', error, {
          rawType: action.type,
        });
      }
    }
  }

  async removeNotice(id: number, delayMs = 0): Promise<void> {
    const leaving = this.notices.peek().filter((notice) => notice.id === id);
    await Promise.all(
      leaving.map((notice) => (notice.leave ? notice.leave(delayMs) : sleep(delayMs))),
    );
    this.notices.update((notices) => notices.filter((notice) => notice.id !== id));
  }

  /** Removes the notices one after the other, and the last ones together. */
  removeAllNotices(): void {
    this.notices.peek().forEach(({ id }, i) => {
      void this.removeNotice(id, Math.min((i + 1) * 50, 500));
    });
  }

  private handle({ type, data }: JsonMap): void {
    const follow = this.actions[String(type)];
    if (follow) follow(getPayloadMap(data));
    else {
      apiHelpersLogger.warning('Encountered an unknown payload action type.', {
        rawType: type,
        rawData: data,
      });
    }
  }

  private readonly actions: Partial<Record<string, (data: JsonMap) => void>> = {
    'sticker-mastery-progress': (data) => this.celebrateMastery(data),
    'gain-creator-experience': (data) => this.celebrateExperience(data),
    'unlock-sticker-pack': (data) => this.unlockPack(data),
  };

  private celebrateMastery(data: JsonMap): void {
    const sticker = getPayloadMap(data.sticker);
    const progress = getIfType(data.progress, payloadTypes.int);
    const max = getIfType(data.max, payloadTypes.int);
    if (!Number.isInteger(sticker.id)) return;
    if (progress === null || progress < 0 || max === null || max < 1) return;
    const mastery = sticker.mastery ?? Math.min(100, Math.round((progress / max) * 100));
    this.show(
      new StickerMasteryNotice(StickerModel.register({ ...sticker, mastery }), progress, max),
    );
  }

  private celebrateExperience(data: JsonMap): void {
    if (!AccountService.instance.isLoggedIn) return;
    const experience = CreatorExperienceModel.registerNullable(getPayloadMap(data.experience));
    if (!experience) return;
    const gained = getIfType(data.xp_gained, payloadTypes.int) ?? 0;
    this.show(new CreatorExperienceNotice(experience, data.leveled_up === true, gained));
  }

  private unlockPack(data: JsonMap): void {
    const pack = UserStickerPack.registerNullable(data.user_sticker_pack);
    if (!pack) return;
    const isSameUser = holdUser();
    celebrateNext(async () => {
      // What it waited for may have ended because its user signed out.
      if (isSameUser()) await openStickerPack(pack);
    });
  }

  private show(notice: AppNotice): void {
    this.notices.update((notices) => [...notices, notice]);
  }
}
