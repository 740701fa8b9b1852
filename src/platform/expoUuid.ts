/**
 * Stands in for the ids that `expo-modules-core` makes in browsers, see `metro.config.js`. Its own
 * module fails inside while it loads, and a browser then reads the whole bundle a second time to
 * tell where: a tenth of the time to the first screen.
 */
export default { v4: () => crypto.randomUUID() };
