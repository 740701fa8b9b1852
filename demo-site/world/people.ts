import type { JsonMap } from '../site/requests.ts';
import type { World } from './index.ts';

export interface User {
  id: number;
  username: string;
  display_name: string;
  permission_level: number;
  is_creator: boolean;
  created_on: number;
}

export function findUserByName(world: World, username: string): User | undefined {
  const wanted = username.toLowerCase();
  return [...world.users.values()].find((user) => user.username.toLowerCase() === wanted);
}

export function userJson(_world: World, user: User): JsonMap {
  return { ...user, status: 1 };
}

/** The signed-in user's own record, with the settings that nobody else sees. */
export function ownUserJson(world: World, user: User): JsonMap {
  return { ...userJson(world, user), email_address: `${user.username}@quorvel.example` };
}

const accounts: [password: string, user: Omit<User, 'created_on'>][] = [
  [
    'demo-pass',
    { id: 1, username: 'demo', display_name: 'Demo', permission_level: 0, is_creator: false },
  ],
  [
    'staff-pass',
    { id: 2, username: 'staff', display_name: 'Staff', permission_level: 5, is_creator: false },
  ],
  [
    'creator-pass',
    { id: 3, username: 'creator', display_name: 'Creator', permission_level: 0, is_creator: true },
  ],
];

export function addPeople(world: World, now: number) {
  for (const [password, user] of accounts) {
    world.users.set(user.id, { ...user, created_on: now - 400 * 24 * 3600_000 });
    world.passwords.set(user.id, password);
  }
}
