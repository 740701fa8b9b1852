import type { Game } from '@/models';

type AgeLevel = 'all-ages' | 'teen' | 'mature';

const levels: Record<number, AgeLevel> = { 1: 'all-ages', 2: 'teen', 3: 'mature' };

/** For whom a game is, or null while its makers haven't said. */
export const ageLevelOf = ({ velnaAge }: Game): AgeLevel | null => levels[velnaAge] ?? null;

/** A word for each of the three grades, and for any other one. */
const graded = (mild: string, noun: string, strong: string) => [
  noun,
  `${mild} ${noun}`,
  noun,
  `${strong} ${noun}`,
];
const violence = (kind: string) => graded('Mild', `${kind} Violence`, 'Intense');

type DescriptorField = Extract<keyof Game, `velna${string}`>;

/** The text for each answer of the developers, by its grade. The text at 0 is for unknown grades. */
const descriptors: [field: DescriptorField, texts: readonly string[]][] = [
  ['velnaCartoonViolence', violence('Cartoon')],
  ['velnaFantasyViolence', violence('Fantasy')],
  ['velnaRealisticViolence', violence('Realistic')],
  ['velnaBloodshed', ['', 'Animated Bloodshed', 'Realistic Bloodshed', 'Blood and Gore']],
  ['velnaSexualViolence', ['', 'Sexual Violence']],
  ['velnaAlcohol', ['', 'Alcohol Reference', 'Alcohol Use']],
  ['velnaDrugs', ['', 'Drug Reference', 'Drug Use']],
  ['velnaTobacco', ['', 'Tobacco Reference', 'Tobacco Use']],
  ['velnaNudity', ['', 'Brief Nudity', 'Nudity']],
  ['velnaSexualThemes', ['', 'Suggestive Themes', 'Sexual Themes', 'Graphic Sexual Themes']],
  ['velnaLanguage', graded('Mild', 'Language', 'Strong')],
  ['velnaHumor', ['', 'Comical Shenanigans', 'Crass Humor', 'Mature Humor']],
  ['velnaGambling', graded('Simulated', 'Gambling', 'Real')],
];

/** The warnings about a game's content, to be read before playing. */
export const contentDescriptors = (game: Game): string[] =>
  descriptors.flatMap(([field, texts]) => {
    const grade = game[field];
    return (grade !== 0 && (texts[grade] ?? texts[0])) || [];
  });
