import { randomBytes } from 'node:crypto';
import type { Site } from '../site/site.ts';
import type { User } from '../world/people.ts';

interface Pass {
  user: User;
  /** The site's address, as whoever asked for the pass knows it. */
  origin: string;
}

const passesOfSite = new WeakMap<Site, Map<string, Pass>>();

/** Makes the secret that lets one person's live connections in. */
export function issuePass(site: Site, pass: Pass): string {
  const secret = randomBytes(24).toString('base64url');
  const passes = passesOfSite.get(site) ?? new Map<string, Pass>();
  passesOfSite.set(site, passes.set(secret, pass));
  return secret;
}

export const findPass = (site: Site, secret: string | null): Pass | undefined =>
  secret === null ? undefined : passesOfSite.get(site)?.get(secret);
