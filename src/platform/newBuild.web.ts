const LOADED = 'quorvel.loaded-builds';
const PATIENCE_MS = 5000;

/** The file that a page begins with. Each build gives it another name. */
const firstFileOf = (page: Document) =>
  page.querySelector('script[src*="/main-"]')?.getAttribute('src');

/**
 * What loads the page anew, where the site has another build than the one that runs here. Each is
 * loaded once: a page that came out of some cache would ask for it again and again.
 */
export async function findNewBuild(): Promise<(() => void) | null> {
  try {
    const signal = AbortSignal.timeout(PATIENCE_MS);
    const answer = await fetch(location.href, { cache: 'no-cache', signal });
    const page = new DOMParser().parseFromString(await answer.text(), 'text/html');
    const file = firstFileOf(page);
    const loaded = sessionStorage.getItem(LOADED) ?? '';
    if (!file || file === firstFileOf(document) || loaded.includes(file)) return null;
    return () => {
      sessionStorage.setItem(LOADED, loaded + file);
      location.reload();
    };
  } catch {
    return null;
  }
}
