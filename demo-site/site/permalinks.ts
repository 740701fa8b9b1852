/*
 * Redirects a comment's permanent link to the page that the comment belongs to, with the comment's
 * anchor at the end. The page is worked out from the world at each request, so the link follows a
 * changed slug or username. A comment or owner that can't be found gives a 404.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { World } from '../world/index.ts';
import { postJson } from '../world/posts.ts';
import type { Site } from './site.ts';

/** The page that a comment stands on. */
function pageOf(world: World, id: number): string | undefined {
  const comment = world.comments.get(id);
  if (!comment) return undefined;
  const { resource, resource_id: owner } = comment;
  // A comment has one kind of resource, so at most one of these three holds an owner; a missing
  // owner leaves no page.
  const post = resource === 'Emberlit_Post' && world.posts.get(owner);
  const game = resource === 'Game' && world.games.get(owner);
  const user = resource === 'User' && world.users.get(owner);
  const page =
    (post && postJson(world, post).url) ||
    (game && `/games/${game.slug}/${game.id}`) ||
    (user && `/@${user.username}`);
  // Comment 31 on game 7 with the slug "maze" leads to "/games/maze/7#comment-31".
  return page ? `${page}#comment-${id}` : undefined;
}

/** Leads a shared link to its comment, wherever that stands by now. */
export async function answerPermalink(site: Site, req: IncomingMessage, res: ServerResponse) {
  // The pattern must fit the whole URL, query included; otherwise the id becomes NaN.
  const id = /^\/x\/permalink\/comment\/(\d+)$/.exec(req.url ?? '')?.[1];
  const page = pageOf(site.world, Number(id));
  // A temporary redirect, because the target can change later.
  if (page) res.writeHead(302, { location: page });
  else res.writeHead(404);
  res.end();
}
