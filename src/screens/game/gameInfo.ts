import type { Game } from '@/models';
import { formatDateWithStyle } from '@/ui/format/dates';

const stages: Record<number, string> = { 4: 'Devlog', 2: 'Early Access', 1: 'Complete' };

/** How far a game has come; a stage that it reached counts for more than that it was given up. */
const developmentStageLabel = ({ developmentStatus, canceled }: Game): string | null =>
  stages[developmentStatus] ?? (canceled ? 'Canceled' : null);

/** The facts about a game that there are. */
export function gameInfo(game: Game): [label: string, value: string][] {
  const stage = developmentStageLabel(game);
  const { publishedOn, creationToolHuman } = game;
  return [
    ...(stage ? [['Development Stage', stage] as [string, string]] : []),
    ['Engine/Language', creationToolHuman],
    ...(publishedOn
      ? [['Published On', formatDateWithStyle(publishedOn, 'longDate')] as [string, string]]
      : []),
  ];
}
