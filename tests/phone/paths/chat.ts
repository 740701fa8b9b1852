import { findText, goBack, tap } from '../phone';

export const paths = {
  async 'a member reads a group chat and looks who is in it'() {
    await tap(/^Friends/);
    await tap(/^Tiny Jam 27/);
    await findText('My cat has left the building.');
    await tap('Chat settings');
    await tap(/^View all members/);
    await findText('Group Members');
    await goBack();
    await findText('Group Settings');
    await goBack();
    await findText('My cat has left the building.');
    await goBack();
    await tap(/^Home/);
  },
};
