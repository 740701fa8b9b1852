import { plainText } from '../../../demo-site/world/documents';
import { as, findText, goBack, site, tap, write } from '../phone';

const THANKS = 'Your frog made my day.';

export const paths = {
  async 'a creator thanks a supporter'() {
    for (const support of site.site.world.support.values())
      if (plainText(support.thanks?.content ?? null) === THANKS) support.thanks = null;
    await as('creator', async () => {
      await tap(/^Open menu/);
      await tap('Creator HUD');
      await tap('Supporters');
      await tap('Say thanks');
      await write(THANKS);
      await tap('Send message');
      await findText(THANKS);
      await findText('Message sent');
      await goBack();
      await goBack();
      await goBack();
    });
  },
};
