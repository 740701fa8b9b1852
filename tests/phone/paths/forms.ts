import { find, findText, goBack, isGone, swipeBack, system, tap } from '../phone';

const leave = system === 'ios' ? swipeBack : goBack;
const SPAM = 'It is spam or unwanted commercial content';

export const paths = {
  async 'who leaves a form with changes is asked first'() {
    await tap('More options');
    await tap(/^Report/);
    await tap(SPAM);
    await leave();
    await findText('Are you sure you want to discard your unsaved changes?');
    await tap('No');
    await find(SPAM);
    await leave();
    await tap('Yes');
    await isGone(SPAM);
    await find(/^Open menu/);
  },
};
