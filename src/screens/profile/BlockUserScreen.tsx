import { StyleSheet, View } from 'react-native';
import { apiRequest } from '@/core/api';
import { getPayloadList, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type User, UserBlock } from '@/models';
import type { BlockUserArgs } from '@/pages/settings';
import { siteBaseUrl } from '@/platform/addresses';
import { NotificationStore } from '@/services/notifications/NotificationStore';
import { fetchUserWithFriendship } from '@/services/profiles/fetchUser';
import { findBlockOf } from '@/services/profiles/findBlockOf';
import { AppButton } from '@/ui/button/AppButton';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { FormScroller } from '@/ui/forms/FormScroller';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormCheckbox } from '@/ui/forms/inputs/choices';
import { useForm } from '@/ui/forms/useForm';
import { maxLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

const HELP = `${siteBaseUrl}/help/blocking-users`;

function makeBlockForm({ user, onBlocked }: BlockUserArgs) {
  const form: AppForm = new AppForm({
    submitUrl: '/web/dash/blocks/add',
    popOnSuccess: true,
    onSubmitSuccess: ({ block }) => {
      const blocked = UserBlock.registerNullable(block);
      const who = user ?? blocked?.peek().user;
      markBlocked(who);
      if (who) {
        // A block may end a friendship, or the request for one.
        void fetchUserWithFriendship(who).catch(() => {});
        void NotificationStore.current.removeRequestsWith(who).catch(() => {});
      }
      const wait = removeComments.value.peek()
        ? ' It might take a few moments for their comments/shouts to disappear.'
        : '';
      showGrowlSnackbar('success', { message: `You blocked ${username.sentValue}!${wait}` });
      if (blocked) onBlocked?.(blocked);
    },
    findAnswer: async ({ username }) => {
      const { blocks } = await apiRequest('/web/dash/blocks');
      return findBlockOf(username, getPayloadList(blocks, payloadTypes.map));
    },
    onSubmitError: ({ errors }) => tellRefusal(errors),
  });
  const username = form.field<string>('username', {
    trims: true,
    initialValue: user?.peek().username ?? '',
    validators: [maxLengthValidator(100)],
  });
  const removeComments = form.field<boolean>('remove_comments', { initialValue: false });
  return { form, username, removeComments };
}

/** Marks the user as blocked in every view, whatever the site's answer said of them. */
function markBlocked(user: Ref<User> | undefined): void {
  user?.update((held) => {
    held.isBlocked = true;
    return held;
  });
}

function tellRefusal(errors: unknown): void {
  const isUnknown = (errors as { username?: unknown } | undefined)?.username === true;
  const message = isUnknown ? "We couldn't find anyone with that username." : undefined;
  showGrowlSnackbar('error', { message });
}

/** Keeps somebody away from the signed-in user. */
export function BlockUserScreen(args: BlockUserArgs) {
  const { form, username, removeComments } = useForm(() => makeBlockForm(args));
  const { isSubmitting, canSubmit, name } = useReactive(() => ({
    isSubmitting: form.submitting.value,
    // With a user given there is nothing to change first.
    canSubmit: args.user !== null || form.canSubmit,
    name: username.value.value,
  }));
  return (
    <PageFrame title="Block User">
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.column}>
          {args.user ? (
            <AppText variant="titleMedium" weight={400} role="heading">
              {'Are you sure you want to block '}
              <TextSpan weight={700}>{`@${name}`}</TextSpan>?
            </AppText>
          ) : (
            <AppFormTextInput
              field={username}
              label="Username"
              autoCapitalize="none"
              autoCorrect={false}
            />
          )}
          <View style={styles.explanation}>
            <AppText>
              {`${args.user ? 'They' : 'When you block someone, that user'} won't be able to follow you, send you a friend request, or reply to your posts and comments.`}
            </AppText>
            <Tappable role="link" onPress={() => void openInAppBrowser(HELP)}>
              <AppText color="link">Learn more about what happens when you block a user</AppText>
            </Tappable>
          </View>
          <FormCheckbox
            field={removeComments}
            label="Remove the user's comments from your profile and posts?"
            description="All of their shouts on your profile and comments on your posts will be removed."
          />
          <AppButton
            label="Block"
            variant="solid"
            primary
            block
            loading={isSubmitting}
            disabled={!canSubmit}
            onPress={() => void form.submit()}
          />
        </FormScroller>
      </AppFormScaffold>
    </PageFrame>
  );
}

const styles = StyleSheet.create({
  column: { padding: space.lg, gap: space.lg },
  explanation: { gap: space.sm },
});
