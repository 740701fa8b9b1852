import { sleep } from '@/core/async';
import type { Ref } from '@/core/ref';
import { CreatorExperienceNotice, type StickerMasteryNotice } from '@/services/actions/notices';
import { experienceProgress, masteryProgress } from './noticeTexts';

/** The label over the progress bar: a text, the notice's own picture, or a tick. */
export type BarLabel = { text: string } | 'picture' | 'done';

export interface BarContent {
  label: BarLabel;
  fraction: number;
  /** How long the bar takes to get there. */
  durationMs: number;
}

const MOVE_MS = 500;
const READING_MS = 1000;
const PICTURE_AGAIN_MS = 1500;

export function firstBar(notice: CreatorExperienceNotice | StickerMasteryNotice): BarContent {
  if (notice instanceof CreatorExperienceNotice) {
    const { levelBefore, before } = experienceProgress(notice);
    return { label: { text: String(levelBefore) }, fraction: before, durationMs: 0 };
  }
  return { label: 'picture', fraction: masteryProgress(notice).before, durationMs: 0 };
}

/** Moves the bar from what was to what is, and tells by how much. */
export async function playBar(
  notice: CreatorExperienceNotice | StickerMasteryNotice,
  bar: Ref<BarContent>,
): Promise<void> {
  if (notice instanceof CreatorExperienceNotice) await playExperience(notice, bar);
  else await playMastery(notice, bar);
}

async function playExperience(notice: CreatorExperienceNotice, bar: Ref<BarContent>) {
  const { level, after } = experienceProgress(notice);
  const show = (label: BarLabel, fraction: number, durationMs = MOVE_MS) =>
    bar.set({ label, fraction, durationMs });

  if (notice.leveledUp) show(bar.peek().label, 1);
  else show({ text: `+${notice.gained}xp` }, after);
  await sleep(MOVE_MS + READING_MS);
  const newLevel = { text: String(level) };
  show(newLevel, bar.peek().fraction);
  if (notice.leveledUp && !notice.experience.peek().isMaxLevel) {
    show(newLevel, 0, 0);
    await sleep(50);
    show(newLevel, after);
  }
}

async function playMastery(notice: StickerMasteryNotice, bar: Ref<BarContent>) {
  const { mastered, before, after } = masteryProgress(notice);
  const percent = Math.min(200, Math.max(0, Math.round((after - before) * 100)));
  const label: BarLabel = mastered ? 'done' : { text: `+${percent}%` };
  bar.set({ label, fraction: after, durationMs: MOVE_MS });
  await sleep(PICTURE_AGAIN_MS);
  bar.set({ label: 'picture', fraction: after, durationMs: MOVE_MS });
}
