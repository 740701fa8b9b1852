/*
 * Draws the top of a realm's page: a banner from its cover, and below it the thumbnail with name
 * and follower count, the follow button and the known followers. The parts read their refs
 * themselves, so values that arrive later are filled in where they stand. COVER and RIM tie the
 * styles together and set how far the thumbnail reaches up over the header's edge.
 */
import { StyleSheet, View } from 'react-native';
import { CommunityThumbnailImage } from '@/content/community/CommunityThumbnailImage';
import { RealmFollowButton } from '@/content/realm/RealmFollowButton';
import { KnownFollowers } from '@/content/user/KnownFollowers';
import type { Ref } from '@/core/ref';
import type { Realm } from '@/models';
import type { OpenRealm } from '@/services/realms/OpenRealm';
import { countOf } from '@/ui/format/counts';
import { GradientBanner } from '@/ui/image/GradientBanner';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

/**
 * Half of it is the negative top margin of the face, which lifts the thumbnail 64 above the
 * header's edge. The texts begin 64 + 8 = 72 below the lifted top, thus 8 below that edge. Their
 * minHeight of 64 brings them to 136, the height of the thumbnail with its rim on both sides.
 */
const COVER = 128;
/**
 * The rim is padding in the page's background colour. It is added to the outer radius as well, so
 * that both curves run parallel around the corners.
 */
const RIM = 4;

/** The picture at the top of the header, behind the page's bar. */
export function RealmPicture({ realm }: { realm: Ref<Realm> }) {
  const cover = useReactive(() => realm.value.cover);
  return <GradientBanner item={cover} color={usePalette().biBg} />;
}

/** The face of a realm, and the way to follow it. */
export const RealmHeader = ({ page }: { page: OpenRealm }) => (
  <View style={styles.header}>
    <Face page={page} />
    <View style={styles.line}>
      <RealmFollowButton realm={page.realm} source="realmHeader" />
    </View>
    <View style={styles.line}>
      <LoadedRealm page={page} />
    </View>
  </View>
);

function Face({ page: { realm } }: { page: OpenRealm }) {
  const { background } = usePalette();
  const { name, cover, followers } = useReactive(() => {
    const { name, cover, followerCount: count } = realm.value;
    return {
      name,
      cover,
      followers: countOf(count, 'follower'),
    };
  });
  return (
    <View style={styles.face}>
      <View style={[styles.cover, { backgroundColor: background }]}>
        <CommunityThumbnailImage item={cover} height={COVER} radius="md" />
      </View>
      <View style={styles.texts}>
        <AppText size={20} weight={800} numberOfLines={3}>
          {name}
        </AppText>
        <AppText size={13} color="fgMuted">
          {followers}
        </AppText>
      </View>
    </View>
  );
}

function LoadedRealm({ page }: { page: OpenRealm }) {
  // The list is null until the known followers are there, which RealmScreen also takes as its sign
  // that the page has loaded. It goes on as it is, so null and an empty list stay distinct.
  const users = useRefValue(page.knownFollowers);
  const count = useRefValue(page.knownFollowerCount);
  return <KnownFollowers {...{ users, count }} />;
}

const styles = StyleSheet.create({
  header: { gap: space.md },
  face: {
    flexDirection: 'row',
    gap: space.md,
    marginTop: -COVER / 2,
    paddingHorizontal: space.md,
  },
  cover: { padding: RIM, borderRadius: radius.md + RIM, alignSelf: 'flex-start' },
  // Below the picture, however long the name is.
  texts: {
    flex: 1,
    marginTop: COVER / 2 + 2 * RIM,
    minHeight: COVER / 2,
    justifyContent: 'center',
  },
  line: { paddingHorizontal: space.md },
});
