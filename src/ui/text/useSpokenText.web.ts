/** Browsers read out what appears in a live region. */
export function useSpokenText(_text: string | undefined, _cause?: unknown): void {}

export const liveInBrowsers = { 'aria-live': 'polite' } as const;
