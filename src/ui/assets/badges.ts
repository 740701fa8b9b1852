import type { AssetSource } from './assetSource';

/** Pictures for trophies that have none of their own, and for those that are still secret. */
export const trophyImages = {
  bronze: require('../../../assets/trophy/bronze.png'),
  'bronze-secret': require('../../../assets/trophy/bronze-secret.png'),
  silver: require('../../../assets/trophy/silver.png'),
  'silver-secret': require('../../../assets/trophy/silver-secret.png'),
  gold: require('../../../assets/trophy/gold.png'),
  'gold-secret': require('../../../assets/trophy/gold-secret.png'),
  platinum: require('../../../assets/trophy/platinum.png'),
  'platinum-secret': require('../../../assets/trophy/platinum-secret.png'),
} as const satisfies Record<string, AssetSource>;

/** Age ratings by level: the badge (80 × 80) and its tag (80 × 16). */
export const ageRatingImages = {
  'all-ages': {
    badge: require('../../../assets/ogrs/all-ages.svg'),
    tag: require('../../../assets/ogrs/all-ages-tag.svg'),
  },
  teen: {
    badge: require('../../../assets/ogrs/teen.svg'),
    tag: require('../../../assets/ogrs/teen-tag.svg'),
  },
  mature: {
    badge: require('../../../assets/ogrs/mature.svg'),
    tag: require('../../../assets/ogrs/mature-tag.svg'),
  },
} as const satisfies Record<string, { badge: AssetSource; tag: AssetSource }>;

/** 76 × 8. */
export const ageRatingLogo: AssetSource = require('../../../assets/ogrs/ogrs-logo.svg');
