/*
 * Adds comments to games, with some answers by their developers, puts more reactions on comments
 * and sets allow_comments on some old posts. It works on the users, games, posts, emojis and
 * comments that it finds, so these must be in the world first. One seeded Dice serves the whole
 * run, and an added roll changes all later ones.
 */
import { Dice } from './dice.ts';
import { writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { findUserByName } from './people.ts';
import { replies } from './postTexts.ts';
import { DAY, HOUR } from './times.ts';

const opinions = [
  'Finished it on the bus and missed my stop. Twice.',
  'The music in the second area should come with a warning for people who cry easily.',
  'Any chance of a color-blind mode? The red and the green keys are the same key to me.',
  'My daughter has named every single enemy. They are all called Kevin.',
  'Controls feel **so** good with a pad. Please never touch them again.',
  'Stuck at the door with the three moons. No spoilers, only a nudge?',
];

/** Comments on games, with reactions of many kinds, and places where not everybody may write. */
export function addDiscussions(world: World, now: number) {
  const dice = new Dice('discussions');
  // Leaves out ids 1 to 3; id 1 is the demo account, which shouldn't seem to have written these.
  const people = [...world.users.keys()].filter((id) => id > 3);
  for (const game of world.games.values()) {
    // Two to six different opinions for each game, as some() never takes the same entry twice.
    for (const text of dice.some(opinions, dice.between(2, opinions.length))) {
      // At least two hours ago, so that an answer one hour later still lies in the past.
      const posted_on = now - dice.between(2, 400) * HOUR;
      const content = writeDocument('game-comment', text, posted_on);
      const target = { resource: 'Game' as const, resource_id: game.id };
      const user_id = dice.pick(people);
      const comment = world.addComment({ ...target, user_id, content, posted_on });
      if (!dice.chance(0.4)) continue;
      const answer = writeDocument('game-comment', dice.pick(replies), posted_on + HOUR);
      world.addComment({
        ...target,
        parent_id: comment.id,
        user_id: game.developer_id,
        content: answer,
        posted_on: posted_on + HOUR,
      });
    }
  }
  addModerator(world, now);
  const emojis = [...world.emojis.keys()].slice(0, 40);
  for (const { reactions } of world.comments.values()) {
    // Comments without any reaction stay that way, and no roll is spent on them.
    if (reactions.size === 0 || !dice.chance(0.3)) continue;
    for (const emoji of dice.some(emojis, dice.between(1, 5))) {
      // Replaces the users of an emoji that was there already. With fewer people than the number
      // rolled, all of them react.
      reactions.set(emoji, new Set(dice.some(people, dice.between(1, 30))));
    }
  }
  const old = [...world.posts.values()].filter(
    (post) => post.status === 'active' && post.user_id > 3 && post.added_on < now - 30 * DAY,
  );
  old.slice(0, 12).forEach((post, i) => {
    post.allow_comments = i % 2 === 0 ? 0 : 2;
  });
}

/** The demo account helps to keep the talk about one game friendly. */
function addModerator(world: World, now: number) {
  // If there is no such user, the id is undefined and matches no developer, so nothing is added.
  const game = [...world.games.values()].find(
    ({ developer_id }) => developer_id === findUserByName(world, 'grizzlegames')?.id,
  );
  if (!game) return;
  const id = world.newId();
  world.collaborators.set(id, {
    id,
    resource: 'Game',
    resource_id: game.id,
    user_id: 1,
    role: 'moderator',
    perms: ['comments'],
    added_on: now - 9 * DAY,
    accepted_on: now - 8 * DAY,
  });
}
