// Undoes lasting changes on the site before a path begins: the next walk of the same app finds
// everything as the first one did.
import { plainText } from '../../demo-site/world/documents';
import { findUserByName } from '../../demo-site/world/people';
import { site } from './phone';

const COINS = 1250;

function idOf(username: string): number {
  const user = findUserByName(site.site.world, username);
  if (!user) throw new Error(`Nobody is called ${username}.`);
  return user.id;
}

/** Undoes changes to the settings of the demo account. */
export function putBackProfile(): void {
  const user = site.site.world.users.get(idOf('demo'));
  if (!user) return;
  Object.assign(user, { name: 'Robin Ashby', display_name: 'Robin Ashby', bio: null, theme: null });
  user.settings.mentions_setting = 0;
}

/** Takes a product back from somebody, and gives their coins back to the one who may have paid. */
export function takeBack(username: string, product: `${string}/${number}`): void {
  const { possessions, standings } = site.site.world;
  possessions.get(product)?.delete(idOf(username));
  for (const standing of standings.values()) standing.coinBalance = COINS;
}

export function unfollow(username: string): void {
  site.site.world.follows.remove(idOf('demo'), idOf(username));
}

/** Turns a friendship back into a request that waits for an answer. */
export function unfriend(username: string): void {
  const { world } = site.site;
  const friendship = world.findFriendship(idOf('demo'), idOf(username));
  if (friendship) friendship.accepted_on = null;
}

/** Removes what the demo account wrote in these words, with all answers to it. */
export function removeComments(text: string): void {
  const { world } = site.site;
  for (const comment of [...world.comments.values()])
    if (comment.user_id === idOf('demo') && plainText(comment.content) === text)
      world.removeComment(comment);
}
