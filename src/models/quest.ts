import { serverNow } from '@/core/serverTime';
import { StickerRewardModel } from './sticker';
import {
  alsoCalled,
  type Field,
  flag,
  int,
  many,
  one,
  oneOrNull,
  text,
  time,
  timeOrNull,
} from './store/fields';
import { localList, localRecord, readUntilBad } from './store/localRecord';
import { memberOf } from './store/memberOf';
import { record } from './store/record';
import { dateTimeFromMillis } from './times';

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

/** The site also writes the zero time, or an earlier one, for a quest without an end. */
const endOrNull: Field<Date | null> = {
  ...timeOrNull,
  read: (value) => ((value as number) > 0 ? dateTimeFromMillis(value as number) : null),
};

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
    endsOn: endOrNull,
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
    return this.repeatType === 'daily' || this.series === 'daily';
  }

  get isExpired(): boolean {
    return this.status === QuestStatus.over || (this.endsOn !== null && this.endsOn < serverNow());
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

/** A reward that a quest promises. */
export class QuestRewardModel extends record(
  { kind: 'QuestRewardModel', typeName: 'Quest_Reward' },
  {
    objectiveId: int,
    type: rewardType,
    /** Told in one line together with others. */
    isCondensed: flag,
    isSecret: flag,
    name: alsoCalled(text, 'fallback_name'),
    amount: alsoCalled(int, 'fallback_amount'),
    media: alsoCalled(oneOrNull('MediaItem'), 'fallback_media'),
  },
) {}

/** A reward that was given for an objective. */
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
    fallbackName: alsoCalled(text, 'name'),
    fallbackAmount: alsoCalled(int, 'amount'),
    fallbackMedia: alsoCalled(oneOrNull('MediaItem'), 'media'),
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
