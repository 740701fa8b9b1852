/**
 * Resolves at once, so tests start no Firebase app.
 */
export const startAppBackend = jest.fn(async () => {});
