/** Browsers keep pictures, and let go of them, by themselves. */
export function recordFetchedPicture(_url: string): void {}

/** Fetches pictures ahead, so that they are there when they come into view. */
export async function warmPictures(urls: string[]): Promise<void> {
  for (const url of urls) if (url) new Image().src = url;
}

export async function dropPicturesFetchedBefore(_time: number): Promise<void> {}
