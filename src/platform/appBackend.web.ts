/**
 * Browsers have no native app to start; callers can await it all the same.
 */
export async function startAppBackend(): Promise<void> {}
