import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { Game, ModelService } from '@/models';
import { contentDescriptors } from './ageRating';
import { gameInfo } from './gameInfo';

beforeEach(() => {
  registerService(new ModelService());
});

const game = (fields: JsonMap) => Game.fromJson({ id: 7, developer: { id: 2 }, ...fields });

test.each<[grades: JsonMap, texts: string[]]>([
  [{}, []],
  [{ velna_nudity: 3, velna_alcohol: 3, velna_bloodshed: 4, velna_sexual_violence: 2 }, []],
  [{ velna_cartoon_violence: 2, velna_language: 9 }, ['Cartoon Violence', 'Language']],
  [
    { velna_gambling: 3, velna_humor: 3, velna_realistic_violence: 3 },
    ['Intense Realistic Violence', 'Mature Humor', 'Real Gambling'],
  ],
])('a game answered with %j is said to have %j', (grades, texts) => {
  expect(contentDescriptors(game(grades))).toEqual(texts);
});

const stageOf = (fields: JsonMap) =>
  gameInfo(game(fields)).find(([label]) => label === 'Development Stage')?.[1];

test.each([
  [{ development_status: 2, canceled: true }, 'Early Access'],
  [{ development_status: 4 }, 'Devlog'],
  [{ development_status: 3, canceled: true }, 'Canceled'],
  [{ development_status: 3 }, undefined],
])('the stage of %j is %s', (fields, stage) => {
  expect(stageOf(fields)).toBe(stage);
});

test('a game always names its tools, and its birthday when it has one', () => {
  const labelsOf = (fields: JsonMap) => gameInfo(game(fields)).map(([label]) => label);
  expect(labelsOf({})).toEqual(['Engine/Language']);
  expect(labelsOf({ published_on: 1 })).toEqual(['Engine/Language', 'Published On']);
});
