/** Encodes a value so that it stays one segment of a path, or one value of a query. */
export function encodeSegment(value: string | number): string {
  const text = String(value);
  // Servers and browsers resolve these two even when they are percent-encoded.
  if (text === '.' || text === '..') throw new Error('A path segment may not be "." or "..".');
  return encodeText(text);
}

/** Half a character, as cut texts end with, counts as an unknown one instead of throwing. */
export const encodeText = (text: string): string =>
  encodeURIComponent(text.replace(/[\ud800-\udfff]/gu, '\ufffd'));

/** `apiPath\`/web/posts/like/${id}\``: the only way to put a value into an address. */
export function apiPath(parts: TemplateStringsArray, ...values: (string | number)[]): string {
  return parts.reduce((path, part, i) => path + encodeSegment(values[i - 1] ?? '') + part);
}

const secrets = new Set<string>();

/** Marks a value of an address as secret: it reads *** wherever the address is logged. */
export function secretSegment(value: string): string {
  if (value) secrets.add(encodeSegment(value));
  return value;
}

/** The address as logs may show it: without its query and with secret values masked. */
export function loggableAddress(url: string): string {
  const [path = ''] = url.split(/[?#]/);
  return path
    .split('/')
    .map((segment) => (secrets.has(segment) ? '***' : segment))
    .join('/');
}
