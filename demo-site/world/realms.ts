import type { JsonMap } from '../site/requests.ts';
import { Dice } from './dice.ts';
import type { World } from './index.ts';
import type { User } from './people.ts';
import { drawnPicture, type Picture, pictureJson } from './pictures.ts';
import { DAY } from './times.ts';

export interface Realm {
  id: number;
  name: string;
  path: string;
  added_on: number;
  cover: Picture;
  follower_count: number;
  community_paths: string[];
}

const realms: [path: string, name: string, communities?: string[]][] = [
  ['pixel-art', 'Pixel Art', ['pixel-art', 'monsters', 'retro-shelf']],
  ['cozy-games', 'Cozy Games', ['cozy-corner', 'speedruns', 'lampwick-keepers']],
  ['horror', 'Horror'],
  ['space', 'Space', ['shaders']],
  ['roguelikes', 'Roguelikes', ['roguelikes', 'moss-cult']],
  ['platformers', 'Platformers', ['speedruns']],
  ['farming', 'Farming & Gentle Chores', ['cozy-corner']],
  ['game-dev', 'Game Dev', ['show-your-work', 'shaders', 'game-jams']],
  ['strategy', 'Strategy'],
  ['racing', 'Racing'],
  ['oceans', 'Oceans'],
  ['cities', 'Cities'],
  ['fantasy', 'Fantasy', ['monsters', 'roguelikes']],
  ['visual-novels', 'Visual Novels'],
];

export function addRealms(world: World, now: number) {
  const dice = new Dice('realms');
  realms.forEach(([path, name, community_paths = []], index) => {
    const id = 301 + index;
    const added_on = now - dice.between(300, 900) * DAY;
    const cover = drawnPicture(`realms/${path}`, 'realm-cover', added_on, id);
    const follower_count = dice.crowd(5000, 3_204_118);
    world.realms.set(id, { id, name, path, added_on, cover, follower_count, community_paths });
  });
}

export function realmJson(world: World, realm: Realm, viewer?: User): JsonMap {
  return {
    id: realm.id,
    name: realm.name,
    path: realm.path,
    added_on: realm.added_on,
    cover: pictureJson(realm.cover),
    is_following: viewer ? world.realmFollows.has(viewer.id, realm.id) : false,
    follower_count: realm.follower_count,
  };
}
