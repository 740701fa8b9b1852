import { find, findText, hear, isGone, tap, type, write } from '../phone';

export const paths = {
  async 'an article is written, and written again'() {
    await tap('Post');
    for (const text of ['There was a gull.', 'There was a gull with a plan.']) {
      await tap(/^Article/);
      await findText('Post Article');
      await write(text);
      await tap('Save');
      await isGone('Save');
    }
    await tap('Close');
    await tap('Yes');
    await isGone('Add Image');
  },

  async 'a post is begun, gets a poll and friends only, and is left'() {
    await tap('Post');
    await tap('Poll');
    await type('Choice 1', 'Yes');
    await tap('Save');
    await hear('Polls need at least 2 choices filled out.');
    await type('Choice 2', 'No');
    await tap('Save');
    await find('Poll, added');
    await tap('Extras');
    await tap('Friends only');
    await tap('Save');
    await isGone('Friends only');
    await tap('Close');
    await findText('Are you sure you want to discard your unsaved changes?');
    await tap('Yes');
    await isGone('Add Image');
    await find(/^Open menu/);
  },
};
