import { StyleSheet, View } from 'react-native';
import { AvatarOnEdge } from '@/content/user/AvatarHeaderBanner';
import { BlockedYouNotice } from '@/content/user/BlockedYouNotice';
import { UserCounts } from '@/content/user/UserCounts';
import { UserFollowButton } from '@/content/user/UserFollowButton';
import { UsernameButton } from '@/content/user/UsernameButton';
import { UserShopCard } from '@/content/user/UserShopCard';
import { UserTags } from '@/content/user/UserTags';
import { isCurrentUser } from '@/models/currentUser';
import { openProfileAboutPage } from '@/pages/profiles';
import { openProfileSettingsPage } from '@/pages/settings';
import type { ProfileSummary } from '@/services/profiles/ProfileSummary';
import { AppButton } from '@/ui/button/AppButton';
import { EvenCells } from '@/ui/layout/EvenCells';
import { useScreenSize } from '@/ui/layout/screenSize';
import { FirstLoad } from '@/ui/lists/PagedScrollView';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { CreatorStatsCard } from './CreatorStatsCard';

const AVATAR = 100;
const COLUMN = 500;

/**
 * The header of a profile. It shows at once all that is known, and the rest when the site has
 * answered.
 */
export function ProfileHeader({ profile }: { profile: ProfileSummary }) {
  const { user } = profile;
  const { width } = useScreenSize();
  const { displayName, blockedYou } = useReactive(() => user.value);
  const maxWidth = Math.abs(width - COLUMN) < 50 ? width : COLUMN;
  return (
    <View style={[styles.header, { maxWidth }]}>
      <AvatarOnEdge user={user} avatarSize={AVATAR} />
      <View style={styles.names}>
        <AppText variant="titleLarge" size={24} align="center" role="heading" numberOfLines={3}>
          {displayName}
        </AppText>
        <UsernameButton user={user} />
      </View>
      <UserTags user={user} />
      <UserCounts user={user} />
      {blockedYou ? <BlockedYouNotice /> : <Offers profile={profile} />}
    </View>
  );
}

/** The buttons of a profile, the creator's supporters and their shop. */
function Offers({ profile }: { profile: ProfileSummary }) {
  const { user } = profile;
  const { height } = useScreenSize();
  const { isOwn, isToGrow } = useReactive(() => ({
    isOwn: isCurrentUser(user.value),
    isToGrow: user.value.isCreator && !profile.details.value && !profile.errors.issue.value,
  }));
  const details = useRefValue(profile.details);
  return (
    <>
      <EvenCells>
        {isOwn ? (
          <AppButton
            label="Edit Profile"
            capitalize={false}
            variant="outline"
            block
            onPress={() => void openProfileSettingsPage()}
          />
        ) : (
          <UserFollowButton user={user} location="profileScreen" block disabled={!details} />
        )}
        <AppButton
          label="About"
          variant="outline"
          block
          onPress={() => void openProfileAboutPage(profile)}
        />
      </EvenCells>
      {details && details.topSupporters.length > 0 && (
        <FadeInSwitch>
          <CreatorStatsCard supporters={details.topSupporters} ownSupport={details.ownSupport} />
        </FadeInSwitch>
      )}
      {details?.hasSales && <UserShopCard user={user} location="profile" />}
      {/* Creators have supporters and a shop: what is below them comes into view in its place. */}
      {isToGrow && (
        <View style={{ paddingBottom: height }}>
          <FirstLoad />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  header: {
    width: '100%',
    alignSelf: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingBottom: space.lg,
  },
  names: { gap: space.xxs },
});
