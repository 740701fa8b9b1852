import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SocialLinksRow } from '@/content/links/SocialLinksRow';
import { ProfileBioSection } from '@/content/user/ProfileBioSection';
import { UserMenuButton } from '@/content/user/UserMenuButton';
import { UserThemed } from '@/content/user/UserThemed';
import { User } from '@/models';
import type { ProfileAboutArgs } from '@/pages/profiles';
import { fetchUser } from '@/services/profiles/fetchUser';
import type { ProfileSummary } from '@/services/profiles/ProfileSummary';
import { formatDateWithStyle } from '@/ui/format/dates';
import { PageFrame } from '@/ui/layout/PageFrame';
import { FirstLoad } from '@/ui/lists/PagedScrollView';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { ProfileAccess } from './ProfileAccess';
import { ProfileSections } from './ProfileSections';

export const ProfileAboutScreen = ({ profile, id }: ProfileAboutArgs) =>
  profile ? (
    <ProfileAbout profile={profile} />
  ) : (
    <ModelPageLoader
      type={User}
      id={id}
      fetch={() => fetchUser({ id })}
      builder={(user) => (
        <ProfileAccess user={user} builder={(read) => <ProfileAbout profile={read} />} />
      )}
    />
  );

/** The page about a user: bio, accounts elsewhere, and links to all that is theirs. */
function ProfileAbout({ profile }: { profile: ProfileSummary }) {
  const { user } = profile;
  const { bottom } = useSafeAreaInsets();
  const { displayName, createdOn, bioContent } = useReactive(() => user.value);
  const details = useRefValue(profile.details);
  const issue = useRefValue(profile.errors.issue);
  return (
    <UserThemed user={user}>
      <PageFrame title={`About ${displayName}`} actions={<UserMenuButton user={user} />}>
        <ScrollView contentContainerStyle={[styles.column, { paddingBottom: bottom + space.xl }]}>
          <ProfileSections profile={profile} />
          {/* A user who came with a post lacks the bio until the profile is there. */}
          {details || bioContent ? <ProfileBioSection user={user} /> : !issue && <FirstLoad />}
          <SocialLinksRow
            owner={user}
            accounts={details?.linkedAccounts ?? []}
            youtubeChannels={details?.youtubeChannels ?? []}
          />
          {createdOn.getTime() > 0 && (
            <AppText variant="bodySmall" color="fgMuted" style={styles.joined}>
              {`Joined ${formatDateWithStyle(createdOn, 'longDate')}`}
            </AppText>
          )}
          {issue && <ApiErrorView controller={profile.errors} issue={issue} />}
        </ScrollView>
      </PageFrame>
    </UserThemed>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.xl, paddingTop: space.md },
  joined: { paddingHorizontal: space.md },
});
