/**
 * An address that a user wrote, as one that may be opened: http and https only, whatever else the
 * text tries to be. Without a scheme it counts as https. Null when it is no address at all.
 */
export function webAddress(text: string | null | undefined): string | null {
  const written = text?.trim();
  if (!written) return null;
  const hasScheme = /^[a-z][a-z\d+.-]*:(?!\d)/i.test(written);
  try {
    const url = new URL(hasScheme ? written : `https://${written}`);
    return /^https?:$/.test(url.protocol) && url.hostname.includes('.') ? url.href : null;
  } catch {
    return null;
  }
}

/** Schemes that run something, or read what lies on the device. */
const UNSAFE =
  /^(javascript|vbscript|data|file|blob|filesystem|about|view-source|content|intent|jar):/;

/** Whether a link may lead there. Browsers skip spaces and control characters in a scheme. */
export const isSafeAddress = (address: string): boolean =>
  !UNSAFE.test(address.replace(/[\p{Cc}\p{Cf}\p{Z}]/gu, '').toLowerCase());
