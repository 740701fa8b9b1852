export const readRedirect = async (): Promise<string | null> => null;

export const canReadRedirects = false;
