import { as, findText, goBack, tap, write } from '../phone';

export const paths = {
  async 'a creator thanks a supporter'() {
    await as('creator', async () => {
      await tap(/^Open menu/);
      await tap('Creator HUD');
      await tap('Supporters');
      await tap('Say thanks');
      await write('Your frog made my day.');
      await tap('Send message');
      await findText('Your frog made my day.');
      await findText('Message sent');
      await goBack();
      await goBack();
      await goBack();
    });
  },
};
