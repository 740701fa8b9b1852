import type { CropRect } from '@/models/mediaItem';

/*
 * A picture is moved behind a frame that stands still. `image` is the picture in its own pixels,
 * `base` and `frame` are both as drawn, the picture before it is enlarged. All else follows from
 * these and from where the picture was moved to.
 */

export interface Size {
  width: number;
  height: number;
}

export interface CropBounds {
  /** Width over height of what is cut out. */
  aspectRatio: number;
  /** Of what is cut out, in pixels of the picture. */
  minWidth?: number;
  minHeight?: number;
}

export interface CropPlace {
  zoom: number;
  /** Of the picture's corner from the frame's, as drawn. */
  x: number;
  y: number;
}

export interface CropSizes {
  image: Size;
  base: Size;
  frame: Size;
}

const ratioOf = ({ width, height }: Size) => width / height;

/** The largest box of a shape that a picture has room for. */
const largestBox = (room: Size, aspectRatio: number): Size =>
  ratioOf(room) < aspectRatio
    ? { width: room.width, height: room.width / aspectRatio }
    : { width: room.height * aspectRatio, height: room.height };

/** Below 1 the picture is too small for anything to be cut out of it. */
export function maximumZoom(image: Size, { aspectRatio, ...min }: CropBounds): number {
  const box = largestBox(image, aspectRatio);
  const { minWidth = box.width / 2, minHeight = box.height / 2 } = min;
  return Math.floor(Math.min(box.width / minWidth, box.height / minHeight) * 100) / 100;
}

/** The picture is as wide as the view, or smaller where its frame would be too high for that. */
export function cropSizes(image: Size, view: Size, aspectRatio: number): CropSizes {
  const box = largestBox(image, aspectRatio);
  const scale = Math.min(view.width / image.width, view.height / box.height);
  const drawn = ({ width, height }: Size) => ({ width: width * scale, height: height * scale });
  return { image, base: drawn(image), frame: drawn(box) };
}

export const boundedZoom = (zoom: number, most: number): number => {
  'worklet';
  return Math.max(1, Math.min(most, zoom));
};

/** Where the picture stands so that the frame holds what was cut out before. */
export function placeOfCrop({ image, base }: CropSizes, crop: CropRect, mostZoom: number) {
  const { width, height } = image;
  const fitting = Math.min(width / (crop.right - crop.left), height / (crop.bottom - crop.top));
  const zoom = boundedZoom(fitting, mostZoom);
  return {
    zoom,
    x: (-crop.left / width) * base.width * zoom,
    y: (-crop.top / height) * base.height * zoom,
  };
}

/** The nearest place from which the picture fills the frame. */
export function filledFrame({ base, frame }: CropSizes, { zoom, x, y }: CropPlace): CropPlace {
  'worklet';
  return {
    zoom,
    x: Math.min(0, Math.max(x, frame.width - base.width * zoom)),
    y: Math.min(0, Math.max(y, frame.height - base.height * zoom)),
  };
}

/** The part of the picture under the frame, in its own pixels. */
export function cropUnderFrame(
  { image, base, frame }: CropSizes,
  { zoom, x, y }: CropPlace,
): CropRect {
  const pixels = image.width / base.width / zoom;
  const left = Math.max(0, -x * pixels);
  const top = Math.max(0, -y * pixels);
  return {
    left: exact(left),
    top: exact(top),
    right: exact(Math.min(image.width, left + frame.width * pixels)),
    bottom: exact(Math.min(image.height, top + frame.height * pixels)),
  };
}

/** Rounds off the errors of floating point: 799.9999999999 cut to whole pixels would be one short. */
const exact = (pixels: number) => Math.round(pixels * 1e6) / 1e6;
