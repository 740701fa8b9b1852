import catalog from '../media/catalog.json' with { type: 'json' };
import type { JsonMap } from '../site/requests.ts';

/** A stored file as the site knows it. */
export interface Picture {
  id: number;
  type: string;
  parent_id: number;
  /** Its path under "/media/", without a size. */
  file: string;
  width: number;
  height: number;
  colour: string | null;
  added_on: number;
  animated?: { mp4: string };
  transparent?: boolean;
  crop?: [x: number, y: number, endX: number, endY: number];
  filesize?: number;
}

const drawn: Record<
  string,
  { width: number; height: number; colour: string; transparent?: boolean } | undefined
> = catalog;

/** Image addresses name a size, which clients replace by their own. */
export const mediaUrl = (file: string, size = 1200) => `/media/${size}/${file}`;

/** The address of a picture as it is shown: only what was cut out of it. */
export const shownUrl = ({ file, crop }: Picture, size?: number) =>
  mediaUrl(crop ? `cut-${crop.map(Math.round).join('-')}/${file}` : file, size);

export const drawnUrl = (name: string, size?: number) => mediaUrl(`${name}.webp`, size);

let lastId = 100;

/** Starts the numbering over, so that every world numbers its files alike. */
export function resetPictureIds() {
  lastId = 100;
}

export function drawnPicture(name: string, type: string, added_on = 0, parent_id = 0): Picture {
  const found = drawn[name];
  if (!found) throw new Error(`There is no picture "${name}".`);
  const { width, height, colour, transparent } = found;
  const file = `${name}.webp`;
  return { id: ++lastId, type, parent_id, file, width, height, colour, transparent, added_on };
}

export function uploadedPicture(picture: Omit<Picture, 'id'>): Picture {
  return { ...picture, id: ++lastId };
}

const hashOf = (file: string) => Buffer.from(file).toString('hex').slice(-24);

export function pictureJson(picture: Picture | null | undefined): JsonMap | null {
  if (!picture) return null;
  const [crop_start_x, crop_start_y, crop_end_x, crop_end_y] = picture.crop ?? [];
  const filename = picture.file.split('/').at(-1) ?? '';
  return {
    id: picture.id,
    type: picture.type,
    parent_id: picture.parent_id,
    hash: hashOf(picture.file),
    filename,
    filetype: `image/${filename.split('.').at(-1)}`,
    is_animated: picture.animated !== undefined,
    width: picture.width,
    height: picture.height,
    filesize: picture.filesize ?? Math.round(picture.width * picture.height * 0.06),
    crop_start_x,
    crop_start_y,
    crop_end_x,
    crop_end_y,
    status: 'active',
    img_url: `/media/${picture.file}`,
    mediaserver_url: shownUrl(picture),
    mediaserver_url_mp4: picture.animated && `/media/${picture.animated.mp4}`,
    img_has_transparency: picture.transparent ?? false,
    avg_img_color: picture.transparent ? null : picture.colour,
    added_on: picture.added_on,
  };
}
