/** Phones have the files of their build with them. */
export const findNewBuild = async (): Promise<(() => void) | null> => null;
