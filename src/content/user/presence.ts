/** Tells whether a user is online; null where that isn't known. The chat fills it. */
export const presence = {
  isUserOnline: (_userId: number): boolean | null => null,
};
