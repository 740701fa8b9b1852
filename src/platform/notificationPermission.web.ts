/** In a browser people choose what the site sends to their phones, and no browser has a say in that. */
export const systemSortsNotifications = false;
export const areNotificationsAllowed = async (): Promise<boolean> => true;
