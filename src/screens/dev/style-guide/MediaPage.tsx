import { openMediaPicker } from '@/content/media/picker/openMediaPicker';
import { AppButton } from '@/ui/button/AppButton';
import { GuideRow, GuideSection } from './GuideSection';
import { madeUpGallery } from './madeUpGallery';

const options = { minWidth: 400, minHeight: 400, maxWidth: 1200, maxDuration: 60 };

const pickers = {
  Pictures: () => openMediaPicker('image', { options, device: madeUpGallery() }),
  'One picture': () => openMediaPicker('image', { maxCount: 1, device: madeUpGallery() }),
  Videos: () => openMediaPicker('video', { options, device: madeUpGallery() }),
  'None there': () => openMediaPicker('image', { device: madeUpGallery({ empty: true }) }),
  'Not allowed': () => openMediaPicker('image', { device: madeUpGallery({ refused: true }) }),
  'Of this device': () => openMediaPicker('image'),
};

export const MediaPage = () => (
  <GuideSection title="Media picker" note="Over a made-up gallery, but for the last.">
    <GuideRow>
      {Object.entries(pickers).map(([label, open]) => (
        <AppButton key={label} label={label} variant="outline" onPress={() => void open()} />
      ))}
    </GuideRow>
  </GuideSection>
);
