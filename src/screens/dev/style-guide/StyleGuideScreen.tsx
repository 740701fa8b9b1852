/*
 * Frames the style guide: one bar picks a page, another picks a theme and the brightness, and the
 * chosen page scrolls below. The names in two lookup tables serve as button labels, as React keys
 * and as the state that selects an entry. Page and theme are local to this screen, but brightness
 * goes through ThemeService: the button sets the mode there, the screen reads it back through
 * useRefValue, and AppThemeBuilder passes it down to everything inside.
 */
import { type ComponentType, type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { Ref } from '@/core/ref';
import { Theme } from '@/models/theme';
import { ThemeService } from '@/services/ThemeService';
import { AppButton } from '@/ui/button/AppButton';
import { PageFrame } from '@/ui/layout/PageFrame';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { ButtonsPage } from './ButtonsPage';
import { ColorsPage } from './ColorsPage';
import { ContentPage } from './ContentPage';
import { EditorsPage } from './EditorsPage';
import { FormsPage } from './FormsPage';
import { GamesPage } from './GamesPage';
import { GesturesPage } from './GesturesPage';
import { IconsPage } from './IconsPage';
import { MediaPage } from './MediaPage';
import { MotionPage } from './MotionPage';
import { OverlaysPage } from './OverlaysPage';
import { PeoplePage } from './PeoplePage';
import { PicturesPage } from './PicturesPage';
import { PiecesPage } from './PiecesPage';
import { PlacesPage } from './PlacesPage';
import { PostsPage } from './PostsPage';
import { QuestsPage } from './QuestsPage';
import { RecordPiecesPage } from './RecordPiecesPage';
import { ScreensPage } from './ScreensPage';
import { SectionsPage } from './SectionsPage';
import { StatesPage } from './StatesPage';
import { StickersPage } from './StickersPage';
import { TimesPage } from './TimesPage';
import { VideosPage } from './VideosPage';

/**
 * The order here is the order of the buttons. A page added to this table needs no other change, as
 * the bar is built from its keys.
 */
const pages: Record<string, ComponentType> = {
  Looks: ColorsPage,
  Screens: ScreensPage,
  Buttons: ButtonsPage,
  Sections: SectionsPage,
  People: PeoplePage,
  'Around records': RecordPiecesPage,
  Places: PlacesPage,
  Games: GamesPage,
  Stickers: StickersPage,
  Quests: QuestsPage,
  Posts: PostsPage,
  Pictures: PicturesPage,
  Media: MediaPage,
  Motion: MotionPage,
  Gestures: GesturesPage,
  Veskicons: IconsPage,
  Overlays: OverlaysPage,
  Forms: FormsPage,
  Pieces: PiecesPage,
  States: StatesPage,
  Times: TimesPage,
  Texts: ContentPage,
  Editors: EditorsPage,
  Videos: VideosPage,
};

/** The app's theme, and those of users who like it blue, dark and sunny. */
const themes: Record<string, Ref<Theme | null>> = {
  App: new Ref(null),
  Sky: new Ref(
    Theme.fromJson({ id: 0, highlight: '7fd4ff', backlight: '1f5fa8', notice: 'ff9f1c' }),
  ),
  Plum: new Ref(Theme.withCustom('#5a189a')),
  Sun: new Ref(Theme.withCustom('#ffd400')),
};

/** Everything that screens are made of, under any theme. */
export default function StyleGuideScreen() {
  // Must name a key of pages, as the default does.
  const [page, setPage] = useState('Looks');
  const [theme, setTheme] = useState('App');
  // Subscribes to the mode, so the screen is drawn again when the brightness button, or something
  // else, changes it.
  const mode = useRefValue(ThemeService.instance.mode);
  // The capital letter makes JSX treat the variable as a component. The fallback covers a name
  // that the table lacks.
  const Page = pages[page] ?? ColorsPage;
  // Any mode other than "light" is shown as dark. The key on the ScrollView mounts it anew for
  // another page, so that page starts at the top and not at the old scroll position; a change of
  // theme keeps the position.
  return (
    <AppThemeBuilder themeRef={themes[theme]} brightness={mode === 'light' ? 'light' : 'dark'}>
      <PageFrame title="Style guide">
        <Bar>
          <Choice of={Object.keys(pages)} chosen={page} onChoose={setPage} />
        </Bar>
        <Bar>
          <BrightnessButton />
          <Choice of={Object.keys(themes)} chosen={theme} onChoose={setTheme} />
        </Bar>
        <ScrollView key={page} contentContainerStyle={styles.page}>
          <Page />
        </ScrollView>
      </PageFrame>
    </AppThemeBuilder>
  );
}

const Bar = ({ children }: { children: ReactNode }) => (
  <ScrollRow style={styles.bar} contentContainerStyle={styles.choices}>
    {children}
  </ScrollRow>
);

interface ChoiceProps {
  of: string[];
  chosen: string;
  onChoose: (name: string) => void;
}

/**
 * Returns the buttons as a bare array, so they become direct children of the row beside whatever
 * else the bar holds. Names must be unique, since they are the keys.
 */
const Choice = ({ of, chosen, onChoose }: ChoiceProps) =>
  of.map((name) => (
    <AppButton
      key={name}
      label={name}
      primary={name === chosen}
      variant={name === chosen ? 'solid' : undefined}
      onPress={() => onChoose(name)}
    />
  ));

/**
 * A component of its own because usePalette has to run below AppThemeBuilder; called in
 * StyleGuideScreen, it would read the palette outside the chosen theme.
 */
function BrightnessButton() {
  // The label names the mode that a tap leads to, not the current one: while dark, it says "Light"
  // and sets "light".
  const dark = usePalette().brightness === 'dark';
  return (
    <AppButton
      icon="light-bulb"
      accessibilityLabel={dark ? 'Light' : 'Dark'}
      onPress={() => void ThemeService.instance.setThemeMode(dark ? 'light' : 'dark')}
    />
  );
}

/**
 * Without growing or shrinking, the bars keep the height of their buttons and leave the rest to
 * the page.
 */
const styles = StyleSheet.create({
  bar: { flexGrow: 0, flexShrink: 0 },
  choices: { alignItems: 'center', paddingHorizontal: space.xs, paddingTop: space.xs },
  page: { padding: space.md, gap: space.xl },
});
