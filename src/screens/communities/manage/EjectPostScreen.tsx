/*
 * Removes a post from one community and can tell its owner why. The form posts the optional notice
 * along with the id of the placement, which ties this post to this community. On success the
 * placement is taken off the post locally, the post's listeners are told, and the post disappears
 * from the community's feeds. The post itself and its other placements stay as they are.
 */
import { StyleSheet } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { apiPath } from '@/core/api';
import { removeWhere } from '@/core/ref';
import type { CommunityPostArgs } from '@/pages/communities';
import { FeedContext } from '@/services/feeds/FeedContext';
import { FeedController } from '@/services/feeds/FeedController';
import { fetchPost } from '@/services/posts/fetchPost';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { useForm } from '@/ui/forms/useForm';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { AuthorNoticeInputs, authorNotice, sentNotice } from './authorNotice';

const reasons = [
  ['spam', 'Spam'],
  ['off-topic', 'Off Topic'],
  ['abuse', 'Offensive or insulting'],
  ['other', 'Other'],
] as const;

/** Takes somebody's post out of a community. */
export function EjectPostScreen(args: CommunityPostArgs) {
  const { community } = args.placement.peek();
  const { form, notice } = useForm(() => makeEjectForm(args));
  return (
    <CommunityPageFrame
      community={community}
      title="Eject Post"
      actions={<AppFormSubmitButton form={form} label="Submit" />}
    >
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.column}>
          <AppText>
            {`This removes the post from the community ${community.peek().name}. It stays on its author's profile.`}
          </AppText>
          <AuthorNoticeInputs notice={notice} question="Notify the owner?" reasons={reasons} />
        </FormScroller>
      </AppFormScaffold>
    </CommunityPageFrame>
  );
}

function makeEjectForm({ placement, post }: CommunityPostArgs) {
  // All three are read when the form is made, so the id in the submit URL and the one used for the
  // clean-up below stay the same.
  const { id, community, channel } = placement.peek();
  const form = new AppForm({
    submitUrl: apiPath`/web/communities/manage/reject/${id}`,
    submitsUnchanged: true,
    popOnSuccess: true,
    confirmDiscard: false,
    // `notice` is declared further down, as it needs the form first. That works because this
    // callback runs on submit, after the constant has been set.
    onBeforeSubmit: (values) => {
      Object.assign(values, sentNotice(notice));
      return true;
    },
    // A colleague may have been quicker.
    findAnswer: async () => {
      // Fetches the post anew and looks for this placement. If it's still there the result is
      // null; if it's gone, an empty map stands for a removal that has already been done.
      const { communities } = (await fetchPost({ postId: post.peek().id })).peek();
      return communities.peek().some((held) => held.peek().id === id) ? null : {};
    },
    onSubmitSuccess: () => {
      const { path, name } = community.peek();
      // Placements are compared by id. The post's ref keeps the same value object here, so its
      // listeners have to be notified by hand.
      removeWhere(post.peek().communities, (held) => held.peek().id === id);
      post.notifyListeners();
      // A post in the channel "runs" leaves the feeds featured, all and runs. Without a channel
      // the last name falls back to all, which just repeats that removal.
      for (const feed of ['featured', 'all', channel.peek()?.title ?? 'all']) {
        FeedController.removeFromAllFeeds(post, FeedContext.community(feed, path));
      }
      const message = `Successfully removed post from community ${name}`;
      showGrowlSnackbar('success', { message });
    },
  });
  const notice = authorNotice(form);
  return { form, notice };
}

const styles = StyleSheet.create({ column: { padding: space.md, gap: space.xl } });
