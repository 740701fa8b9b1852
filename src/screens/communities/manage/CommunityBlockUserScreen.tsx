import { StyleSheet } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { apiPath } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { getPayloadMap } from '@/core/payload';
import { Ref } from '@/core/ref';
import { UserBlock } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import type { CommunityBlockArgs } from '@/pages/communities';
import { readCommunityBlocks } from '@/services/communities/communityBlocks';
import { findBlockOf } from '@/services/profiles/findBlockOf';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormCheckbox } from '@/ui/forms/inputs/choices';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { useForm } from '@/ui/forms/useForm';
import { patternValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { RadioGroup, ReasonChoices } from './ReasonChoices';

const reasons = [
  ['spam', 'Spam'],
  ['off-topic', 'Off Topic'],
  ['abuse', 'Offensive or Insulting'],
  ['other', 'Other'],
] as const;

const durations = [
  ['hour', '1 Hour'],
  ['day', '1 Day'],
  ['week', '1 Week'],
  ['month', '1 Month'],
  ['year', '1 Year'],
  ['never', 'Never'],
] as const;

/** Keeps somebody out of a community, for a while or for good. */
export function CommunityBlockUserScreen(args: CommunityBlockArgs) {
  const { community, user } = args;
  const { form, username, reasonType, reason, expiry, ejectPosts } = useForm(() =>
    makeBlockForm(args),
  );
  const name = useReactive(() => community.value.name);
  return (
    <CommunityPageFrame
      community={community}
      title={`Block from ${name}`}
      actions={<AppFormSubmitButton form={form} label="Save" />}
    >
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.column}>
          <FormFieldGroup label="Username">
            <AppFormTextInput
              field={username}
              label="Username"
              prefix="@"
              autoCapitalize="none"
              autoCorrect={false}
              disabled={user !== null}
            />
          </FormFieldGroup>
          <ReasonChoices
            label="Reason"
            choices={reasons}
            reasonType={reasonType}
            reason={reason}
            input="Reason"
            help="Enter other block reason. This is shown to the blocked user."
          />
          <RadioGroup label="Duration" field={expiry} choices={durations} />
          <FormFieldGroup label="Eject posts?">
            <FormCheckbox
              field={ejectPosts}
              label="Eject posts"
              description="Once the user is blocked, all their posts will be ejected from the community. This also affects their featured posts."
            />
          </FormFieldGroup>
        </FormScroller>
      </AppFormScaffold>
    </CommunityPageFrame>
  );
}

function makeBlockForm({ community, user, onBlocked }: CommunityBlockArgs) {
  const form = new AppForm({
    submitUrl: apiPath`/web/dash/communities/blocks/add/${community.peek().id}`,
    submitsUnchanged: true,
    popOnSuccess: true,
    confirmDiscard: false,
    onBeforeSubmit: (values) => {
      // Words may have been written before another reason was chosen.
      if (values.reasonType !== 'other') values.reason = null;
      else if (!values.reason) {
        const message = 'You must enter a block reason if choosing "Other"';
        showGrowlSnackbar('error', { message });
        return false;
      }
      return true;
    },
    findAnswer: async ({ username }) =>
      findBlockOf(username, await readCommunityBlocks(community.peek().id)),
    onSubmitError: tellRefusal,
    onSubmitSuccess: (payload) => {
      const block = UserBlock.registerNullable(payload.block);
      if (!block) throw new Error('Payload returned no block');
      block.update((held) => {
        held.blockedByUser = currentUserRef.peek() ?? new Ref(null);
        return held;
      });
      const ejects = ejectPosts.value.peek()
        ? ' It might take a few moments for their posts to disappear.'
        : '';
      const who = `@${block.peek().user.peek().username}`;
      const message = `${who} was blocked from this Community.${ejects}`;
      showGrowlSnackbar('success', { message });
      onBlocked?.(block);
    },
  });
  const username = form.field<string>('username', {
    trims: true,
    initialValue: user?.peek().username ?? '',
    validators: [
      patternValidator(
        /^[\w-]+$/,
        'Please use only letters, numbers, hyphens (-), and underscores (_).',
      ),
    ],
  });
  const reasonType = form.field<string>('reasonType', { initialValue: 'spam' });
  const reason = form.field<string>('reason', { optional: true });
  const expiry = form.field<string>('expiry', { initialValue: 'week' });
  const ejectPosts = form.field<boolean>('ejectPosts', { initialValue: true });
  return { form, username, reasonType, reason, expiry, ejectPosts };
}

function tellRefusal(payload: JsonMap): void {
  const { collaborator, username } = getPayloadMap(payload.errors);
  showGrowlSnackbar('error', {
    message: collaborator
      ? 'Moderators in Communities cannot be blocked. Remove them from the moderators list first to block them.'
      : username
        ? "We couldn't find anyone with that username."
        : undefined,
  });
}

const styles = StyleSheet.create({ column: { padding: space.md, gap: space.xl } });
