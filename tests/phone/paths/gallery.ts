import { catchUp } from '../../../demo-site/site/due';
import { chooseNext, fetched, fillGallery, items } from '../device/gallery';
import { clearCaches, copies, decoded } from '../device/pictures';
import { answers, forgetRights, questions } from '../device/rights';
import { awake } from '../device/screen';
import {
  allowInSettings,
  find,
  findText,
  goBack,
  isGone,
  lookElsewhere,
  openPage,
  show,
  site,
  system,
  tap,
  until,
  write,
} from '../phone';

const REFUSED = "You haven't given us permission to view your device's media.";

const openProfileSettings = () =>
  openPage(() => require('@/pages/settings').openProfileSettingsPage());

/** The site has got as many files there, and the app knows. */
async function findUploads(place: string, count: number): Promise<string[]> {
  const files = await until(`${count} files for ${place}`, () => {
    const uploads = site.site.requests.filter(({ path }) => path.includes(place));
    const names = uploads.flatMap(
      ({ body }) => (body as { file?: { name: string } }).file?.name ?? [],
    );
    return names.length === count && names;
  });
  await isGone(/^Upload(ing|$)/);
  return files;
}

/** The phone as it was before anybody took a photo or allowed anything. */
function beginAnew() {
  fillGallery(system);
  clearCaches();
  forgetRights();
  site.site.requests.length = 0;
}

export const paths = {
  async 'a refused gallery says so, and opens once the settings allow it'() {
    beginAnew();
    Object.assign(answers, { photos: 'none' });
    await openProfileSettings();
    await tap('Upload a picture');
    await findText(REFUSED);
    await tap('Open device settings');
    await allowInSettings({});
    await allowInSettings({ photos: 'limited' });
    await findText(REFUSED);
    expect(questions.photos).toBe(1);
    await tap('Take a photo');
    await findUploads('/dash/avatar/', 1);
    await tap('Upload a picture');
    await findText(REFUSED);
    expect(questions.photos).toBe(1);
    await tap('Close');

    await allowInSettings({ photos: 'none' });
    for (const [adding, count] of [
      ['none', 2],
      ['all', 3],
    ] as const) {
      const known = items.length;
      await allowInSettings({ adding });
      await tap('Upload a picture');
      await findText(REFUSED);
      await tap('Take a photo');
      await findUploads('/dash/avatar/', count);
      // Android lets every app add photos.
      const isKept = system === 'android' || adding === 'all';
      expect(items).toHaveLength(isKept ? known + 1 : known);
    }

    await tap('Upload a picture');
    await findText(REFUSED);
    await allowInSettings({ photos: 'all' });
    await find('Photo 1');
    await tap('Close');
    await goBack();
    await find(/^Open menu/);
  },

  async 'who allows no photos, or only some, posts a picture and a video all the same'() {
    const choices = [
      ['none', 'Add Image', 'IMG_0004.HEIC', /^IMG_0004.jpg$/],
      ['limited', 'Add Image', 'ghost.avif', /^ghost.png$/],
      ['limited', 'Add Video', 'IMG_0003.MOV', /.MOV$/],
    ] as const;
    for (const [photos, button, chosen, sent] of choices) {
      beginAnew();
      chooseNext(chosen);
      Object.assign(answers, { photos });
      await tap('Post');
      await write('Just this one');
      await tap(button);
      await findText(REFUSED);
      await tap('Choose files');
      await tap('1 Confirm');
      expect((await findUploads('/add-', 1))[0]).toMatch(sent);
      // Only the small picture stays that the page shows.
      expect(copies()).toHaveLength(1);
      expect(decoded.size).toBe(0);
      await tap('Publish');
      await findText(/^Your post (was published|is processing)/);
      const { media, videos } = [...site.site.world.posts.values()].at(-1) ?? {};
      expect([media, videos].flat()).toHaveLength(1);
      await find(/^Open menu/);
    }
  },

  async 'an app that may never read the gallery lets the system ask, and asks for no right'() {
    if (system === 'ios') return;
    beginAnew();
    process.env.EXPO_PUBLIC_SYSTEM_PHOTO_PICKER = '1';
    await openProfileSettings();
    await tap('Upload a picture');
    await tap('1 Confirm');
    await findUploads('/dash/avatar/', 1);
    expect(questions.photos).toBe(0);
    delete process.env.EXPO_PUBLIC_SYSTEM_PHOTO_PICKER;
    await goBack();
    await find(/^Open menu/);
  },

  async 'pictures of the gallery are published with a photo that is taken for them'() {
    beginAnew();
    await tap('Post');
    await write('All of them');
    await tap('Add Image');
    for (const name of ['Photo 1', 'Photo 4', 'Photo 5']) await tap(name);
    await tap('3 Confirm');
    // The site refuses HEIC, RAW and AVIF, and a ghost has no black ground.
    const sent = ['IMG_0000.jpg', 'IMG_0004.jpg', 'ghost.png'];
    expect((await findUploads('/add-media/', 3)).toSorted()).toEqual(sent);
    await tap('Add Image');
    await tap('Take a photo');
    await findUploads('/add-media/', 4);
    expect(decoded.size).toBe(0);
    expect(copies()).toEqual([]);
    expect(items[0]).toMatchObject({ filename: 'taken-1.jpg', album: 'Quorvel' });
    if (system === 'ios')
      expect([...fetched].toSorted()).toEqual([
        ...['IMG_0000.DNG', 'IMG_0004.HEIC', 'dance.gif', 'ghost.avif', 'taken-1.jpg'],
      ]);
    await tap('Publish');
    await findText('Your post was published.');
    expect([...site.site.world.posts.values()].at(-1)?.media).toHaveLength(4);
    await find(/^Open menu/);
  },

  async 'a video of the gallery is published alone, though somebody leaves the app meanwhile'() {
    beginAnew();
    await tap('Post');
    await write('It moves');
    await tap('Add Video');
    await tap(/^Video, /);
    site.site.faults = [{ match: '/add-video/', delayMs: 2000, times: 1 }];
    await tap('1 Confirm');
    await until('the upload', () =>
      site.site.requests.some(({ body, path }) => body && path.includes('/add-video/')),
    );
    expect([...awake]).toContain('quorvel');
    await lookElsewhere();
    const film = system === 'ios' ? 'slowMoVideo-1.mov' : 'IMG_0003.MOV';
    expect(await findUploads('/add-video/', 2)).toEqual([film, film]);
    expect([...awake]).not.toContain('quorvel');
    expect(copies()).toEqual([]);
    await tap('Publish');
    await findText('Your post is processing. It will appear when it is done.');
    const post = [...site.site.world.posts.values()].at(-1);
    expect(post?.videos).toHaveLength(1);
    await lookElsewhere(() => {
      if (post?.preparing) post.preparing.started_on = 1;
      catchUp(site.site);
    });
    await findText('Your post was published!');
    await find(/^Open menu/);
  },

  async 'a member gets another face, and cuts it'() {
    beginAnew();
    await openProfileSettings();
    await tap('Upload a picture');
    // The newest but one, wherever it came from.
    await tap('GIF 2');
    await tap('1 Confirm');
    await tap('Crop the picture');
    await show('Picture to crop');
    await tap('Crop');
    await find('Crop the picture');
    const { avatar } = site.site.world.users.get(1) ?? {};
    expect(avatar).toMatchObject({ width: 320, crop: [40, 0, 280, 240] });
    await goBack();
    await find(/^Open menu/);
  },
};
