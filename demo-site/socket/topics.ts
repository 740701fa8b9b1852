/*
 * Defines what the notification and comment topics do on a join and on each push, and gathers them
 * with the chat topics in one table.
 */
import type { JsonMap } from '../site/requests.ts';
import { clearNews, standingOf } from '../world/standings.ts';
import { room, user } from './chatTopics.ts';
import { onlyFor, type Topic } from './topic.ts';

const notifications: Topic = {
  join(member) {
    onlyFor(member);
    // Replies with a copy, so the reply is not the world's own standing object.
    return { ...standingOf(member.site.world, member.user.id) };
  },
  pushes: {
    'view-notifications'({ site, user, broadcast }, { clientId, type, data }) {
      const details = (data ?? {}) as JsonMap;
      clearNews(standingOf(site.world, user.id), type, details);
      // The named fields come last and win over equal names in the details.
      broadcast('clear-notifications', { ...details, clientId, type });
    },
  },
};

/**
 * Missing parts become empty, so a User resource with id 5 and no parent gives "User:5:".
 */
const commentKey = ({ resource, resource_id, parent_comment_id }: JsonMap) =>
  [resource, resource_id, parent_comment_id].join(':');

const comment: Topic = {
  join() {},
  pushes: {
    follow_comment({ followed }, target) {
      followed.add(commentKey(target));
    },
    unfollow_comment({ followed }, target) {
      followed.delete(commentKey(target));
    },
  },
};

/** By the part of the name before the colon. */
export const topics: Record<string, Topic> = { notifications, comment, room, user };
