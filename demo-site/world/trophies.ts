/*
 * Adds trophies of the site and of games, hands them out to the first twenty users by a fixed
 * rule, and turns trophies and achievements into JSON. Games and users must be in the world before
 * addTrophies, which looks up games by slug. A null game_id marks a site trophy and decides which
 * fields the JSON carries.
 */
import type { JsonMap } from '../site/requests.ts';
import { gameJson } from './games.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { drawnUrl } from './pictures.ts';
import { DAY } from './times.ts';

export interface Trophy {
  id: number;
  /** A site trophy belongs to no game. */
  game_id: number | null;
  title: string;
  description: string;
  /** Its own picture; without one it shows the cup of its metal. */
  badge: string | null;
  difficulty: number;
  experience: number;
  secret: boolean;
}

export interface Achievement {
  id: number;
  user_id: number;
  trophy_id: number;
  logged_on: number;
  viewed_on: number | null;
}

/**
 * The last entry is the slug of a game; rows without one become site trophies. Ids and difficulty
 * come from the position, so new rows belong at the end.
 */
const trophies: [badge: string, title: string, description: string, game?: string][] = [
  ['first-steps', 'Hello, World', 'Wrote a first post.'],
  ['kind-words', 'Kind Words', 'Left one hundred comments that made somebody smile.'],
  ['night-owl', 'Up Too Late', 'Was here at four in the morning. Go to bed.'],
  ['bug-hunter', 'Bug Hunter', 'Told us about a bug and was right.'],
  ['high-score', 'Crowd Favorite', 'One thousand likes on one post.'],
  ['night-owl', 'Lamp Lit', 'Made it through the first night.', 'lampwick-point'],
  ['survivor', 'Gull Diplomat', 'Fed exactly one gull.', 'lampwick-point'],
  ['treasure-hunt', 'Audited', 'Found every hidden receipt.', 'goblin-tax-season'],
  ['feed-the-slime', 'Slime Resources', 'Hired a slime.', 'goblin-tax-season'],
  ['first-steps', 'Sprout', 'Grew your first card.', 'moss-and-marrow'],
];

/** None of them has a picture of its own, and the demo account has yet to find them. */
const secrets: [title: string, description: string, game?: string][] = [
  ['Behind the Scenery', 'Scrolled to where there is nothing more to scroll.'],
  ['The Gull Remembers', 'Fed two gulls. You were told.', 'lampwick-point'],
  ['Miscellaneous Bones', 'Read the footnote to the footnote.', 'goblin-tax-season'],
  ['Employee of the Millennium', 'Outranked the compost heap.', 'moss-and-marrow'],
];

export function addTrophies(world: World, now: number) {
  trophies.forEach(([badge, title, description, slug], index) => {
    // The sixth row, with index 5, gets id 1106, difficulty 2 and experience 25.
    const id = 1101 + index;
    // A slug that matches no game gives a null game_id, so a mistyped one quietly makes a site
    // trophy.
    const game = [...world.games.values()].find((row) => row.slug === slug);
    world.trophies.set(id, {
      id,
      game_id: game?.id ?? null,
      title,
      description,
      badge,
      difficulty: 1 + (index % 4),
      experience: 10 + 15 * (index % 4),
      secret: false,
    });
  });
  secrets.forEach(([title, description, slug], index) => {
    // The ids start at 1151, which leaves room for fifty trophies in the list above.
    const id = 1151 + index;
    const game = [...world.games.values()].find((row) => row.slug === slug);
    // Rises without wrapping: the four secrets have difficulty 1 to 4 and experience 20 to 80.
    const difficulty = 1 + index;
    world.trophies.set(id, {
      id,
      game_id: game?.id ?? null,
      title,
      description,
      badge: null,
      difficulty,
      experience: 20 * difficulty,
      secret: true,
    });
  });
  for (const user of [...world.users.values()].slice(0, 20)) {
    for (const trophy of world.trophies.values()) {
      // User 1 gets every trophy except the secret ones, as the rule on the next line spares that
      // user.
      if (trophy.secret && user.id === 1) continue;
      // Leaves gaps that are the same on each run. User 2 misses trophy 1102, as 14 + 3306 = 3320
      // divides by 4, but has 1101, where 3317 doesn't.
      if ((user.id * 7 + trophy.id * 3) % 4 === 0 && user.id > 1) continue;
      // The size grows with each row stored, so the ids are distinct as long as no achievement is
      // removed in between.
      const id = 120_000 + world.achievements.size;
      // Between 3 and 202 days ago. For user 1 and trophy 1101, 5518 % 200 is 118, which makes 121
      // days.
      const logged_on = now - (3 + ((user.id * 13 + trophy.id * 5) % 200)) * DAY;
      const row = { id, user_id: user.id, trophy_id: trophy.id, logged_on, viewed_on: logged_on };
      world.achievements.set(id, row);
    }
  }
}

export function trophyJson(world: World, trophy: Trophy, viewer?: User): JsonMap {
  // Without a viewer the id compared is undefined, so the trophy counts as not achieved.
  const mine = [...world.achievements.values()].some(
    (row) => row.trophy_id === trophy.id && row.user_id === viewer?.id,
  );
  // Used for site trophies only; a game trophy carries game_id and sort instead.
  const artist = world.users.get(5);
  return {
    id: trophy.id,
    title: trophy.title,
    description: trophy.description,
    difficulty: trophy.difficulty,
    experience: trophy.experience,
    has_perms: false,
    has_thumbnail: trophy.badge !== null,
    img_thumbnail: trophy.badge ? drawnUrl(`badges/${trophy.badge}`, 240) : '',
    is_achieved: mine,
    is_owner: false,
    secret: trophy.secret,
    visible: true,
    ...(trophy.game_id
      ? { game_id: trophy.game_id, sort: 0 }
      : { artist: artist ? userJson(world, artist, viewer) : null }),
  };
}

/**
 * The names of the fields depend on the kind: game_trophy with its game, or site_trophy. The user
 * is whoever earned it, while is_achieved inside the trophy speaks of the viewer.
 */
export function achievementJson(world: World, row: Achievement, viewer?: User): JsonMap {
  const trophy = world.trophies.get(row.trophy_id);
  const user = world.users.get(row.user_id);
  // If the game can't be found, the achievement takes the shape of a site trophy.
  const game = trophy?.game_id ? world.games.get(trophy.game_id) : undefined;
  const common = {
    id: row.id,
    user_id: row.user_id,
    user: user ? userJson(world, user, viewer) : null,
    logged_on: row.logged_on,
    viewed_on: row.viewed_on,
  };
  const definition = trophy ? trophyJson(world, trophy, viewer) : null;
  return game
    ? {
        ...common,
        game_id: game.id,
        game: gameJson(world, game, viewer),
        game_trophy_id: row.trophy_id,
        game_trophy: definition,
      }
    : { ...common, site_trophy_id: row.trophy_id, site_trophy: definition };
}
