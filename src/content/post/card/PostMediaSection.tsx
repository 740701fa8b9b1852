import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { EmberlitPost, MediaItem } from '@/models';
import type { FeedController } from '@/services/feeds/FeedController';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { LeadTextBox } from './LeadText';
import { PostCard } from './PostCard';
import { PostCardHeader } from './PostCardHeader';

interface PostMediaSectionProps {
  post: Ref<EmberlitPost>;
  /** The feed that shows it, where a post can be pinned. */
  feed?: FeedController | null;
  /** Says who wrote it, where that isn't clear from the page. */
  showsUser?: boolean;
  leadTextSize?: number;
  onPress?: () => void;
}

/** The tile of a post: its picture, or its words on its background. */
export function PostMediaSection(props: PostMediaSectionProps) {
  const { post, feed = null, showsUser = false, leadTextSize = 12, onPress } = props;
  const { picture, hasBackground } = useReactive(() => ({
    picture: cardPictureOf(post.value),
    hasBackground: post.value.background.value !== null,
  }));
  return (
    <PostCard {...{ post, feed, picture, leadTextSize, onPress }}>
      <View style={styles.overlay}>
        {picture ? (
          <View style={styles.free} />
        ) : (
          <LeadTextBox post={post} size={leadTextSize} isBoxed={hasBackground} />
        )}
        <PostCardHeader
          {...{ post, feed, showsUser }}
          color={picture || hasBackground ? '#ffffff' : 'foreground'}
        />
      </View>
    </PostCard>
  );
}

/** A film goes before the pictures, even while it has no poster. */
export function cardPictureOf(post: EmberlitPost): Ref<MediaItem> | null {
  if (post.isProcessing) return null;
  const [video] = post.videos.value;
  return video ? video.value.posterMedia : (post.media.value[0] ?? null);
}

const styles = StyleSheet.create({
  overlay: { flex: 1, gap: space.sm, padding: space.sm },
  free: { flex: 1 },
});
