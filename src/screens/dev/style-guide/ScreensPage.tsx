import {
  openImageTesterPage,
  openStyleGuideButtonsPage,
  openStyleGuideIconsPage,
} from '@/pages/developer';
import { ListRow } from '@/ui/lists/ListRow';
import { GuideSection } from './GuideSection';

const screens = [
  { label: 'Buttons', open: openStyleGuideButtonsPage },
  { label: 'Veskicons', open: openStyleGuideIconsPage },
  { label: 'Image Tester', open: openImageTesterPage },
];

/** Buttons that open whole screens, each to try on a page of its own. */
export const ScreensPage = () => (
  <GuideSection title="Screens">
    {screens.map(({ label, open }) => (
      <ListRow
        key={label}
        label={label}
        paddingHorizontal={0}
        showChevron
        onPress={() => void open()}
      />
    ))}
  </GuideSection>
);
