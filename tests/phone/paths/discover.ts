import { find, goBack, isGone, submit, tap, type } from '../phone';

export const paths = {
  async 'a member wanders from Discover into a realm'() {
    await tap('Discover');
    await tap('Cozy Games');
    await find(/^(Follow|Following, unfollow) Cozy Games$/);
    await goBack();
    await tap(/^Home/);
  },

  async 'one search finds people, games and communities'() {
    await tap('Discover');
    await tap('Search');
    await type('Search...', 'jam');
    await submit('Search...');
    await find(/^Communities, \d/);
    await tap(/^Communities/);
    await find(/^Leeds Game Jammers/);
    await tap(/^Games/);
    await find(/^Soup Opera/);
    await goBack();
    await isGone(/^Soup Opera/);
    await tap(/^Home/);
  },
};
