import { closeSheet, find, findText, goBack, isGone, site, tap } from '../phone';

export const paths = {
  async 'a member takes on a quest, and collects what it brings'() {
    const { quests, questProgress } = site.site.world;
    for (const { id, title } of quests.values())
      if (title === 'Sign the Guest Book') questProgress.delete(`1/${id}`);
    await tap(/^Open menu/);
    await tap(/^Quests/);
    await tap(/^Sign the Guest Book/);
    await tap('Accept quest');
    await findText('Quest Started');
    await closeSheet();
    await find('Reward to collect');
    await tap('Collect rewards');
    await findText('Your Rewards');
    await closeSheet();
    // The pack that it brought waits to be opened.
    await find('Open pack');
    await tap('Close');
    await isGone('Open pack');
    await isGone('Collect rewards');
    await goBack();
    await goBack();
    await goBack();
  },
};
