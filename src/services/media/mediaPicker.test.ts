/*
 * Covers the way of a picked file from the album to the upload: the limits it is held against, its
 * place in the selection, and the rewriting of pictures. Most of the picker tests build a gallery
 * on a pretend device, start it, and then read its selection. Promises that a test resolves by
 * hand stop the code midway, so that the state during a wait can be checked too.
 */
import { chosenAlbum } from '@/platform/chosenAlbum';
import type { DeviceGallery, GalleryAsset } from '@/platform/gallery';
import * as gallery from '@/platform/gallery';
import { MediaGallery, type PickedMediaFile } from './MediaGallery';
import { pickedImageResize } from './pickedImageResize';
import {
  fitWithinMaxSize,
  type MediaPickerOptions,
  missedRequirements,
} from './pickerRequirements';

// Resizing is the one function this replacement offers, so whatever else is taken from the module
// at run time would be undefined.
jest.mock('@/platform/gallery', () => ({ resizePicture: jest.fn() }));
const resizePicture = jest.mocked(gallery.resizePicture);

/**
 * It has no name and its first six bytes are zeros, so the check for a GIF reads the bytes and
 * says no.
 */
const asset = (fields: Partial<GalleryAsset> = {}): GalleryAsset => ({
  id: '1',
  kind: 'image',
  width: 4000,
  height: 3000,
  duration: 0,
  preview: 'x',
  file: async () => ({ name: 'a.png', uri: 'file:///a.png' }),
  firstBytes: async () => new Uint8Array(6),
  size: async () => 100,
  ...fields,
});

// The wide picture of 3000 by 100 shows why the least height is checked after scaling: at a width
// of 1000 it would be about 33 high, under the 50 asked for. A picture 50 wide, with a minimum of
// 60 and a maximum of 10, reports just that it is too small.
test.each<[string, Partial<GalleryAsset>, boolean, MediaPickerOptions, string[]]>([
  ['nothing asked', {}, false, {}, []],
  ['larger than allowed is scaled', {}, false, { maxWidth: 1000 }, []],
  ['a GIF is not', {}, true, { maxWidth: 1000 }, ['Dimensions too large']],
  [
    'scaled below the least height',
    { width: 3000, height: 100 },
    false,
    { maxWidth: 1000, minHeight: 50 },
    ['Dimensions too large'],
  ],
  ['too small', { width: 50 }, false, { minWidth: 60, maxWidth: 10 }, ['Dimensions too small']],
  ['no measures, no ratio', { width: 0 }, false, { minAspectRatio: 2 }, []],
  ['too high', {}, false, { minAspectRatio: 2 }, ['Ratio too small']],
  ['just long enough', { kind: 'video', duration: 60 }, false, { maxDuration: 60 }, []],
  ['too long', { kind: 'video', duration: 61 }, false, { maxDuration: 60 }, ['Length too long']],
])('%s', (_what, fields, isGif, options, texts) => {
  expect(missedRequirements(asset(fields), isGif, options)).toEqual(texts);
});

test('pictures keep their shape when they are made smaller', () => {
  // The factor is 1920 / 4000 = 0.48, and 3000 * 0.48 = 1440. A picture exactly as large as the
  // limits needs no scaling, hence null below.
  expect(fitWithinMaxSize(asset(), { maxWidth: 1920 })).toEqual({ width: 1920, height: 1440 });
  expect(fitWithinMaxSize(asset(), { maxWidth: 4000, maxHeight: 3000 })).toBeNull();
});

/**
 * The album that holds everything comes second here, so a test can see that the gallery moves it
 * to the front and opens it.
 */
const deviceOf = (items: GalleryAsset[], asksSystem = false): DeviceGallery => ({
  asksSystem,
  hasAccess: async () => true,
  requestAccess: async () => true,
  albums: async () => [
    { id: 'b', name: 'B', holdsAll: false, count: 0, itemAt: async () => null },
    {
      id: 'a',
      name: 'All',
      holdsAll: true,
      count: items.length,
      itemAt: async (index) => items[index] ?? null,
    },
  ],
  chooseFiles: async () => chosenAlbum(items, async (item) => item),
  capturePhoto: async () => null,
  savePhoto: async () => asset(),
});

/**
 * Starting has to finish before the open folder is read, as it is null until then. Two items fill
 * the selection.
 */
async function openGallery(items: GalleryAsset[], options = {}, asksSystem = false) {
  const opened = new MediaGallery({
    fileType: items[0]?.kind ?? 'image',
    device: deviceOf(items, asksSystem),
    maxCount: 2,
    options,
  });
  await opened.start();
  const folder = opened.openFolder.peek();
  if (!folder) throw new Error('No album is open.');
  return { opened, folder, ids: () => opened.selection.peek().map((file) => file.asset.id) };
}

test('chooses, gives back, and never more than asked for', async () => {
  const { opened, folder, ids } = await openGallery(['1', '2', '3'].map((id) => asset({ id })));
  expect(folder.name).toBe('All');
  // Items 1 and 2 fill both places, 3 is turned away, and the second tap on 1 gives it back, which
  // leaves 2.
  for (const index of [0, 1, 2, 0]) {
    const item = await opened.inspect(folder, index);
    if (item) await opened.toggleAssetSelection(folder, item);
  }
  expect(ids()).toEqual(['2']);
});

test('a video that is too large says so once it is tapped', async () => {
  const { opened, folder, ids } = await openGallery([asset({ kind: 'video' })], {
    maxFilesize: 99,
  });
  // Inspecting doesn't open the file, so no error is known yet. The tap finds 100 bytes against a
  // limit of 99.
  const item = await opened.inspect(folder, 0);
  expect(item && (await opened.toggleAssetSelection(folder, item))).toBe(false);
  expect(item?.errors.peek()).toEqual(['Filesize too large']);
  expect(ids()).toEqual([]);
});

test('a video that has to be fetched first says so, and is chosen once', async () => {
  let arrive: (bytes: number) => void = () => {};
  // The size stays unknown until the test calls arrive, which keeps the video in its opening
  // state.
  const size = jest.fn(() => new Promise<number>((done) => (arrive = done)));
  const { opened, folder, ids } = await openGallery([asset({ kind: 'video', size })], {
    maxFilesize: 99,
  });
  const item = await opened.inspect(folder, 0);
  if (!item) throw new Error('There is no video.');
  const chosen = opened.toggleAssetSelection(folder, item);
  // A timer runs after the promise callbacks that are already due, so the first tap has come as
  // far as asking for the size.
  await new Promise((done) => setTimeout(done));
  expect(item.isOpening.peek()).toBe(true);
  // A tap while the file is opening changes nothing: without that, the size would be asked for
  // twice.
  await opened.toggleAssetSelection(folder, item);
  arrive(9);
  expect(await chosen).toBe(true);
  expect([item.isOpening.peek(), ids(), size.mock.calls.length]).toEqual([false, ['1'], 1]);
});

test('files picked in the system dialog are chosen, as far as they fit', async () => {
  const items = [asset({ id: 'small', width: 5 }), ...['1', '2', '3'].map((id) => asset({ id }))];
  // The first item is 5 wide and fails the minimum of 10. It takes no place, so 1 and 2 are chosen
  // and 3 comes too late.
  expect((await openGallery(items, { minWidth: 10 }, true)).ids()).toEqual(['1', '2']);
});

test('nobody goes on with only a part of what they chose, the first time or again', async () => {
  let describeSecond = () => {};
  const describe = async (id: string) => {
    // Holding back the second file stops the gallery with one item chosen, the moment at which it
    // must not call itself ready.
    if (id === '2') await new Promise<void>((done) => (describeSecond = done));
    return asset({ id });
  };
  const chooseFiles = async () => chosenAlbum(['1', '2'], describe);
  const device = { ...deviceOf([], true), chooseFiles };
  const opened = new MediaGallery({ fileType: 'image', device, options: {} });
  const state = () => [opened.selection.peek().length, opened.isReady.peek()];
  const albums = new Set<string | undefined>();
  for (const choose of [() => opened.start(), () => opened.chooseFiles()]) {
    // Both rounds bring the same ids, and choosing works by toggling: items left from the first
    // round would be taken out by the second.
    opened.selection.set([]);
    const chosen = choose();
    await new Promise((done) => setTimeout(done));
    expect(state()).toEqual([1, false]);
    describeSecond();
    await chosen;
    expect(state()).toEqual([2, true]);
    albums.add(opened.openFolder.peek()?.id);
  }
  // Choosing the same files again must still give an album with an id of its own.
  expect(albums.size).toBe(2);
});

test('a file that cannot be read is not chosen', async () => {
  // Without a preview a file counts as unreadable. It is passed over, and the search goes on to
  // the next.
  const items = [asset({ id: 'text', preview: null }), asset({ id: '1' })];
  expect((await openGallery(items, {}, true)).ids()).toEqual(['1']);
});

test('people choose before the site has said what it takes', async () => {
  let say: (limits: MediaPickerOptions) => void = () => {};
  const limits = new Promise<MediaPickerOptions>((resolve) => {
    say = resolve;
  });
  const device = deviceOf([asset({ id: 'small', width: 5 }), asset({ id: '1' })], true);
  const chooseFiles = jest.spyOn(device, 'chooseFiles');
  const opened = new MediaGallery({ fileType: 'image', device, options: limits });
  const started = opened.start();
  await new Promise((done) => setTimeout(done));
  // The dialog is open although the limits are still pending: inspecting the items is what waits
  // for them.
  expect(chooseFiles).toHaveBeenCalled();
  say({ minWidth: 10 });
  await started;
  expect(opened.selection.peek().map((file) => file.asset.id)).toEqual(['1']);
});

describe('making pictures ready', () => {
  const picked: PickedMediaFile = {
    folder: null,
    asset: asset(),
    isGif: false,
    targetSize: { width: 400, height: 300 },
  };
  const smaller = { file: { name: 'a.jpg' }, width: 400, height: 300, bytes: 10 };

  // The GIF and the video keep a target size, so this also shows that their kind outweighs it.
  test.each([
    ['a picture within the limits', { ...picked, targetSize: null }],
    ['a GIF', { ...picked, isGif: true }],
    ['a video', { ...picked, asset: asset({ kind: 'video' as const }) }],
  ])('%s goes out as it is', async (_what, file) => {
    expect(await pickedImageResize(file)).toEqual({ name: 'a.png', uri: 'file:///a.png' });
  });

  test.each(['IMG_1.HEIC', 'IMG_2.DNG', 'ghost.avif'])(
    '%s, which the site would refuse, is written anew, as large as it is',
    async (name) => {
      resizePicture.mockResolvedValue(smaller);
      // There is no target size, so the ending of the name is the sole reason to rewrite, and the
      // picture's own measures are passed on.
      const photo = asset({ file: async () => ({ name, uri: `file:///${name}` }) });
      expect(await pickedImageResize({ ...picked, asset: photo, targetSize: null })).toBe(
        smaller.file,
      );
      expect(resizePicture.mock.lastCall?.[1]).toMatchObject({ width: 4000, height: 3000 });
    },
  );

  test('two at a time, each with ten seconds of its own', async () => {
    jest.useFakeTimers();
    const finish: (() => void)[] = [];
    resizePicture.mockImplementation(
      () => new Promise((resolve) => finish.push(() => resolve(smaller))),
    );
    // Turning a failure into its message lets all three results be compared together, where one
    // rejection would end the wait for the rest.
    const results = [1, 2, 3].map(() => pickedImageResize(picked).catch((error) => error.message));
    await jest.advanceTimersByTimeAsync(9_000);
    expect(finish).toHaveLength(2);
    finish[0]?.();
    await jest.advanceTimersByTimeAsync(9_000);
    // Ending the first at 9 seconds lets the third begin. At 18 seconds the second is past its
    // ten, while the third has used nine, as its time runs from its own start and not from when it
    // queued.
    expect(finish).toHaveLength(3);
    finish[2]?.();
    expect(await Promise.all(results)).toEqual([
      smaller.file,
      'Your file took too long to process.',
      smaller.file,
    ]);
    jest.useRealTimers();
  });
});
