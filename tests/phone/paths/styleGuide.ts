import {
  asStaff,
  choose,
  find,
  findText,
  goBack,
  isGone,
  names,
  noText,
  openStyleGuide,
  tap,
} from '../phone';

/** Each page of shared views with something that stands at its end. */
const pages = {
  Sections: 'Dec 25, 2026',
  People: 'Own color',
  Places: 'Realms in other colors',
  Games: 'Trophies somebody earned',
  Stickers: 'Join in',
  Gestures: 'A hand of cards',
};

export const paths = {
  async 'every shared view draws'() {
    await asStaff(async () => {
      await openStyleGuide();
      for (const [page, last] of Object.entries(pages)) {
        await tap(page);
        await findText(last);
        noText('Something went wrong.');
      }
      await goBack();
      await isGone('Stickers');
      await find(/^Open menu/);
    });
  },

  async 'a screen reader puts things in another order'() {
    await asStaff(async () => {
      await openStyleGuide();
      await tap('Gestures');
      await choose('Move General', 'Move General on');
      expect(names(/^Move (General|Fan art)$/)).toEqual(['Move Fan art', 'Move General']);
      await goBack();
      await find(/^Open menu/);
    });
  },
};
