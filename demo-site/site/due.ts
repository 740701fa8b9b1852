/*
 * Brings the world up to the site's clock when it is called; no timer runs here, so due work waits
 * for the next call. One pass over the posts finishes films and publishes scheduled drafts, and
 * sends each author's topic an event for a post that is out.
 */
import { type Post, postPageJson } from '../world/posts.ts';
import { renewQuests } from '../world/quests.ts';
import { SECOND } from '../world/times.ts';
import type { Site } from './site.ts';

/** How long the site takes to prepare a film. */
export const PREPARING = 12 * SECOND;

function announce({ world, events }: Site, post: Post, was_scheduled: boolean) {
  events.emit('message', {
    topic: `notifications:${post.user_id}`,
    event: 'post-updated',
    payload: {
      post_data: postPageJson(world, post, world.users.get(post.user_id)),
      was_scheduled,
      was_published: true,
    },
  });
}

/** Does the work that has fallen due: films are ready, scheduled posts come out, quests begin anew. */
export function catchUp(site: Site) {
  const now = site.now();
  renewQuests(site.world, now);
  for (const post of site.world.posts.values()) {
    const { preparing, scheduled_for } = post;
    // A draft's film gets ready without an event. This step runs before publishing, so a film and
    // a schedule that are both due are settled in one pass, with one event.
    if (preparing?.started_on && now - preparing.started_on >= PREPARING) {
      post.preparing = null;
      for (const video of post.videos) video.is_processing = false;
      if (post.status === 'active') announce(site, post, false);
    }
    if (post.status === 'draft' && scheduled_for && scheduled_for <= now) {
      // The dates are the planned moment, not the time of this pass: a post due at 1000 and caught
      // at 1500 is dated 1000.
      Object.assign(post, {
        status: 'active',
        scheduled_for: null,
        added_on: scheduled_for,
        published_on: scheduled_for,
      } satisfies Partial<Post>);
      // The duration counts seconds and runs from the planned moment, so a late pass doesn't
      // lengthen the poll.
      if (post.poll) post.poll.end_time = scheduled_for + post.poll.duration * SECOND;
      announce(site, post, true);
    }
  }
}
