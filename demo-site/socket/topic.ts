import type { JsonMap } from '../site/requests.ts';
import type { Site } from '../site/site.ts';
import type { User } from '../world/people.ts';

/** Somebody's join of one topic, on one connection. */
export interface Member {
  readonly site: Site;
  readonly user: User;
  /** The part of the topic's name after the colon. */
  readonly id: string;
  /** Sends an event to everybody who has joined the topic. */
  broadcast(event: string, payload: JsonMap): void;
  /** Changes what others see of this member, where a topic shows who is there. */
  show(meta: JsonMap): void;
  /** The people in the topic now, by user id. */
  present(): JsonMap;
  /** Somebody's entry among those who are online; nothing for who isn't. */
  here(userId: number): JsonMap;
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

export interface Topic {
  join(member: Member): Reply;
  pushes?: Record<string, (member: Member, payload: JsonMap) => Reply>;
  /** The data that others see of a member when it joins; without it nobody sees who is there. */
  presence?(member: Member): JsonMap;
  /** People whom a member sees in the topic though they never joined it. */
  company?(member: Member): JsonMap;
}

export function onlyFor(member: Member) {
  if (member.id !== String(member.user.id)) throw new Refusal('unauthorized');
}
