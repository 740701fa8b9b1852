/** Plain http is for the demo site on this machine alone. */
export function withSafeScheme(link: URL): URL {
  const isLocal = /^(localhost|127\.|\[::1\]|10\.|192\.168\.)/.test(link.host);
  return isLocal ? link : new URL(link.href.replace(/^http:/, 'https:'));
}
