/*
 * Lets a moderator or the author move a post to another channel of the same community. The
 * channels are loaded with the form into a ref that the screen watches, and the one the post is in
 * now is shown but can't be chosen. Submitting sends the move, makes sure that it has happened,
 * and then moves the post between the two channel feeds. Both steps rely on the placement ref
 * being brought up to date by the models that the answers register.
 */
import { StyleSheet, View } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess, getPayloadList } from '@/core/payload';
import { Ref } from '@/core/ref';
import { unlessDone } from '@/core/untilAnswered';
import { CommunityChannel, EmberlitPost } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import type { CommunityPostArgs } from '@/pages/communities';
import { readCommunity } from '@/services/communities/communityFields';
import { FeedContext } from '@/services/feeds/FeedContext';
import { FeedController } from '@/services/feeds/FeedController';
import { fetchPost } from '@/services/posts/fetchPost';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { FormRadioOption } from '@/ui/forms/inputs/choices';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { useForm } from '@/ui/forms/useForm';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { AuthorNoticeInputs, authorNotice, sentNotice } from './authorNotice';

const reasons = [
  ['spam', 'Spam'],
  ['off-topic', 'Off Topic'],
  ['other', 'Other'],
] as const;

/** Files a post under another channel of its community. */
export function MovePostScreen(args: CommunityPostArgs) {
  const { form, channel, channels, notice, isAuthor } = useForm(() => makeMoveForm(args));
  const { community, channel: current } = args.placement.peek();
  // Empty until the form has loaded; watching the ref makes the radio options appear once the
  // channels arrive.
  const choices = useRefValue(channels);
  return (
    <CommunityPageFrame
      community={community}
      title="Move Post"
      actions={<AppFormSubmitButton form={form} label="Submit" />}
    >
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.column}>
          <FormFieldGroup label="Channel">
            <View role="radiogroup" aria-label="Channel">
              {choices.map(({ value: { id, shownName } }) => (
                <FormRadioOption
                  key={id}
                  field={channel}
                  option={id}
                  label={shownName}
                  disabled={id === current.peek()?.id}
                  description={
                    id === current.peek()?.id ? 'The post is in this channel now.' : undefined
                  }
                />
              ))}
            </View>
          </FormFieldGroup>
          {!isAuthor && (
            <AuthorNoticeInputs notice={notice} question="Notify the author?" reasons={reasons} />
          )}
        </FormScroller>
      </AppFormScaffold>
    </CommunityPageFrame>
  );
}

function makeMoveForm({ placement, post }: CommunityPostArgs) {
  const { id, community } = placement.peek();
  // Authors who move their own post need no notice: the screen leaves those inputs out, and the
  // submit below sends no notice data for them.
  const isAuthor = isCurrentUser(post.peek().user.peek());
  const channels = new Ref<readonly Ref<CommunityChannel>[]>([]);
  const form = new AppForm({
    popOnSuccess: true,
    confirmDiscard: false,
    // Fills the ref that the screen is watching. The community is read by id, and only its
    // channels are asked for.
    onLoad: async () => {
      const answer = await readCommunity(community.peek().id, 'channels');
      channels.set(CommunityChannel.registerList(getPayloadList(answer.channels)).peek());
    },
    onSubmit: async () => {
      // Has to be read before the request, because registering the answer can give the placement
      // its new channel, and the old title would then be lost.
      const before = placement.peek().channel.peek()?.title;
      const data = isAuthor ? {} : sentNotice(notice);
      // With no channel chosen the path ends in 0.
      const target = channel.value.peek() ?? 0;
      const path = apiPath`/web/communities/manage/move-post/${id}/${target}`;
      const send = async () => {
        const answer = await apiRequest(path, { data });
        checkPayloadSuccess(answer);
        // The result isn't used directly: registering the post updates the shared models, and
        // `placement` is read again below.
        EmberlitPost.registerNullable(answer.post);
      };
      // The second function checks the outcome where the request alone can't settle it. It fetches
      // the post again and is true if the placement's channel now has the chosen id, so a move
      // that did arrive isn't taken for a failed one.
      await unlessDone(send, async () => {
        await fetchPost({ postId: post.peek().id });
        return placement.peek().channel.peek()?.id === target;
      });
      // Read after the move, from the same placement as `before`. For a move from "runs" to "maps"
      // the post leaves the feed of runs and joins that of maps; a side without a title is
      // skipped.
      const after = placement.peek().channel.peek()?.title;
      const feedOf = (title: string) => FeedContext.community(title, community.peek().path);
      if (before) FeedController.removeFromAllFeeds(post, feedOf(before));
      if (after) FeedController.addToFeeds(post, feedOf(after));
      const from = before ? ` from channel ${before}` : ' from a channel';
      const to = after ?? 'a new channel';
      showGrowlSnackbar('success', { message: `Successfully moved post ${from} to ${to}` });
    },
  });
  // Has no initial value, so no channel is selected until the user picks one.
  const channel = form.field<number>('channel');
  const notice = authorNotice(form);
  return { form, channel, channels, notice, isAuthor };
}

const styles = StyleSheet.create({ column: { padding: space.md, gap: space.xl } });
