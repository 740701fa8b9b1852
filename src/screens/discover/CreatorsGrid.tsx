/*
 * Shows posts as a grid of tiles that present their creators: avatar and names on top, and below
 * them the post's words if it has no picture. The grid decides how many tiles fit, and each tile
 * reads its post reactively and hands the drawing of the ground to the shared post card. Tapping a
 * tile opens the creator's profile, not the post.
 */
import { StyleSheet, View } from 'react-native';
import { LeadTextBox } from '@/content/post/card/LeadText';
import { PostCard } from '@/content/post/card/PostCard';
import { cardPictureOf } from '@/content/post/card/PostMediaSection';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { openUserProfile } from '@/pages/profiles';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { space } from '@/ui/theme/spacing';

/** A few creators, each with something they made. */
export function CreatorsGrid({ posts }: { posts: readonly Ref<EmberlitPost>[] }) {
  // Three columns by two rows or two columns by three rows: either way six tiles at most, so the
  // section shows the same posts in both layouts.
  const isWide = useIsWideLayout();
  return (
    <View style={styles.grid}>
      <GridLayout
        items={posts}
        keyOf={(post) => post.peek().id}
        columns={isWide ? 3 : 2}
        maxRows={isWide ? 2 : 3}
        rowSpacing={space.md}
        columnSpacing={space.md}
        renderItem={(post) => <CreatorTile post={post} />}
      />
    </View>
  );
}

/** Leads to whoever made the post. */
function CreatorTile({ post }: { post: Ref<EmberlitPost> }) {
  // Gathers what the tile draws in one read. Picture and box together make three cases: with a
  // picture the words are left out; with only a background the words are boxed and the names
  // styled as on a picture; with neither, names keep their default colour and the words stand
  // unboxed.
  const { creator, displayName, username, picture, isBoxed } = useReactive(() => {
    const creator = post.value.displayUser;
    const { displayName, username } = creator.value;
    return {
      ...{ creator, displayName, username },
      picture: cardPictureOf(post.value),
      isBoxed: post.value.background.value !== null,
    };
  });
  // A text alone stands on the ground of the page's own cards.
  const names = picture || isBoxed ? onPicture : null;
  // The label names the creator, as that is where a tap leads; the result of opening the profile
  // is not waited for.
  return (
    <PostCard
      {...{ post, picture }}
      feed={null}
      label={`${displayName}, @${username}`}
      onPress={() => void openUserProfile({ user: creator, allowSelf: true })}
    >
      <View style={styles.over}>
        <View style={styles.creator}>
          <UserAvatar user={creator} size={40} shrinkInsideFrame />
          <View style={styles.names}>
            <AppText weight={700} color={names?.color} numberOfLines={1} style={names?.shadow}>
              {displayName}
            </AppText>
            <AppText size={13} color={names?.color} numberOfLines={1} style={names?.shadow}>
              {`@${username}`}
            </AppText>
          </View>
        </View>
        {!picture && <LeadTextBox post={post} size={12} isBoxed={isBoxed} />}
      </View>
    </PostCard>
  );
}

/**
 * The names take the width left beside the avatar, which gives their single line an edge to be cut
 * at. Without flex a long name could push past the tile.
 */
const styles = StyleSheet.create({
  grid: { padding: space.md },
  over: { flex: 1, gap: space.sm, padding: space.sm },
  creator: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  names: { flex: 1 },
});
