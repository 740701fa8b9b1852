/** A browser keeps them beside its address bar, where no page can lead. */
export const openAppSettings = (): void => {};
