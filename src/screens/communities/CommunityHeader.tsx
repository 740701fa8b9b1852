import { StyleSheet, View } from 'react-native';
import { CommunityJoinButton } from '@/content/community/CommunityJoinButton';
import { CommunityThumbnail } from '@/content/community/CommunityThumbnail';
import { KnownFollowers } from '@/content/user/KnownFollowers';
import { mixColors } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { hasPermissions } from '@/models/permissions';
import {
  openCommunityAboutPage,
  openCommunityEditorPage,
  openCommunityMembersPage,
} from '@/pages/communities';
import type { OpenCommunity } from '@/services/communities/OpenCommunity';
import { AppButton } from '@/ui/button/AppButton';
import { countOf } from '@/ui/format/counts';
import { GradientBanner } from '@/ui/image/GradientBanner';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { ChannelTiles } from './ChannelTiles';

const THUMBNAIL = 84;
const RIM = 4;

/** The picture at the top of the header, behind the page's bar. */
export function CommunityPicture({ community }: { community: Ref<Community> }) {
  const { biBg, background } = usePalette();
  const header = useReactive(() => community.value.header);
  return <GradientBanner item={header} color={mixColors(biBg, background, 0.6)} />;
}

/** The face of a community, and the map of its channels. */
export const CommunityHeader = ({ page }: { page: OpenCommunity }) => (
  <View style={styles.header}>
    <Face page={page} />
    <Actions page={page} />
    <ChannelTiles page={page} />
    <KnownMembers page={page} />
  </View>
);

function Face({ page: { community } }: { page: OpenCommunity }) {
  const { background } = usePalette();
  const { name, memberCount: count } = useReactive(() => community.value);
  const members = countOf(count, 'member');
  return (
    <View>
      <View style={[styles.thumbnail, { backgroundColor: background }]}>
        <CommunityThumbnail community={community} size={THUMBNAIL} />
      </View>
      <AppText size={18} weight={800} align="center" numberOfLines={3} style={styles.name}>
        {name}
      </AppText>
      <Tappable
        aria-label={members}
        onPress={() => void openCommunityMembersPage(community)}
        style={styles.members}
      >
        <AppText size={13} color="fgMuted">
          {members}
        </AppText>
      </Tappable>
    </View>
  );
}

function Actions({ page }: { page: OpenCommunity }) {
  const { community } = page;
  const { runs, isLoaded } = useReactive(() => ({
    runs: hasPermissions(community.value),
    isLoaded: page.isLoaded.value,
  }));
  return (
    <View style={styles.actions}>
      {runs ? (
        <AppButton
          label="Edit Community"
          capitalize={false}
          variant="outline"
          onPress={() => void openCommunityEditorPage(community)}
        />
      ) : (
        <CommunityJoinButton community={community} disabled={!isLoaded} />
      )}
      <AppButton
        label="About"
        variant="outline"
        onPress={() => void openCommunityAboutPage(page)}
      />
    </View>
  );
}

function KnownMembers({ page }: { page: OpenCommunity }) {
  const { users, count } = useReactive(() => ({
    users: page.isLoaded.value ? page.knownMembers.value : null,
    count: page.knownMemberCount.value,
  }));
  if (users?.length === 0) return null;
  return (
    <View style={styles.known}>
      <KnownFollowers users={users} count={count} type="members" />
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: space.md },
  thumbnail: {
    alignSelf: 'center',
    marginTop: -THUMBNAIL / 2 - RIM,
    padding: RIM,
    borderRadius: THUMBNAIL,
  },
  name: { marginTop: space.xs, paddingHorizontal: space.xl },
  members: { alignSelf: 'center', padding: space.xs, borderRadius: radius.sm },
  actions: { flexDirection: 'row', justifyContent: 'center', gap: space.sm },
  known: { paddingHorizontal: space.md },
});
