import { find, findText, goBack, tap } from '../phone';

export const paths = {
  async 'a member takes on a quest, and collects what it brings'() {
    await tap(/^Open menu/);
    await tap('Quests, something new');
    await tap('Sign the Guest Book, new');
    await tap('Accept quest');
    await tap('Collect rewards');
    await findText('100%').catch(() => find('Done'));
    await goBack();
    await goBack();
    await goBack();
  },
};
