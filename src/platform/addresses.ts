/** Set at build time; see the README for pointing a phone at the demo site. */
const configured = process.env.EXPO_PUBLIC_SITE_URL ?? 'https://www.quorvel.example';

export const siteBaseUrl = configured;
export const uploadBaseUrl = process.env.EXPO_PUBLIC_UPLOAD_URL ?? configured;
export const gridBaseUrl = `${process.env.EXPO_PUBLIC_GRID_URL ?? configured}/grid`;

/** Links to these hosts open inside the app. */
export const ownHosts: readonly string[] = [
  new URL(configured).host,
  process.env.EXPO_PUBLIC_APP_HOST ?? 'app.quorvel.example',
];
