/** Browsers keep pictures, and let go of them, by themselves. */
export async function recordFetchedPicture(_url: string): Promise<void> {}

export async function dropPicturesFetchedBefore(_time: number): Promise<void> {}
