/** Browsers turn to the next post by keys. */
export const SpokenPosts = (_of: object) => null;
