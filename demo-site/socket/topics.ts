import type { JsonMap } from '../site/requests.ts';
import type { Site } from '../site/site.ts';
import type { User } from '../world/people.ts';
import { clearNews, standingOf } from '../world/standings.ts';

/** Somebody's join of one topic, on one connection. */
export interface Member {
  readonly site: Site;
  readonly user: User;
  /** What follows the colon in the topic's name. */
  readonly id: string;
  /** Sends an event to everybody who has joined the topic. */
  broadcast(event: string, payload: JsonMap): void;
  /** Changes what others see of this member, where a topic shows who is there. */
  show(meta: JsonMap): void;
  /** Comments that this member wants to hear about. */
  readonly followed: Set<string>;
}

export class Refusal extends Error {
  readonly reason: string;

  constructor(reason: string) {
    super(`The site refuses: ${reason}.`);
    this.reason = reason;
  }
}

// biome-ignore lint/suspicious/noConfusingVoidType: a handler with nothing to tell returns nothing
type Reply = JsonMap | void;

interface Topic {
  join(member: Member): Reply;
  pushes?: Record<string, (member: Member, payload: JsonMap) => Reply>;
  /** What others see of a member when it joins; without it nobody sees who is there. */
  presence?(member: Member): JsonMap;
}

function onlyFor(member: Member) {
  if (member.id !== String(member.user.id)) throw new Refusal('unauthorized');
}

const notifications: Topic = {
  join(member) {
    onlyFor(member);
    return { ...standingOf(member.site.world, member.user.id) };
  },
  pushes: {
    'view-notifications'({ site, user, broadcast }, { clientId, type, data }) {
      const details = (data ?? {}) as JsonMap;
      clearNews(standingOf(site.world, user.id), type, details);
      broadcast('clear-notifications', { ...details, clientId, type });
    },
  },
};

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

const roomMeta = ({ user }: Member, typing: boolean) => ({ typing, username: user.username });

const room: Topic = {
  join() {},
  presence: (member) => roomMeta(member, false),
  pushes: {
    start_typing: (member) => member.show(roomMeta(member, true)),
    stop_typing: (member) => member.show(roomMeta(member, false)),
  },
};

/** By the part of the name before the colon. */
export const topics: Record<string, Topic> = { notifications, comment, room };
