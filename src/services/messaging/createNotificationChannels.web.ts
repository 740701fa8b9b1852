/** Browsers have one switch for all of a site's notifications. */
export async function createNotificationChannels(): Promise<void> {}
