/*
 * Makes trophies from JSON and checks which picture and which frame each of them gets.
 */
import { GameTrophy, SiteTrophy } from '@/models';
import { trophyImages } from '@/ui/assets/badges';
import { trophyLook, trophyPicture } from './trophyLook';

/**
 * Added to the secrets as well, so that those cases prove that an existing picture is held back.
 */
const own = { has_thumbnail: true, img_thumbnail: 'https://site.example/own.png' };
const url = own.img_thumbnail;
const site = (fields: object) => SiteTrophy.fromJson({ id: 1, ...fields });
const ofGame = (fields: object) => GameTrophy.fromJson({ id: 1, ...fields });

// Being achieved or having permissions lifts the secret, while `is_owner` doesn't. Difficulty 9
// has no entry in the table, hence no metal to fall back on.
test.each([
  ['its own picture', { difficulty: 1, ...own }, { url }],
  ['the one of its metal', { difficulty: 1 }, { asset: trophyImages.bronze }],
  [
    'nothing of a secret',
    { difficulty: 3, secret: true, is_owner: true, ...own },
    { asset: trophyImages['gold-secret'] },
  ],
  ['a secret that was earned', { difficulty: 3, secret: true, is_achieved: true, ...own }, { url }],
  ['a secret to its makers', { difficulty: 3, secret: true, has_perms: true, ...own }, { url }],
  ['an empty frame', { difficulty: 9 }, null],
  ['an empty frame for a secret', { difficulty: 9, secret: true, ...own }, null],
])('a trophy shows %s', (_, fields, picture) => {
  expect(trophyPicture(site(fields))).toEqual(picture);
});

// Both trophies have difficulty 4: the site's gets the platinum frame, the game's keeps the label
// "Platinum" on black.
test('a frame tells the difficulty of the trophies of the site only', () => {
  expect(trophyLook(site({ difficulty: 4 }))).toMatchObject({ frame: '#cdd0d2', text: '#000000' });
  const look = { label: 'Platinum', frame: '#000000', text: '#ffffff' };
  expect(trophyLook(ofGame({ difficulty: 4 }))).toEqual(look);
  expect(trophyLook(null).label).toBe('Unknown');
});
