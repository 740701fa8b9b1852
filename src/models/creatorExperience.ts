import { flag, int, textOrNull, time } from './store/fields';
import { record } from './store/record';

/** Where the signed-in creator stands. */
export class CreatorExperienceModel extends record(
  { kind: 'CreatorExperienceModel', typeName: 'Creator_Experience' },
  {
    currentLevel: int,
    /** Points gathered inside the current level, and those that the level asks for. */
    currentLevelXp: int,
    currentLevelXpRequired: int,
    totalXpEarned: int,
    /** The ability that the next level unlocks. */
    abilityOnLevelUp: textOrNull,
    abilityOnLevelUpDisplay: textOrNull,
    isMaxLevel: flag,
  },
) {
  /** How far the current level is done, from 0 to 1. */
  get levelProgress(): number {
    if (this.isMaxLevel) return 1;
    if (this.currentLevelXpRequired <= 0) return 0;
    return Math.min(1, Math.max(0, this.currentLevelXp / this.currentLevelXpRequired));
  }
}

/** A level that was reached. */
export class CreatorExperienceLevelModel extends record(
  { kind: 'CreatorExperienceLevelModel', typeName: 'Creator_ExperienceLevel' },
  { level: int, ability: textOrNull, abilityDisplay: textOrNull, addedOn: time },
) {}
