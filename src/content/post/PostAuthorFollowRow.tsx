/*
 * Shows who wrote a post as a tappable avatar with two lines of name, and beside it a follow
 * button where following makes sense. The user is taken from the post in a reactive read, which
 * also decides whether the button is there. Pressing the button only starts the request; the row
 * holds no state about it. A second reactive read hides the whole row while the shell's back press
 * timer is set.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { UserAvatar } from '@/content/user/UserAvatar';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { openUserProfile } from '@/pages/profiles';
import { followUser } from '@/services/follows/follows';
import { currentShellStore } from '@/services/shell/ShellStore';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/** The author of a post, with a button to follow them. */
export function PostAuthorFollowRow({ post }: { post: Ref<EmberlitPost> }) {
  // `user` is handed on as a ref, since the avatar, the profile page and the follow request take
  // it in that form, while the names are plain values for the texts. `canFollow` is false for
  // somebody already followed and for the reader's own posts.
  const { user, displayName, username, canFollow } = useReactive(() => {
    const user = post.value.displayUser;
    const { displayName, username, isFollowing } = user.value;
    return { user, displayName, username, canFollow: !isFollowing && !isCurrentUser(user.value) };
  });
  // "Press back again to close app" is written over it.
  const isCovered = useReactive(() => !!currentShellStore.value?.backPressTimer.value);
  // Nothing is switched here by hand. The button goes once the user reads as followed, so after a
  // failure it is still there to be pressed again, and the error is shown.
  const follow = () =>
    void followUser(user, 'feedShortcut').catch((error) => showErrorGrowl(error));
  // The row is hidden by its opacity and not taken out, so it keeps its height and the parts above
  // it don't move down for those moments.
  return (
    <Animated.View
      style={[
        styles.row,
        { opacity: isCovered ? 0 : 1, transitionProperty: 'opacity', transitionDuration: 200 },
      ]}
    >
      <Tappable
        aria-label={`${displayName}'s profile`}
        onPress={() => void openUserProfile({ user, allowSelf: true })}
        pressColor="rgba(255, 255, 255, 0.12)"
        style={styles.author}
      >
        <UserAvatar user={user} size={36} />
        <View style={styles.names}>
          <AppText {...name} size={15} weight={800}>
            {displayName}
          </AppText>
          <AppText {...name} size={11}>{`@${username}`}</AppText>
        </View>
      </Tappable>
      {canFollow && (
        <AppButton
          label="Follow"
          accessibilityLabel={`Follow ${displayName}`}
          variant="solid"
          primary
          overlay
          onPress={follow}
        />
      )}
    </Animated.View>
  );
}

/**
 * Shared by both lines of the name. One line at most keeps the row's height the same however long
 * a name is.
 */
const name = { color: onPicture.color, style: onPicture.shadow, numberOfLines: 1 } as const;

/**
 * Both `author` and `names` may shrink. Without either of them a long name would keep its full
 * width and push the follow button out of the row instead of being cut short.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingLeft: space.sm,
    minHeight: 48,
  },
  author: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    padding: space.xs,
    borderRadius: radius.sm,
  },
  names: { flexShrink: 1 },
});
