import { colorOrNull } from './colors';
import { closeUpUrl, sizedImage } from './imageAddress';
import { stickerCounts } from './stickerCount';
import { flag, int, many, real, realOrNull, text, textOrNull, time } from './store/fields';
import { record } from './store/record';

export interface CropRect {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** A file on the site: a picture, or a part of a video. Stickers can be placed on it. */
export class MediaItem extends record('MediaItem', {
  type: text,
  parentId: int,
  hash: text,
  filename: text,
  filetype: text,
  isAnimated: flag,
  width: real,
  height: real,
  filesize: int,
  cropStartX: realOrNull,
  cropStartY: realOrNull,
  cropEndX: realOrNull,
  cropEndY: realOrNull,
  status: text,
  imgUrl: text,
  mediaserverUrlWebm: textOrNull,
  mediaserverUrlMp4: textOrNull,
  imgHasTransparency: flag,
  addedOn: time,
  /** The color shown until the picture has loaded. */
  avgImgColor: colorOrNull,
  mediaserverUrl: sizedImage,
  stickerCounts,
  supporters: many('User'),
}) {
  /**
   * The address to show the picture from. Moving pictures come from their own address: the server
   * that fits pictures to the screen would make them stand still.
   */
  get pictureUrl(): string {
    return this.isAnimated || !this.mediaserverUrl ? this.imgUrl : this.mediaserverUrl;
  }

  /** Shows more of a picture than `pictureUrl`, if there is more to see. */
  get closeUpUrl(): string | null {
    const { left, top, right, bottom } = this.cropRect;
    const size = { width: right - left, height: bottom - top };
    return this.isAnimated ? null : closeUpUrl(this.mediaserverUrl, size);
  }

  /** The part of the picture that is shown, in its own pixels. */
  get cropRect(): CropRect {
    if (this.cropEndX === null || this.cropEndY === null) {
      return { left: 0, top: 0, right: this.width, bottom: this.height };
    }
    return {
      left: this.cropStartX ?? 0,
      top: this.cropStartY ?? 0,
      right: this.cropEndX,
      bottom: this.cropEndY,
    };
  }

  /** Width over height of the part that is shown; 1 where the site doesn't know the size. */
  get cropAspectRatio(): number {
    const { left, top, right, bottom } = this.cropRect;
    const ratio = (right - left) / (bottom - top);
    return Number.isFinite(ratio) && ratio > 0 ? ratio : 1;
  }
}
