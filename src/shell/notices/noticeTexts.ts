import { CreatorExperienceNotice, type StickerMasteryNotice } from '@/services/actions/notices';

export interface NoticeTexts {
  title: string;
  lines: string[];
}

export function noticeTexts(notice: CreatorExperienceNotice | StickerMasteryNotice): NoticeTexts {
  return notice instanceof CreatorExperienceNotice ? experienceTexts(notice) : masteryTexts(notice);
}

function experienceTexts({ experience, leveledUp, gained }: CreatorExperienceNotice): NoticeTexts {
  const { currentLevel, isMaxLevel, abilityOnLevelUpDisplay } = experience.value;
  const title = leveledUp
    ? `Level up! You are now level ${currentLevel}.`
    : `You gained ${gained} experience.`;
  if (isMaxLevel) {
    const lines = [
      "You've reached the max level... for now.",
      'Check your dashboard later for more rewards!',
    ];
    return { title, lines };
  }
  return {
    title,
    lines: abilityOnLevelUpDisplay ? [`Next reward: ${abilityOnLevelUpDisplay}`] : [],
  };
}

function masteryTexts(notice: StickerMasteryNotice): NoticeTexts {
  const { placed, goal, mastered } = masteryProgress(notice);
  return mastered
    ? { title: 'You mastered this sticker!', lines: ['It can be used as a reaction now.'] }
    : {
        title: 'You gained some progress towards mastering this sticker.',
        lines: [`Place ${Math.max(goal - placed, 1)} more to master it.`],
      };
}

const fraction = (part: number, whole: number) =>
  whole > 0 ? Math.min(1, Math.max(0, part / whole)) : 0;

export function masteryProgress({ progress, max }: { progress: number; max: number }) {
  const goal = Math.max(max, 1);
  const placed = Math.min(Math.max(progress, 0), goal);
  const after = fraction(placed, goal);
  return { goal, placed, mastered: placed >= goal, before: fraction(placed - 1, goal), after };
}

export function experienceProgress({ experience, leveledUp, gained }: CreatorExperienceNotice) {
  const { currentLevel, currentLevelXp, currentLevelXpRequired, isMaxLevel } = experience.value;
  return {
    levelBefore: leveledUp ? currentLevel - 1 : currentLevel,
    level: currentLevel,
    before: leveledUp ? 0 : fraction(currentLevelXp - gained, currentLevelXpRequired),
    after: isMaxLevel ? 1 : fraction(currentLevelXp, currentLevelXpRequired),
  };
}
