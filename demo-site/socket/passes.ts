import { randomBytes } from 'node:crypto';
import type { Site } from '../site/site.ts';
import type { User } from '../world/people.ts';

const passesOfSite = new WeakMap<Site, Map<string, User>>();

/** Makes the secret that lets one person's live connections in. */
export function issuePass(site: Site, user: User): string {
  const pass = randomBytes(24).toString('base64url');
  const passes = passesOfSite.get(site) ?? new Map<string, User>();
  passesOfSite.set(site, passes.set(pass, user));
  return pass;
}

export const holderOfPass = (site: Site, pass: string | null): User | undefined =>
  pass === null ? undefined : passesOfSite.get(site)?.get(pass);
