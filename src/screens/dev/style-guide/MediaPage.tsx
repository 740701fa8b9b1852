/*
 * Tries out the media picker and the image forms. Each entry of pickers becomes a button that
 * opens the picker with its own limits or its own state of the gallery, and what was picked is
 * dropped. The forms work on the current user and are left out while there is none.
 */
import { SquareImageForm } from '@/content/media/forms/SquareImageForm';
import { WideImageForm } from '@/content/media/forms/WideImageForm';
import { openMediaPicker } from '@/content/media/picker/openMediaPicker';
import { AvatarHeaderBanner } from '@/content/user/AvatarHeaderBanner';
import { currentUserRef } from '@/models/currentUser';
import { AppButton } from '@/ui/button/AppButton';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { GuideRow, GuideSection } from './GuideSection';
import { madeUpGallery } from './madeUpGallery';

/**
 * Shared by the entries for several pictures and for videos; the others go without these limits.
 */
const options = { minWidth: 400, minHeight: 400, maxWidth: 1200, maxDuration: 60 };

/**
 * The keys are both button labels and React keys, and their order is the order on screen. The
 * values are functions, so a gallery is made at each press and not when the module loads. The last
 * entry passes no device, and the section's note relies on its being last.
 */
const pickers = {
  Pictures: () => openMediaPicker('image', { options, device: madeUpGallery() }),
  'One picture': () => openMediaPicker('image', { maxCount: 1, device: madeUpGallery() }),
  Videos: () => openMediaPicker('video', { options, device: madeUpGallery() }),
  'None there': () => openMediaPicker('image', { device: madeUpGallery({ empty: true }) }),
  'Not allowed': () => openMediaPicker('image', { device: madeUpGallery({ refused: true }) }),
  'Of this device': () => openMediaPicker('image'),
};

export const MediaPage = () => (
  <>
    <Pickers />
    <Forms />
  </>
);

const Pickers = () => (
  <GuideSection title="Media picker" note="Over a made-up gallery, but for the last.">
    <GuideRow>
      {Object.entries(pickers).map(([label, open]) => (
        <AppButton key={label} label={label} variant="outline" onPress={() => void open()} />
      ))}
    </GuideRow>
  </GuideSection>
);

/**
 * Without a user the section still shows its title and a note that asks to sign in. Both forms and
 * the banner get the same user object.
 */
function Forms() {
  const user = useRefValue(currentUserRef);
  return (
    <GuideSection
      title="Image forms"
      note={
        user
          ? 'They change your own pictures; the banner below them follows.'
          : 'Sign in to see them.'
      }
    >
      {user && <SquareImageForm user={user} />}
      {user && <WideImageForm user={user} />}
      {user && <AvatarHeaderBanner user={user} avatarSize={72} />}
    </GuideSection>
  );
}
