import { File, FileMode } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  getPendingResultAsync,
  launchCameraAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import {
  Album,
  Asset,
  AssetField,
  getPermissionsAsync,
  MediaType,
  type PermissionResponse,
  Query,
  requestPermissionsAsync,
} from 'expo-media-library';
// Only this half of the library counts the items of one kind without reading them.
import { getAlbumsAsync, getAssetsAsync } from 'expo-media-library/legacy';
import { Platform } from 'react-native';
import {
  CameraDeniedError,
  type CapturedPhoto,
  type DeviceGallery,
  type GalleryAlbum,
  type GalleryAsset,
  type PickableKind,
  type PictureLimits,
  type ResizedPicture,
} from './galleryTypes';
import type { UploadFile } from './transport';

export * from './galleryTypes';

const mediaTypes = { image: MediaType.IMAGE, video: MediaType.VIDEO } as const;

const OWN_ALBUM = 'Quorvel';

/** Asks to read photos and videos, and to write nothing. */
const READ = [false, ['photo', 'video']] satisfies Parameters<typeof requestPermissionsAsync>;

const isFull = ({ granted, accessPrivileges }: PermissionResponse) =>
  granted && accessPrivileges !== 'limited';

/** Android tells of it only once. */
let lostPhoto: CapturedPhoto | null = null;

/** The photos and videos of the phone. */
export const deviceGallery: DeviceGallery = {
  hasAccess: async () => isFull(await getPermissionsAsync(...READ)),
  requestAccess: async () => isFull(await requestPermissionsAsync(...READ)),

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

  async capturePhoto() {
    const { granted } = await requestCameraPermissionsAsync();
    if (!granted) throw new CameraDeniedError();
    const { assets } = await launchCameraAsync({ mediaTypes: ['images'], exif: false });
    const photo = assets?.[0];
    return photo ? { path: photo.uri } : null;
  },

  async lostPhoto() {
    if (lostPhoto) return lostPhoto;
    const result = await getPendingResultAsync();
    const photo = result && 'assets' in result ? result.assets?.[0] : null;
    lostPhoto = photo ? { path: photo.uri } : null;
    return lostPhoto;
  },

  async savePhoto({ path }) {
    if (path === lostPhoto?.path) lostPhoto = null;
    const { id, width, height } = await (await keepPhoto(path)).getInfo();
    removeFile(path);
    return describe({ id, kind: 'image', width, height, duration: 0 });
  },
};

async function keepPhoto(path: string): Promise<Asset> {
  // iPhones have no albums for an app that may see only some of the photos.
  if (Platform.OS === 'ios' && !(await deviceGallery.hasAccess())) return Asset.create(path);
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
      const query = new Query()
        .eq(AssetField.MEDIA_TYPE, mediaTypes[kind])
        .orderBy({ key: AssetField.CREATION_TIME, ascending: false })
        .offset(index)
        .limit(1);
      const [item] = await (album ? query.album(new Album(album.id)) : query).exeForMetadata();
      return item
        ? describe({
            id: item.id,
            kind,
            width: item.width ?? 0,
            height: item.height ?? 0,
            duration: Math.floor((item.duration ?? 0) / 1000),
          })
        : null;
    },
  };
}

type Description = Omit<GalleryAsset, 'preview' | 'file' | 'firstBytes' | 'size'>;

/** Slow-motion films are written anew for each who asks an iPhone where they are. */
const isWrittenAnew = (uri: string) => uri.includes('/MediaLibraryUriExtractorDirectory/');

function describe(item: Description): GalleryAsset {
  let film: Promise<string> | undefined;
  const forgetFilm = () => {
    film = undefined;
  };
  const address = () => {
    if (item.kind === 'image') return new Asset(item.id).getUri();
    if (!film) {
      film = new Asset(item.id).getUri();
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
    async firstBytes(count) {
      // Android refuses to open what other apps have made for writing, too.
      const handle = new File(await address()).open(FileMode.ReadOnly);
      try {
        return await handle.readBytes(count);
      } finally {
        handle.close();
      }
    },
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

/** Encodes a picture anew as a JPEG that fits into `limits`, turned as it is shown. */
export async function resizePicture(
  { uri = '', name }: UploadFile,
  { width, height }: PictureLimits,
): Promise<ResizedPicture> {
  // Decoded no larger than needed: a phone has no room for several photos at full size.
  const loaded = ImageManipulator.manipulate(uri, {
    maxWidth: Math.floor(width),
    maxHeight: Math.floor(height),
  });
  const picture = await loaded.renderAsync();
  const saved = await picture.saveAsync({ format: SaveFormat.JPEG, compress: 0.95 });
  // Released by hand: the phone would notice too late that their memory is free.
  loaded.release();
  picture.release();
  return {
    file: {
      uri: saved.uri,
      name: `${name.replace(/\.\w+$/, '')}.jpg`,
      type: 'image/jpeg',
      removeCopy: () => removeFile(saved.uri),
    },
    width: saved.width,
    height: saved.height,
    bytes: new File(saved.uri).size,
  };
}
