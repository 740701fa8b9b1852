import { StyleSheet, View } from 'react-native';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { FormSwitch } from '@/ui/forms/inputs/SwitchRow';
import { FormMentionSetting } from '@/ui/forms/permissionInputs';
import { useForm } from '@/ui/forms/useForm';
import { PageFrame } from '@/ui/layout/PageFrame';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { space } from '@/ui/theme/spacing';
import { profileForm } from './profileForm';

/** As the site stores who may mention somebody. */
const mentionChoices = [
  { value: 2, label: 'No one' },
  { value: 0, label: 'People you know' },
  { value: 1, label: 'Everyone' },
];

/** The form for what others may do and see on the signed-in user's profile. */
export function PrivacySettingsScreen() {
  const { form, shouts, friendRequests, likedPosts, mentions } = useForm(makePrivacyForm);
  return (
    <PageFrame title="Privacy Settings" actions={<AppFormSubmitButton form={form} label="Save" />}>
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.page}>
          <SectionHeader title="Settings" size={19} />
          <FormSwitch
            field={shouts}
            label="Allow shouts?"
            description="Will let people post short comments on your profile page. Turning this off will hide any shouts already on the page."
          />
          <FormSwitch
            field={friendRequests}
            label="Allow friend requests?"
            description="Allows people to send you friend requests. Friends can use the private chat feature to send messages to each other. With this feature turned off, you will still be able to send friend requests to other users."
          />
          <FormSwitch
            field={likedPosts}
            label="Show your liked posts?"
            description="Will publicly show the posts you've liked on your profile."
          />
          <View style={styles.mentions}>
            <FormMentionSetting field={mentions} options={mentionChoices} />
          </View>
        </FormScroller>
      </AppFormScaffold>
    </PageFrame>
  );
}

function makePrivacyForm() {
  const form = profileForm({
    savedMessage: 'Successfully updated your privacy settings.',
    fill: (user) => {
      shouts.load(user.shoutsEnabled);
      friendRequests.load(user.friendRequestsEnabled);
      likedPosts.load(user.likedPostsEnabled);
      mentions.load(user.mentionsSetting);
    },
  });
  const shouts = form.field<boolean>('shouts_enabled', { optional: true });
  const friendRequests = form.field<boolean>('friend_requests_enabled', { optional: true });
  const likedPosts = form.field<boolean>('liked_posts_enabled', { optional: true });
  const mentions = form.field<number>('mentions_setting', { optional: true });
  return { form, shouts, friendRequests, likedPosts, mentions };
}

const styles = StyleSheet.create({
  page: { padding: space.lg, paddingBottom: space.xxl, gap: space.sm },
  mentions: { paddingTop: space.md },
});
