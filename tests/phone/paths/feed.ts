import { find, flickUp, names, until } from '../phone';

export const paths = {
  async 'a flick shows the next post'() {
    await find(/'s profile$/);
    const [author] = names(/'s profile$/);
    await flickUp(/'s profile$/);
    await until('another author', () => names(/'s profile$/)[0] !== author);
  },
};
