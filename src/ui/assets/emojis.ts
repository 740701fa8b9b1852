/*
 * Maps the name of each built-in emoji to its bundled picture. The order of the keys carries
 * meaning, so the place of a new entry matters, and `as const satisfies` checks the values without
 * widening the names.
 */
import type { AssetSource } from './assetSource';

/** The built-in emoji, in the order in which they are offered; shown 25 wide and 20 high. */
export const builtInEmojis = {
  bucktooth: require('../../../assets/emojis/bucktooth.png'),
  crossed: require('../../../assets/emojis/crossed.png'),
  crying: require('../../../assets/emojis/crying.png'),
  dizzy: require('../../../assets/emojis/dizzy.png'),
  grin: require('../../../assets/emojis/grin.png'),
  guh: require('../../../assets/emojis/guh.png'),
  huh: require('../../../assets/emojis/huh.png'),
  innocent: require('../../../assets/emojis/innocent.png'),
  mah: require('../../../assets/emojis/mah.png'),
  ninja: require('../../../assets/emojis/ninja.png'),
  ohyou: require('../../../assets/emojis/ohyou.png'),
  omg: require('../../../assets/emojis/omg.png'),
  ouch: require('../../../assets/emojis/ouch.png'),
  psychotic: require('../../../assets/emojis/psychotic.png'),
  sleeping: require('../../../assets/emojis/sleeping.png'),
  smile: require('../../../assets/emojis/smile.png'),
  snooty: require('../../../assets/emojis/snooty.png'),
  tongue: require('../../../assets/emojis/tongue.png'),
  wha: require('../../../assets/emojis/wha.png'),
  yush: require('../../../assets/emojis/yush.png'),
} as const satisfies Record<string, AssetSource>;

/**
 * Derived from the keys, so it follows the table: once `smile` is removed there, code that still
 * names 'smile' as a `BuiltInEmoji` no longer compiles.
 */
export type BuiltInEmoji = keyof typeof builtInEmojis;
