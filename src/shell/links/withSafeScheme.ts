const localHost = /^(localhost|127\.|\[::1\]|10\.|192\.168\.|172\.(1[6-9]|2\d|3[01])\.)/;

/** Plain http is for the demo site alone, on this machine or in the same network. */
export function withSafeScheme(link: URL): URL {
  return localHost.test(link.host) ? link : new URL(link.href.replace(/^http:/, 'https:'));
}
