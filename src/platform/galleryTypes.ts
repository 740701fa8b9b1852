import type { UploadFile } from './transport';

export type PickableKind = 'image' | 'video';

/** One photo or video of the device. */
export interface GalleryAsset {
  id: string;
  kind: PickableKind;
  /** Only where it tells what the file is, and opening may mean to fetch all of it from a cloud. */
  name?: string;
  width: number;
  height: number;
  /** Of a video, in whole seconds. */
  duration: number;
  /** The address for an image view; null when the device can't show the file. */
  preview: string | null;
  file(): Promise<UploadFile>;
  firstBytes(count: number): Promise<Uint8Array>;
  /** In bytes. */
  size(): Promise<number>;
}

export interface GalleryAlbum {
  id: string;
  name: string;
  /** Everything on the device, whatever album it is in. */
  holdsAll: boolean;
  /** The user has just chosen these, by the system's own means. */
  isChoice?: boolean;
  /** How many of the wanted kind it holds. */
  count: number;
  itemAt(index: number): Promise<GalleryAsset | null>;
}

export interface CapturedPhoto {
  /** Where the photo lies until it is kept. */
  path: string;
  file?: Blob;
  width?: number;
  height?: number;
}

/** The device's photos and videos, as the media picker uses them. */
export interface DeviceGallery {
  /** The app sees no albums: people show it their files with `chooseFiles` alone. */
  asksSystem?: boolean;
  /** Whether all photos and videos may be read. */
  hasAccess(): Promise<boolean>;
  /** The same, after the system has asked the user where it still can. */
  requestAccess(): Promise<boolean>;
  albums(kind: PickableKind): Promise<GalleryAlbum[]>;
  /** Opens a dialog of the system, which needs no right. Null: nothing was chosen there. */
  chooseFiles(kind: PickableKind, maxCount?: number): Promise<GalleryAlbum | null>;
  /** Null: the user thought better of it. Fails with `CameraDeniedError` where it isn't allowed. */
  capturePhoto(): Promise<CapturedPhoto | null>;
  /** The photo that was taken while the system had ended the app, until it is kept. */
  lostPhoto?(): Promise<CapturedPhoto | null>;
  /** Puts a photo that was just taken among the others. */
  savePhoto(photo: CapturedPhoto): Promise<GalleryAsset>;
}

export class CameraDeniedError extends Error {
  constructor() {
    super('The camera may not be used.');
    this.name = 'CameraDeniedError';
  }
}

export interface PictureSize {
  width: number;
  height: number;
}

export interface ResizedPicture extends PictureSize {
  file: UploadFile;
  bytes: number;
}
