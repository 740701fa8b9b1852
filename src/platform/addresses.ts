import site from './site.json';

/** All of them can be set at build time. A setting that is left blank counts as left out. */
export const siteBaseUrl = process.env.EXPO_PUBLIC_SITE_URL || site.url;
const appHost = process.env.EXPO_PUBLIC_APP_HOST || site.appHost;

export const uploadBaseUrl = process.env.EXPO_PUBLIC_UPLOAD_URL || siteBaseUrl;
export const gridBaseUrl = `${process.env.EXPO_PUBLIC_GRID_URL || siteBaseUrl}/grid`;

/** Links to these hosts open inside the app. */
export const ownHosts: readonly string[] = [new URL(siteBaseUrl).host, appHost];
