import {
  allowInSettings,
  asStaff,
  enterPassword,
  find,
  findText,
  goBack,
  hear,
  isGone,
  openLink,
  pay,
  showCode,
  signIn,
  signOut,
  tap,
} from '../phone';
import { takeBack } from '../putBack';

export const paths = {
  async 'a member sends a friend a gift, who takes it'() {
    takeBack('staff', 'Avatar_Frame/802');
    await tap(/^Open menu/);
    await tap('Backpack');
    await tap('Open Shop');
    await tap(/^Avatar frame, Golden Hour/i);
    await tap('Gift this to a friend');
    await tap(/@staff$/);
    await pay('Gift for 550 Coins');
    await tap('Purchase');
    await hear('Your gift was sent to @staff');
    await goBack();
    await goBack();
    await goBack();
    await asStaff(async () => {
      await tap(/^Open menu/);
      await tap('Backpack');
      await tap('Golden Hour, a gift from @demo');
      await tap('Accept');
      await findText('New avatar frame!');
      await tap('Close');
      await isGone('Golden Hour, a gift from @demo');
      await goBack();
      await goBack();
    });
  },

  async 'a stranger opens the link of a key, signs in and redeems it; its card is worth nothing then'() {
    const link = '/x/claim/LAMP-IS-ON';
    takeBack('creator', 'Background/822');
    await signOut();
    await openLink(link);
    await enterPassword('creator');
    await tap('Claim');
    await hear('This key was successfully claimed by you!');
    await tap('Close');
    await isGone('Close');

    await tap(/^Open menu/);
    await tap('Backpack');
    await tap('Open Shop');
    // An earlier path may have allowed the camera.
    await allowInSettings({ camera: 'none' });
    await tap('Scan a QR code');
    await find('Update camera permissions');
    await allowInSettings({ camera: 'all' });
    await showCode(`${process.env.EXPO_PUBLIC_SITE_URL}${link}`);
    await findText('This key was already claimed.');
    await tap('Close');
    await goBack();
    await goBack();
    await goBack();
    await signOut();
    await signIn();
  },
};
