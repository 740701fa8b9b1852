/*
 * Shows one row of the communities that the shell store lists for the user, with a link to the
 * full list. If that list is empty, a short notice takes the place of the whole section, header
 * included. The row reads the store reactively, so it switches between the two as the list
 * changes.
 */
import { StyleSheet, View } from 'react-native';
import { CommunityTile } from '@/content/community/CommunityCard';
import { mixColors } from '@/core/color';
import { openMyCommunitiesPage } from '@/pages/profiles';
import type { ShellStore } from '@/services/shell/ShellStore';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';

/** The communities that the user is in, or a word to those who are in none. */
export function MyCommunitiesRow({ shell }: { shell: ShellStore }) {
  const communities = useRefValue(shell.communities);
  // With a single row this is also the limit: 10 tiles on a wide layout and 5 on a narrow one, the
  // rest being reached through the header. Both hooks must run before the early return below,
  // since React needs the same hooks on each render.
  const columns = useIsWideLayout() ? 10 : 5;
  if (communities.length === 0) return <FollowSuggestionNotice />;
  return (
    <View style={styles.section}>
      <SectionHeader title="My Communities" onShowAll={() => void openMyCommunitiesPage()} />
      <GridLayout
        items={communities}
        keyOf={(community) => community.peek().id}
        columns={columns}
        columnSpacing={space.sm}
        maxRows={1}
        renderItem={(community) => <CommunityTile community={community} size={56} />}
      />
    </View>
  );
}

function FollowSuggestionNotice() {
  // White is mixed into a dark background and black into any other, so the card differs a little
  // from the page in both themes without a colour of its own.
  const { background, brightness } = usePalette();
  return (
    <View style={styles.notice}>
      <NoticeCard
        color={mixColors(background, brightness === 'dark' ? '#ffffff' : '#000000', 0.05)}
      >
        <AppText align="center">Follow some content below!</AppText>
      </NoticeCard>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { padding: space.md },
  section: { paddingHorizontal: space.md, paddingBottom: space.md, gap: space.xs },
});
