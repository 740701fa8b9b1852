import { find, findText, goBack, isGone, tap } from '../phone';

export const paths = {
  async 'a member reads what happened, and goes there'() {
    await tap(/^Notifications/);
    await tap(/incoming friend request/);
    await findText('Friend Requests');
    await goBack();
    await tap('Filter');
    await tap('Clear all');
    await tap('Apply');
    await findText("You don't have any notifications yet...");
    await tap('Clear filters');
    await isGone('Clear filters');
    await find(/'s profile$/);
    await tap(/^Home/);
  },
};
