import type { AssetSource } from './assetSource';

/** The app's face, 68 × 72. */
export const brandLogo: AssetSource = require('../../../assets/brand/vesk.png');

/** The name of the app, 232 × 64, for dark and for light grounds. */
export const wordmark = {
  dark: require('../../../assets/brand/quorvel-on-dark.svg') as AssetSource,
  light: require('../../../assets/brand/quorvel-on-light.svg') as AssetSource,
};

export const partnerBadge: AssetSource = require('../../../assets/brand/partner-badge.png');
export const googleIcon: AssetSource = require('../../../assets/brand/google-icon.png');
export const appleIcons = {
  black: require('../../../assets/brand/apple-icon-black.png') as AssetSource,
  white: require('../../../assets/brand/apple-icon-white.png') as AssetSource,
};

/** Stands in for a community or realm without a picture. */
export const communityPlaceholder: AssetSource = require('../../../assets/community/no-thumb.png');
