/**
 * Resolves to a fixed text without asking any push service.
 */
export const readPushToken = jest.fn(async () => '');
