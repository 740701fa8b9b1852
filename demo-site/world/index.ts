import { addPeople, type User } from './people.ts';
import type { Standing } from './standings.ts';

/** The one consistent state behind every answer: plain rows, linked by id. */
export interface World {
  users: Map<number, User>;
  passwords: Map<number, string>;
  loginFailures: Map<string, number>;
  /** By user id; made when it is first asked for. */
  standings: Map<number, Standing>;
  /** Files that people sent in, by the name under which they are served. */
  uploads: Map<string, { type: string; data: Buffer }>;
}

export function createWorld(now: number): World {
  const world: World = {
    users: new Map(),
    passwords: new Map(),
    loginFailures: new Map(),
    standings: new Map(),
    uploads: new Map(),
  };
  addPeople(world, now);
  return world;
}
