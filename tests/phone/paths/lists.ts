import { asStaff, find, findText, goBack, isGone, openPage, tap } from '../phone';

export const paths = {
  async 'a page under a folding header shows one tab after the other, and opens a tile'() {
    await asStaff(async () => {
      await openPage(() => require('@/pages/developer').openStyleGuideFoldingPage());
      const tile = 'Pixel Pia: The pond at night';
      await find(tile);
      await tap('Draft Posts');
      await findText('You have no draft posts.');
      await isGone(tile);
      await tap('Liked Posts');
      await findText('Liked 0');
      await tap('Posts');
      await tap(tile);
      await find("Pixel Pia's profile");
      await goBack();
      await find(tile);
      await goBack();
      await find(/^Open menu/);
    });
  },
};
