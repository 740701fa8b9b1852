/** Only browsers show the app several times at once, with one session for all. */
export const tellOtherTabs = (): void => {};

export function onToldByOtherTab(_hear: () => void): void {}
