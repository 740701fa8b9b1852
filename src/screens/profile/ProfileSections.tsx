import { StyleSheet, View } from 'react-native';
import { openComments } from '@/content/comment/commentHooks';
import { trackEvent } from '@/core/analytics';
import { isCurrentUser } from '@/models/currentUser';
import {
  openProfileCommunitiesPage,
  openProfileGamesPage,
  openProfileTrophiesPage,
} from '@/pages/profiles';
import { openBackpackPage } from '@/pages/stickers';
import type { ProfileSummary } from '@/services/profiles/ProfileSummary';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface AppUserShortcut {
  key: string;
  label: string;
  icon: IconName;
  applies: boolean;
  open: () => unknown;
}

function sectionsOf(profile: ProfileSummary): AppUserShortcut[] {
  const { user } = profile;
  const isOwn = isCurrentUser(user.value);
  const { siteTrophyCount = 0, gameTrophyCount = 0, games = [] } = profile.details.value ?? {};
  const sections: AppUserShortcut[] = [
    {
      key: 'backpack',
      label: 'Backpack',
      icon: 'backpack',
      applies: isOwn,
      open: openBackpackPage,
    },
    {
      key: 'shouts',
      label: 'Shouts',
      icon: 'megaphone',
      applies: user.value.shoutsEnabled,
      open: () => openComments(user),
    },
    {
      key: 'trophies',
      label: 'Trophies',
      icon: 'trophy',
      applies: siteTrophyCount + gameTrophyCount > 0,
      open: () => openProfileTrophiesPage({ user, siteTrophyCount, gameTrophyCount }),
    },
    {
      key: 'communities',
      label: 'Communities',
      icon: 'communities',
      applies: profile.communities.value.length > 0,
      open: () => {
        if (!isOwn && profile.communitiesAre.peek() !== 'all') void profile.loadAllCommunities();
        return openProfileCommunitiesPage(profile);
      },
    },
    {
      key: 'games',
      label: 'Games',
      icon: 'gamepad',
      applies: games.length > 0,
      open: () => openProfileGamesPage(user),
    },
  ];
  return sections.filter(({ applies }) => applies);
}

/** The parts of a user's presence that there are. */
export function ProfileSections({ profile }: { profile: ProfileSummary }) {
  const sections = useReactive(() => sectionsOf(profile));
  if (sections.length === 0) return null;
  return (
    <ScrollRow style={styles.scroller} contentContainerStyle={styles.row}>
      {sections.map((section) => (
        <SectionButton key={section.key} section={section} />
      ))}
    </ScrollRow>
  );
}

function SectionButton({ section }: { section: AppUserShortcut }) {
  const { surface } = usePalette();
  const { key, label, icon, open } = section;
  return (
    <Tappable
      aria-label={label}
      onPress={() => {
        trackEvent('user_shortcut_tap', { to: key });
        void open();
      }}
      style={styles.section}
    >
      <View style={[styles.icon, { backgroundColor: surface }]}>
        <AppIcon name={icon} size={24} color="accent" />
      </View>
      <AppText size={11} weight={700} align="center" numberOfLines={2}>
        {label}
      </AppText>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  scroller: { flexGrow: 0 },
  section: { minWidth: 74, alignItems: 'center', gap: space.xs, borderRadius: radius.md },
  icon: { padding: space.md, borderRadius: radius.pill },
  row: { flexGrow: 1, justifyContent: 'center', paddingHorizontal: space.sm },
});
