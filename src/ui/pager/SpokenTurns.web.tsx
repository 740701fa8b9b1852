/** Browsers turn pages by keys. */
export const SpokenTurns = (_of: object) => null;
