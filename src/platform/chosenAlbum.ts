import type { GalleryAlbum, GalleryAsset } from './galleryTypes';

let choices = 0;

/** What somebody has just chosen by the system's own means; null when that is nothing. */
export function chosenAlbum<File>(
  files: readonly File[],
  describe: (file: File) => Promise<GalleryAsset>,
): GalleryAlbum | null {
  const items = new Map<number, Promise<GalleryAsset>>();
  if (files.length === 0) return null;
  choices += 1;
  return {
    id: `chosen-${choices}`,
    name: 'Chosen files',
    holdsAll: true,
    isChoice: true,
    count: files.length,
    async itemAt(index) {
      const file = files[index];
      if (!file) return null;
      const item = items.get(index) ?? describe(file);
      items.set(index, item);
      return item;
    },
  };
}
