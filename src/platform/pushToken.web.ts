/** Browsers get no notifications from the site. */
export const readPushToken = async (): Promise<string> => '';
