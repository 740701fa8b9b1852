const channel = typeof BroadcastChannel === 'undefined' ? null : new BroadcastChannel('session');

/** Says that somebody has signed in or out here. */
export const tellOtherTabs = (): void => channel?.postMessage(null);

export function onToldByOtherTab(hear: () => void): void {
  channel?.addEventListener('message', hear);
}
