import { find, findText, goBack, isGone, openLink, openPage, tap, tapTwice } from '../phone';
import { unfollow, unfriend } from '../putBack';

export const paths = {
  async 'people ask somebody to be friends, take it back, and follow them'() {
    unfollow('lotte');
    await openLink('/@lotte');
    await tap('More Options');
    await tap('Send Friend Request');
    await findText(/A friend request has been sent to lotte/);
    await tap('More Options');
    await tap('Cancel Friend Request');
    await findText('Successfully canceled friend request to this user.');
    await tapTwice('Follow Lotte', 'Following, unfollow Lotte');

    await tap('About');
    await findText('✨ QA by day, chaos by night ✨');
    await goBack();
    await tap(/Followers$/);
    await find(/^Follow(ing)?, /);
    await goBack();
    await find('Following, unfollow Lotte');
    await goBack();
    await find(/^Open menu/);
  },

  async 'a friend request is answered'() {
    unfriend('foxglove');
    await openPage(() => require('@/pages/profiles').openFriendRequestsPage());
    await tap('Accept Fox Glove');
    await tap('Yes');
    await findText('You are now friends with Fox Glove');
    await isGone('Accept Fox Glove');
    await goBack();
    await find(/^Open menu/);
  },
};
