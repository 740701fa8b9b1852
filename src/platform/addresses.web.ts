/** The page and the site share one origin, so that the session is an ordinary cookie. */
const origin = typeof location === 'undefined' ? '' : location.origin;

export const siteBaseUrl = origin;
export const uploadBaseUrl = origin;
export const gridBaseUrl = `${origin}/grid`;

export const ownHosts: readonly string[] = typeof location === 'undefined' ? [] : [location.host];
