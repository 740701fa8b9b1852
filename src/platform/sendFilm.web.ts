/** Browsers read every file while they send it. */
export const sendFilm = (): null => null;
