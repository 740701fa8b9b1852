import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { apiPath } from '@/core/api';
import type { Ref } from '@/core/ref';
import { EmberlitPost } from '@/models';
import { LinearProgress } from '@/ui/motion/LinearProgress';
import { PollingView } from '@/ui/polling/PollingView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

const INTERVAL_MS = 2000;

interface PostProcessingViewProps {
  post: Ref<EmberlitPost>;
  /** In place of the explanation. */
  text?: ReactNode;
}

/**
 * Stands in for a post whose files the site still prepares, and asks how that is coming along. It
 * goes by itself: with the site's last answer the post is no longer in preparation.
 */
export function PostProcessingView({ post, text }: PostProcessingViewProps) {
  const [fraction, setFraction] = useState<number | null>(null);
  const { id, isProcessing, isActive } = useReactive(() => {
    const { id, isProcessing, status } = post.value;
    return { id, isProcessing, isActive: status === 'active' };
  });
  if (!isProcessing) return null;
  return (
    <PollingView
      path={apiPath`/web/posts/manage/save-post-progress/${id}`}
      interval={INTERVAL_MS}
      onProgress={({ payload, value }) => {
        if (value !== null) setFraction(value);
        EmberlitPost.registerNullable(payload.post);
      }}
      onComplete={(payload) => void EmberlitPost.registerNullable(payload.post)}
    >
      <View style={styles.column}>
        <LinearProgress
          label="Processing"
          fraction={fraction === null || fraction >= 1 ? null : fraction}
        />
        {text ?? (
          <AppText size={17} weight={700} color="fgMuted">
            {isActive
              ? "Your post is being processed and will be published once it's ready"
              : 'Parts of your post are being processed'}
          </AppText>
        )}
      </View>
    </PollingView>
  );
}

const styles = StyleSheet.create({ column: { gap: space.sm } });
