import { carry, find, findText, goBack, isGone, names, openPage, site, tap } from '../phone';

const POND_LIFE = 651;

export const paths = {
  async 'a member opens a pack, and looks up where its stickers come from'() {
    const { world } = site.site;
    if (!world.owns(1, 'Sticker_Pack', POND_LIFE)) world.give(1, 'Sticker_Pack', POND_LIFE);
    await tap(/^Open menu/);
    await tap('Backpack');
    await tap('Pond Life');
    await tap('Open pack');
    await find(/^You got /);
    await isGone(/^You got /);
    await isGone('Pond Life');
    await goBack();
    // As if they had nothing yet, and got their first things in the shop.
    const nothing = { payload: { users: [] } };
    site.site.faults = [{ match: '/inventory-collection', body: nothing, times: 1 }];
    await tap('Veskydex');
    await tap('Get some cool stuff from the shop!');
    await goBack();
    await tap('@creator');
    await tap(/^Frog \(Approved\)/);
    await findText('Mastery');
    await goBack();
    await goBack();
    await goBack();
    await goBack();
  },

  async 'a member sees the stickers of a post'() {
    await tap(/^Place a sticker/);
    await find(/, \d+ left$/);
    await openPage(() => require('@/routes/back').requestBack());
    await isGone(/, \d+ left$/);
  },

  async 'a member places a sticker without dragging it'() {
    await tap(/^Place a sticker/);
    await tap(/, [1-9]\d* left$/);
    await find(/, ready to be placed$/);
    const [ghost = ''] = names(/, ready to be placed$/);
    await tap('Place sticker');
    await isGone('Place sticker');
    await find(ghost.replace(', ready to be placed', ''));
  },

  async 'a member drags a sticker onto a post, and another one further on'() {
    await tap(/^Place a sticker/);
    await carry(/, [1-9]\d* left$/, 78, 211);
    await placeAt(78, 211);
    await tap(/^Place a sticker/);
    await carry(/, [1-9]\d* left$/, 78, 211);
    await carry(/, ready to be placed$/, 200, 300);
    await placeAt(200, 300);
  },
};

/** Places the sticker that is out, and expects the site to hear of this point of the screen. */
async function placeAt(x: number, y: number): Promise<void> {
  await tap('Place sticker');
  await isGone('Place sticker');
  const sent = site.site.requests.findLast(({ path }) => path.endsWith('/stickers/place'));
  expect(sent?.body).toMatchObject({ positionX: x / 390, positionY: y / 844 });
}
