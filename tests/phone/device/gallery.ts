/*
 * Plays the phone's photo library, its own picker and its camera, by replacing the native modules
 * under Expo's libraries. All of them draw on one list, `items`, with the newest first: `keep`
 * adds to its front, and both halves of the library and the picker search it. `connectGallery`
 * fills the list anew, while the rights are asked at each call, so they can change in between.
 * Photos from the camera and copies from the picker are only files and don't enter the list. Tests
 * steer failures through `camera` and `room`.
 */
import { expoModules, later, silent } from './modules';
import { putPicture, type Size, sizeOf } from './pictures';
import { accessTo, askFor, leaveApp, openApp } from './rights';

type System = 'android' | 'ios';

interface Item extends Size {
  id: string;
  uri: string;
  filename: string;
  album: string;
  mediaType: 'image' | 'video';
  /** Of a video, in milliseconds. */
  duration: number | null;
}

/** The photos and videos on the phone, the newest first. */
const first = [
  { filename: 'IMG_0004.HEIC', album: 'Camera', width: 4032, height: 3024 },
  { filename: 'IMG_0003.MOV', album: 'Camera', width: 1920, height: 1080, duration: 12_000 },
  { filename: 'dance.gif', album: 'Downloads', width: 320, height: 240 },
  { filename: 'IMG_0001.JPG', album: 'Camera', width: 6000, height: 4000 },
  { filename: 'ghost.avif', album: 'Downloads', width: 512, height: 512 },
  { filename: 'IMG_0000.DNG', album: 'Camera', width: 4032, height: 3024 },
];

const ADDRESSES = {
  // The library's older half knows the albums without what follows the slash.
  ios: {
    id: (n: number) => `ph://9F983DBA-EC35-42B8-8773-B597CF78200${n}/L0/001`,
    folder: () => 'file:///var/mobile/Media/DCIM/100APPLE',
  },
  android: {
    id: (n: number, kind: string) => `content://media/external/${kind}/media/${n}`,
    folder: (album: string) => `file:///storage/emulated/0/DCIM/${album}`,
  },
};

/** The album on a memory card. */
const CARD = 'Downloads';

/** Android 10 lists everything as if it were in the phone itself. */
const listedId = (id: string) => id.replace('/external/', '/external_primary/');

/**
 * Changes put a new list in its place, so one that was taken earlier stays as it was.
 */
export let items: Item[] = [];
/** Photos of an iPhone that were fetched from the cloud, since somebody wanted to open them. */
export const fetched = new Set<string>();
let taken = 0;
let chosen = 0;
let written = 0;

/**
 * Puts one item in front of all others and makes its file known with its size. An item without a
 * duration is a picture, one with a duration is a video. Numbers don't repeat between two
 * fillings, as no item is taken out by itself.
 */
function keep(
  system: System,
  item: Omit<(typeof first)[number], 'duration'> & { duration?: number },
) {
  const { id, folder } = ADDRESSES[system];
  const { duration = null, filename, album } = item;
  const uri = `${folder(album)}/${filename}`;
  const kind = duration === null ? 'images' : 'video';
  putPicture(uri, item);
  const mediaType = duration === null ? ('image' as const) : ('video' as const);
  const kept = { ...item, duration, uri, mediaType, id: id(items.length + 1, kind) };
  items = [kept, ...items];
  return kept;
}

/** Android lets an app open the files of others only to read them. */
function guardFiles(system: System): void {
  // `open` is replaced on the native class from which `File` inherits, so it holds for every file
  // object, however the app came by it.
  const { File } = require('expo-file-system');
  const native = Object.getPrototypeOf(File.prototype);
  const { open } = native;
  native.open = function (this: { uri: string }, mode?: string) {
    const isForeign = items.some(({ uri }) => uri === this.uri);
    // An `open` without a mode is refused as well, because only an explicit 'r' counts as reading.
    if (system === 'android' && isForeign && mode !== 'r')
      throw new Error(`Missing 'WRITE' permission for accessing the file.`);
    return open.call(this, mode);
  };
}

/** Resets the gallery to the first photos and videos. */
export function fillGallery(system: System): void {
  items = [];
  fetched.clear();
  taken = 0;
  written = 0;
  // The list is walked from its end, since `keep` puts each item in front; that way the first
  // entry ends up as the newest again.
  for (const item of first.toReversed()) keep(system, item);
}

/** The next time the system's own gallery is asked, this is chosen. */
export function chooseNext(name: string): void {
  // Sorting is stable, so the named item moves to the front and the others keep their order. After
  // `chooseNext('dance.gif')` the picker finds the GIF before IMG_0004.HEIC. The new order holds
  // for every other look at the list too, and an unknown name changes nothing.
  items = items.toSorted((a, b) => Number(b.filename === name) - Number(a.filename === name));
}

/** Before Android 10 it tells no video's length, and on 10 no size but that of photos. */
function asAndroidKnows(item: Item) {
  // IMG_0003.MOV keeps its size here, while the GIF, the AVIF and the DNG come without width and
  // height.
  const size = /\.(jpe?g|heic|mov)$/i.test(item.filename) ? {} : { width: null, height: null };
  return { ...item, ...size, id: listedId(item.id), duration: null };
}

/** Both halves of the library, with what their native code answers. */
export function connectGallery(system: System): void {
  fillGallery(system);
  guardFiles(system);

  // Either right will do: the one to the photos or the smaller one to add to them.
  const mayAdd = () => {
    if (!accessTo('photos').granted && !accessTo('adding').granted)
      throw new Error('Missing MEDIA_LIBRARY permissions.');
  };
  const mayRead = () => {
    if (!accessTo('photos').granted) throw new Error('Missing MEDIA_LIBRARY permissions.');
  };
  /** iOS shows albums only to those who may see everything. */
  const mayReadAlbums = () => {
    // A member who shared only some photos has `granted` and still gets no albums.
    if (system === 'ios' && accessTo('photos').accessPrivileges !== 'all')
      throw new Error('MEDIA_LIBRARY permission is required to do this operation.');
  };
  // No album and 'Recents' both mean everything.
  const inAlbum = (album: string | undefined) =>
    items.filter((item) => album === undefined || album === 'Recents' || item.album === album);

  expoModules.ExpoMediaLibrary = {
    ...silent,
    MediaType: { audio: 'audio', photo: 'photo', video: 'video', unknown: 'unknown', all: 'all' },
    SortBy: { default: 'default', creationTime: 'creationTime' },
    async getAlbumsAsync({ includeSmartAlbums }: { includeSmartAlbums: boolean }) {
      await later();
      mayReadAlbums();
      // An album exists only through its items, and its title serves as its id.
      const own = [...new Set(items.map(({ album }) => album))];
      const all = system === 'ios' && includeSmartAlbums ? [...own, 'Recents'] : own;
      return all.map((title) => ({ id: title, title, assetCount: inAlbum(title).length }));
    },
    async getAssetsAsync(wanted: { first: number; album?: string; mediaType: string[] }) {
      await later();
      mayRead();
      // The caller says 'photo' where the items say 'image'.
      const kinds = wanted.mediaType.map((kind) => kind.replace('photo', 'image'));
      const found = inAlbum(wanted.album).filter(({ mediaType }) => kinds.includes(mediaType));
      const assets = found.slice(0, wanted.first);
      // The total is counted before the cut: of the five first pictures, `first: 2` returns two,
      // with a total of 5 and a next page.
      return { assets, totalCount: found.length, hasNextPage: found.length > assets.length };
    },
  };

  class Asset {
    constructor(readonly id: string) {}
    /**
     * Every question to an asset comes through here, so rights and existence are checked when it
     * is asked and not when the object is made.
     */
    private async item() {
      await later();
      // Without the right to the photos, an iPhone's asset counts as missing, and the error speaks
      // of no permission.
      const isSeen = system === 'android' || accessTo('photos').granted;
      // An asset answers to its own id and to the listed one, except on the card. There
      // `external_primary` names a place where the file isn't, so an id from a listing finds
      // nothing.
      const isIt = ({ id, album }: Item) =>
        id === this.id || (album !== CARD && listedId(id) === this.id);
      const item = isSeen && items.find(isIt);
      if (!item) throw new Error(`There is no asset ${this.id}.`);
      return item;
    }
    async getUri() {
      const { uri, filename, mediaType, ...size } = await this.item();
      fetched.add(filename);
      // Slow motion is written anew for each who asks.
      if (system === 'android' || mediaType === 'image') return uri;
      // Each request for an iPhone's video gets a new copy under the next number. The copy is
      // known without the part after `#`, so the address that is returned is longer than the
      // file's path.
      written += 1;
      const copy = `file:///cache/MediaLibraryUriExtractorDirectory/slowMoVideo-${written}.mov`;
      putPicture(copy, size);
      return `${copy}#YnBsaXN0MDDRAQ`;
    }
    getFilename = async () => (await this.item()).filename;
    async getInfo() {
      const item = await this.item();
      return { ...item, id: listedId(item.id) };
    }
    getShape = async () => sizeOf((await this.item()).uri);
    getDuration = async () => (await this.item()).duration;
    /**
     * Adds a file under the last part of its path, to 'Camera' if no album is given. It passes no
     * duration, so whatever is added counts as a picture. Android asks for no right here.
     */
    static async create(path: string, album?: Album) {
      await later();
      if (system === 'ios') mayAdd();
      if (room.isFull) throw new Error('No space left on device');
      const filename = path.slice(path.lastIndexOf('/') + 1);
      const { width, height } = sizeOf(path);
      const item = keep(system, { filename, width, height, album: album?.id ?? 'Camera' });
      return new Asset(item.id);
    }
  }

  class Album {
    constructor(readonly id: string) {}
    async getAssets() {
      await later();
      return inAlbum(this.id).map(({ id }) => new Asset(listedId(id)));
    }
    static async get(title: string) {
      await later();
      mayReadAlbums();
      // 'Recents' is never found this way, as no item carries it as its album.
      return items.some(({ album }) => album === title) ? new Album(title) : null;
    }
    static async create(title: string, paths: string[]) {
      mayReadAlbums();
      const album = new Album(title);
      // One after the other, so the last path becomes the newest. If one fails, those before it
      // stay in the gallery.
      for (const path of paths) await Asset.create(path, album);
      return album;
    }
  }

  // Collects its conditions call by call and applies them only in `exeForMetadata`. The setters
  // return nothing, so they can't be chained.
  class Query {
    private kind = '';
    private from = 0;
    /**
     * Without a limit the result is empty, because the cut then ends where it begins.
     */
    private most = 0;
    private where: string | undefined;
    private order: { key: string; ascending?: boolean }[] = [];

    eq(_field: 'mediaType', kind: string) {
      this.kind = kind;
    }
    orderBy(by: { key: string; ascending?: boolean }) {
      this.order.push(by);
    }
    offset(from: number) {
      this.from = from;
    }
    limit(most: number) {
      this.most = most;
    }
    album({ id }: Album) {
      this.where = id;
    }
    async exeForMetadata() {
      await later();
      const found = inAlbum(this.where).filter(({ mediaType }) => mediaType === this.kind);
      // Only the first order counts. The list is newest first already, so it is turned around
      // unless `ascending` is false.
      const [first] = this.order;
      const sorted = first?.ascending === false ? found : found.toReversed();
      // Android doesn't know when a picture was made that no camera took.
      const isUndated = ({ album }: Item) =>
        system === 'android' && first?.key === 'creationTime' && album === 'Downloads';
      // Undated pictures come last in either direction. For Android's pictures by creation time,
      // newest first, this gives IMG_0004, IMG_0001, IMG_0000, and then dance.gif and ghost.avif.
      const dated = [...sorted.filter((it) => !isUndated(it)), ...sorted.filter(isUndated)];
      // Cut after sorting, so that pages follow on from each other: offset 2 and limit 2 give
      // IMG_0000.DNG and dance.gif in that example.
      const listed = dated.slice(this.from, this.from + this.most);
      return system === 'ios' ? listed : listed.map(asAndroidKnows);
    }
  }

  expoModules.ExpoMediaLibraryNext = {
    ...silent,
    ...{ Asset, Album, Query },
    getPermissionsAsync: async () => accessTo('photos'),
    requestPermissionsAsync: (toAdd: boolean) => askFor(toAdd ? 'adding' : 'photos', system),
  };
}

/** Android may end the app while its camera is open, and tells the next one of the photo, once. */
export const camera = { endsApp: false, isOpen: false };

/** Nothing more can be put among the photos. */
export const room = { isFull: false };

/** Somebody takes a photo whenever the camera opens. */
export function connectCamera(system: System): void {
  const requestCameraPermissionsAsync = () => askFor('camera', system);
  expoModules.ExpoCamera = {
    ...silent,
    requestCameraPermissionsAsync,
    getCameraPermissionsAsync: async () => accessTo('camera'),
  };
  const takePhoto = () => {
    taken += 1;
    const size = { width: 3024, height: 4032 };
    const uri = `file:///cache/ImagePicker/taken-${taken}.jpg`;
    putPicture(uri, size);
    return { canceled: false, assets: [{ uri, type: 'image', ...size }] };
  };
  // The mark is cleared as it is read, so a second question gets null. The photo is made only now,
  // for the app that asks.
  const getPendingResultAsync = async () => {
    const isLost = camera.isOpen;
    camera.isOpen = false;
    return isLost ? takePhoto() : null;
  };
  expoModules.ExponentImagePicker = {
    requestCameraPermissionsAsync,
    ...(system === 'android' && { getPendingResultAsync }),
    /** The system's own gallery shows everything, and gives the app a copy of what is chosen. */
    async launchImageLibraryAsync({ mediaTypes }: { mediaTypes: string[] }) {
      // The app goes to the background, and a timer brings it back 5 ms later. The choice is
      // returned without waiting for that, so it can arrive before the app is in front again.
      if (system === 'android') await leaveApp();
      const kind = mediaTypes[0] === 'videos' ? 'video' : 'image';
      // No right is needed for the picker. The first item of the kind is taken, which is the
      // newest unless `chooseNext` moved another one up, and with none it looks as if somebody
      // canceled.
      const item = items.find(({ mediaType }) => mediaType === kind);
      if (system === 'android') setTimeout(openApp, 5);
      if (!item) return { canceled: true, assets: null };
      const { filename, width, height, duration } = item;
      chosen += 1;
      const [type = ''] = /\.\w+$/.exec(filename) ?? [];
      // Android calls each picture a JPEG that it doesn't know.
      const isUnknown = system === 'android' && /heic|avif|dng/i.test(type);
      // IMG_0004.HEIC becomes `chosen-1.jpeg` on Android and `chosen-1.HEIC` on an iPhone, if it
      // is the first choice. The ending of the copy therefore doesn't prove its format, while
      // `fileName` keeps the original name.
      const uri = `file:///cache/ImagePicker/chosen-${chosen}${isUnknown ? '.jpeg' : type}`;
      putPicture(uri, item, filename);
      const asset = { uri, type: kind, width, height, duration, fileName: filename };
      return { canceled: false, assets: [asset] };
    },
    async launchCameraAsync({ quality = 1 }: { quality?: number }) {
      await later();
      if (!accessTo('camera').granted) throw new Error('User rejected permissions');
      // Quality is 1 when none is given, so on an iPhone the caller has to ask for less
      // explicitly.
      if (system === 'ios' && quality === 1)
        throw new Error('An iPhone writes such a photo thrice as large as it took it.');
      if (system === 'android') await leaveApp();
      // The mark outlives the app that opened the camera. Its own promise never settles, and the
      // next app gets the photo through `getPendingResultAsync`.
      camera.isOpen = camera.endsApp;
      if (camera.endsApp) return new Promise(() => {});
      if (system === 'android') setTimeout(openApp, 5);
      return takePhoto();
    },
  };
}
