/**
 * Takes the browser's online flag, read anew at each check and event; null means offline.
 */
const read = () => (navigator.onLine ? '' : null);

export const connectivity = {
  onChange(listener: (network: string | null) => void): void {
    for (const event of ['online', 'offline']) addEventListener(event, () => listener(read()));
  },
  check: async (): Promise<string | null> => read(),
};
