import { RawAnswer, SiteError } from '../site/call.ts';
import type { Routes } from '../site/router.ts';
import { issuePass } from './passes.ts';

/** The requests that the live connection makes before it opens ("/grid/…"). */
export const socketRoutes: Routes = {
  'GET /grid/host': ({ site, origin }) => {
    const address = new URL(origin);
    if (site.socketHostname) address.hostname = site.socketHostname;
    return new RawAnswer(`ws://${address.host}`);
  },

  /** Phones send their session's token; for a browser its cookie speaks. */
  'POST /grid/token': (call) => {
    const user = call.site.userOfToken(call.text('auth_token')) ?? call.user;
    if (!user) throw new SiteError(401);
    return new RawAnswer({ token: issuePass(call.site, { user, origin: call.origin }) });
  },
};
