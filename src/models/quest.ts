import { serverNow } from '@/core/serverTime';
import { StickerRewardModel } from './sticker';
import { flag, int, many, one, oneOrNull, text, time, timeOrNull } from './store/fields';
import { localList, localRecord, readUntilBad } from './store/localRecord';
import { memberOf } from './store/memberOf';
import { record } from './store/record';

/** How far a quest is, or one of its objectives. */
export enum QuestStatus {
  over = 0,
  /** Offered, but not taken on yet. */
  offered = 2,
}
export const OBJECTIVE_DONE = 2;

export enum QuestCompletion {
  begun = 1,
  complete = 2,
}

/** One thing to do in a quest. */
export class QuestObjective extends localRecord('QuestObjective', {
  status: int,
  currentProgressTicks: int,
  hasUnclaimedRewards: flag,
  stickersToPlace: many('StickerModel'),
  title: text,
  isOptional: flag,
  type: text,
  maxProgressTicks: int,
  progressVisualizationType: text,
  /** Its place in the quest. */
  sort: int,
}) {}

export class QuestModel extends record(
  { kind: 'QuestModel', typeName: 'Quest' },
  {
    status: int,
    startedOn: time,
    avatar: one('MediaItem'),
    header: one('MediaItem'),
    description: text,
    descriptionContent: text,
    title: text,
    series: text,
    seriesDisplayName: text,
    repeatType: text,
    endsOn: timeOrNull,
    completionState: int,
    progressPercent: int,
    isNew: flag,
    hasActivity: flag,
    objectives: localList((entries) =>
      readUntilBad(entries, (map) => QuestObjective.fromJson(map)),
    ),
    currentStage: int,
    totalStages: int,
    rewards: many('QuestRewardModel'),
  },
) {
  get isOffered(): boolean {
    return this.status === QuestStatus.offered;
  }

  get isComplete(): boolean {
    return !this.isOffered && this.completionState === QuestCompletion.complete;
  }

  get isDaily(): boolean {
    return this.repeatType === 'daily';
  }

  get isExpired(): boolean {
    const ends = this.endsOn?.getTime() ?? 0;
    return this.status === QuestStatus.over || (ends > 0 && ends < serverNow().getTime());
  }

  get canAccept(): boolean {
    return this.isOffered && !this.isExpired;
  }

  /** Something was earned that the user hasn't collected. */
  get hasUnclaimedRewards(): boolean {
    return this.objectives.value.some(({ value }) => value.hasUnclaimedRewards);
  }
}

export enum QuestRewardType {
  sticker = 1,
  siteTrophy = 2,
  randomSticker = 3,
  custom = 4,
  background = 5,
  userCharge = 6,
  coin = 7,
  stickerPack = 8,
  avatarFrame = 9,
}

const rewardType = memberOf(QuestRewardType, QuestRewardType.custom);

/** What a quest promises. */
export class QuestRewardModel extends record(
  { kind: 'QuestRewardModel', typeName: 'Quest_Reward' },
  {
    objectiveId: int,
    type: rewardType,
    /** Told in one line together with others. */
    isCondensed: flag,
    isSecret: flag,
    name: text,
    amount: int,
    media: oneOrNull('MediaItem'),
  },
) {}

/** What was awarded for an objective. */
export class QuestObjectiveRewardModel extends record(
  { kind: 'QuestObjectiveRewardModel', typeName: 'QuestObjectiveReward' },
  {
    objectiveId: int,
    awardedOn: time,
    /** The epoch while it waits to be claimed. */
    claimedOn: time,
    type: rewardType,
    stickers: localList(StickerRewardModel.listFromJson),
    trophy: oneOrNull('SiteTrophy'),
    background: oneOrNull('BackgroundModel'),
    fallbackName: text,
    fallbackAmount: int,
    fallbackMedia: oneOrNull('MediaItem'),
    isCondensed: flag,
  },
) {}

export class QuestNotificationModel extends record(
  { kind: 'QuestNotificationModel', typeName: 'QuestNotification' },
  {
    action: text,
    title: text,
    subtitle: text,
    questId: int,
    isNew: flag,
    hasActivity: flag,
  },
) {}
