import { File, FileMode } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  getPendingResultAsync,
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import {
  Album,
  Asset,
  AssetField,
  type AssetMetadata,
  getPermissionsAsync,
  MediaType,
  type PermissionResponse,
  Query,
  requestPermissionsAsync,
} from 'expo-media-library';
// Only this half of the library counts the items of one kind without reading them.
import { getAlbumsAsync, getAssetsAsync } from 'expo-media-library/legacy';
import { createVideoPlayer, type VideoThumbnail } from 'expo-video';
import { Platform } from 'react-native';
import { chosenAlbum } from './chosenAlbum';
import {
  CameraDeniedError,
  type CapturedPhoto,
  type DeviceGallery,
  type GalleryAlbum,
  type GalleryAsset,
  type PickableKind,
  type PictureSize,
  type ResizedPicture,
} from './galleryTypes';
import { isTransparentAvif } from './isTransparentAvif';
import { uploadFileFromPath } from './localFile';
import type { UploadFile } from './transport';

export * from './galleryTypes';

const mediaTypes = { image: MediaType.IMAGE, video: MediaType.VIDEO } as const;

const OWN_ALBUM = 'Quorvel';

/** Of each picture that is written anew. */
const QUALITY = 0.95;

/** Asks to read photos and videos, and to write nothing. */
const READ = [false, ['photo', 'video']] satisfies Parameters<typeof requestPermissionsAsync>;

const isFull = ({ granted, accessPrivileges }: PermissionResponse) =>
  granted && accessPrivileges !== 'limited';

/** Android tells of it only once. */
let lostPhoto: CapturedPhoto | null = null;

/** Google Play wants a reason from each app that reads the gallery: a build may do without. */
const mayNeverRead = () =>
  Platform.OS === 'android' && process.env.EXPO_PUBLIC_SYSTEM_PHOTO_PICKER === '1';

/** The photos and videos of the phone. */
export const deviceGallery: DeviceGallery = {
  get asksSystem() {
    return mayNeverRead();
  },
  hasAccess: async () => isFull(await getPermissionsAsync(...READ)),
  async requestAccess() {
    const known = await getPermissionsAsync(...READ);
    // Android would ask who allows only some photos again and again.
    return isFull(known.granted ? known : await requestPermissionsAsync(...READ));
  },

  async albums(kind) {
    const albums = await getAlbumsAsync({ includeSmartAlbums: true });
    const [all, ...others] = await Promise.all([
      readAlbum(kind, null),
      ...albums.map(({ id, title }) => readAlbum(kind, { id, title })),
    ]);
    if (all.count === 0) return [];
    // iPhones have an album of their own that holds everything, too.
    return [all, ...others.filter(({ count }) => count > 0 && count < all.count)];
  },

  async chooseFiles(kind, maxCount = 0) {
    const { assets } = await launchImageLibraryAsync({
      mediaTypes: kind === 'image' ? 'images' : 'videos',
      allowsMultipleSelection: true,
      selectionLimit: maxCount,
      orderedSelection: true,
    });
    return chosenAlbum(assets ?? [], (file) => describeChosen(file, kind));
  },

  async capturePhoto() {
    const { granted } = await requestCameraPermissionsAsync();
    if (!granted) throw new CameraDeniedError();
    const { assets } = await launchCameraAsync({
      ...{ mediaTypes: ['images'], exif: false },
      // Android gives what its camera has written, an iPhone writes it anew: three times as large.
      ...(Platform.OS === 'ios' && { quality: QUALITY }),
    });
    return toCaptured(assets?.[0]);
  },

  async lostPhoto() {
    if (lostPhoto) return lostPhoto;
    const result = await getPendingResultAsync();
    // Another picker may have failed to keep it meanwhile, and given it back.
    const files = (result && 'assets' in result && result.assets) || [];
    lostPhoto ??= toCaptured(files.find(({ type }) => type !== 'video'));
    return lostPhoto;
  },

  async savePhoto(photo) {
    const isLost = photo.path === lostPhoto?.path;
    // No other picker may take it meanwhile.
    if (isLost) lostPhoto = null;
    try {
      const { id, width, height } = await (await keepPhoto(photo.path)).getInfo();
      removeFile(photo.path);
      return describe({ id: openId(id), kind: 'image', width, height, duration: 0 });
    } catch (error) {
      if (!new File(photo.path).exists) throw error;
      // The app may not add photos, or add them and see none. This one can be posted all the same.
      if (isLost) lostPhoto = photo;
      return describeCaptured(photo);
    }
  },
};

const toCaptured = (photo?: ImagePickerAsset): CapturedPhoto | null =>
  photo ? { path: photo.uri, width: photo.width, height: photo.height } : null;

async function keepPhoto(path: string): Promise<Asset> {
  const access = Platform.OS === 'ios' ? await getPermissionsAsync(...READ) : null;
  // iPhones have no albums for an app that may see only some of the photos.
  if (access && !isFull(access)) {
    // Who shows it none may still let it add one.
    if (!access.granted) await requestPermissionsAsync(true);
    return Asset.create(path);
  }
  const album = await Album.get(OWN_ALBUM);
  if (album) return Asset.create(path, album);
  // Older phones give a photo another id when it moves into an album: it begins in its own.
  const [photo] = await (await Album.create(OWN_ALBUM, [path])).getAssets();
  if (!photo) throw new Error('The photo was not kept.');
  return photo;
}

async function readAlbum(
  kind: PickableKind,
  album: { id: string; title: string } | null,
): Promise<GalleryAlbum> {
  const { totalCount } = await getAssetsAsync({
    first: 1,
    mediaType: kind === 'image' ? 'photo' : 'video',
    ...(album && { album: album.id }),
  });
  return {
    id: album?.id ?? 'all',
    name: album?.title ?? 'Recent',
    holdsAll: album === null,
    count: totalCount,
    async itemAt(index) {
      const query = new Query().eq(AssetField.MEDIA_TYPE, mediaTypes[kind]).offset(index).limit(1);
      // Android knows when a photo was taken, and nothing like it of what came or was drawn.
      if (Platform.OS === 'android')
        query.orderBy({ key: AssetField.MODIFICATION_TIME, ascending: false });
      query.orderBy({ key: AssetField.CREATION_TIME, ascending: false });
      const [item] = await (album ? query.album(new Album(album.id)) : query).exeForMetadata();
      if (!item) return null;
      const id = openId(item.id);
      return describe({
        ...{ id, kind, ...(await measure(new Asset(id), item, kind)) },
        ...(Platform.OS === 'ios' && item.filename && { name: item.filename }),
      });
    },
  };
}

/** Android 10 finds nothing on a memory card by the name that the library gives it there. */
const openId = (id: string) => id.replace('/external_primary/', '/external/');

/** Before Android 10 no video is listed with its length, and up to 10 some pictures without their size. */
async function measure(asset: Asset, listed: AssetMetadata, kind: PickableKind) {
  const { width, height, duration } = listed;
  const size = width && height ? { width, height } : await asset.getShape();
  const length = kind === 'video' ? (duration ?? (await asset.getDuration())) : 0;
  return { width: 0, height: 0, ...size, duration: Math.floor((length ?? 0) / 1000) };
}

type Description = Omit<GalleryAsset, 'preview' | 'file' | 'firstBytes' | 'size'>;

/** Slow-motion films are written anew for each who asks an iPhone where they are. */
const isWrittenAnew = (uri: string) => uri.includes('/MediaLibraryUriExtractorDirectory/');

/** iPhones add notes about a film to its path, as `#...`, which are no part of the file's name. */
const pathOf = async (id: string) => (await new Asset(id).getUri()).replace(/#.*/, '');

async function readStart(uri: string, count: number): Promise<Uint8Array> {
  // Android refuses to open what other apps have made for writing, too.
  const handle = new File(uri).open(FileMode.ReadOnly);
  try {
    return await handle.readBytes(count);
  } finally {
    handle.close();
  }
}

/** A photo where the camera has put it. It stays there: a post that is being written shows it. */
const describeCaptured = ({ path, width = 0, height = 0 }: CapturedPhoto): GalleryAsset => ({
  ...{ id: path, kind: 'image', width, height, duration: 0, preview: path },
  file() {
    // Now it is in use, and the next picker needn't offer it.
    if (path === lostPhoto?.path) lostPhoto = null;
    return uploadFileFromPath(path);
  },
  firstBytes: (count) => readStart(path, count),
  size: async () => new File(path).size,
});

const PREVIEW_SIZE = 400;

/** The system has written a copy for the app. It goes once it was sent, and its preview stays. */
async function describeChosen(file: ImagePickerAsset, kind: PickableKind): Promise<GalleryAsset> {
  const { uri, width, height, duration, fileName, mimeType } = file;
  const name = fileName ?? uri.slice(uri.lastIndexOf('/') + 1);
  const bytes = new File(uri).size;
  const preview = await (kind === 'image' ? writePreview(uri) : previewFilm(uri)).catch(() => null);
  return {
    ...{ id: uri, kind, width, height },
    duration: Math.floor((duration ?? 0) / 1000),
    // A film can be chosen all the same.
    preview: preview ?? (kind === 'video' ? uri : null),
    file: async () => ({ uri, name, type: mimeType, removeCopy: () => removeFile(uri) }),
    firstBytes: (count) => readStart(uri, count),
    size: async () => bytes,
  };
}

async function writePreview(picture: string | VideoThumbnail): Promise<string> {
  return (await writePicture(picture, { width: PREVIEW_SIZE, height: PREVIEW_SIZE })).uri;
}

/** iPhones draw no film that lies in a file. */
async function previewFilm(film: string): Promise<string | null> {
  const player = createVideoPlayer(null);
  try {
    await player.replaceAsync(film);
    const size = { maxWidth: PREVIEW_SIZE, maxHeight: PREVIEW_SIZE };
    const [picture] = await player.generateThumbnailsAsync(0, size);
    return picture ? await writePreview(picture) : null;
  } finally {
    player.release();
  }
}

function describe(item: Description): GalleryAsset {
  let film: Promise<string> | undefined;
  const forgetFilm = () => {
    film = undefined;
  };
  const address = () => {
    if (item.kind === 'image') return pathOf(item.id);
    if (!film) {
      film = pathOf(item.id);
      film.catch(forgetFilm);
    }
    return film;
  };
  return {
    ...item,
    preview: item.id,
    async file(): Promise<UploadFile> {
      const [uri, name] = await Promise.all([address(), new Asset(item.id).getFilename()]);
      const removeCopy = () => {
        forgetFilm();
        removeFile(uri);
      };
      const file = { uri, name, type: new File(uri).type || undefined };
      return isWrittenAnew(uri) ? { ...file, removeCopy } : file;
    },
    firstBytes: async (count) => readStart(await address(), count),
    size: async () => new File(await address()).size,
  };
}

/** Nobody else does, and each photo is as large as the first. */
function removeFile(uri: string): void {
  try {
    new File(uri).delete();
  } catch {
    // The system has deleted it already, to make room.
  }
}

/**
 * Encodes a picture anew, so that it fits into `limits`, turned as it is shown: as a JPEG, or as a
 * PNG where that would lose what is transparent.
 */
export async function resizePicture(
  { uri = '', name }: UploadFile,
  limits: PictureSize,
): Promise<ResizedPicture> {
  const isPng = await isTransparentAvif((count) => readStart(uri, count)).catch(() => false);
  const saved = await writePicture(uri, limits, isPng ? SaveFormat.PNG : SaveFormat.JPEG);
  return {
    file: {
      uri: saved.uri,
      name: `${name.replace(/\.\w+$/, '')}.${isPng ? 'png' : 'jpg'}`,
      type: isPng ? 'image/png' : 'image/jpeg',
      removeCopy: () => removeFile(saved.uri),
    },
    width: saved.width,
    height: saved.height,
    bytes: new File(saved.uri).size,
  };
}

async function writePicture(
  source: string | VideoThumbnail,
  { width, height }: PictureSize,
  format = SaveFormat.JPEG,
) {
  // Decoded no larger than needed: a phone has no room for several photos at full size.
  const loaded = ImageManipulator.manipulate(source, {
    maxWidth: Math.floor(width),
    maxHeight: Math.floor(height),
  });
  const picture = await loaded.renderAsync();
  const saved = await picture.saveAsync({ format, compress: QUALITY });
  // Released by hand: the phone would notice too late that their memory is free.
  loaded.release();
  picture.release();
  return saved;
}
