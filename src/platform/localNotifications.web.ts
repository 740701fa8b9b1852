/** Browsers are told of news by the live connection, as long as the app is open. */
export async function showLocalNotification(): Promise<void> {}

export const shownNotificationIds = async (): Promise<number[]> => [];
