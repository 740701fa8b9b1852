import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FeedView } from '@/content/feed/FeedView';
import { postInOneLine } from '@/models/postPreview';
import { postFeedRoute } from '@/pages/posts';
import { useShownArg } from '@/routes/useShownArg';
import { OpenedPostFeed } from '@/services/feeds/OpenedPostFeed';
import type { PostTarget } from '@/services/posts/fetchPost';
import { DarkHeaderFrame } from '@/ui/layout/DarkHeaderFrame';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';

/** A post that was opened, and after it others like it. */
export function PostRecommendationsScreen(target: PostTarget) {
  const [opened] = useState(() => new OpenedPostFeed(target));
  const feed = useRefValue(opened.feed);
  const post = useReactive(() => feed?.activeItem.value?.post.value ?? undefined);
  useShownArg(postFeedRoute, 'post', post ?? target.post);
  const name = useReactive(() => post && postInOneLine(post.value));
  useEffect(() => {
    void opened.load();
    return () => opened.close();
  }, [opened]);
  return (
    <AppThemeBuilder brightness="dark">
      <DarkHeaderFrame name={name} style={styles.screen}>
        <LoadStateBuilder
          controller={opened.errors}
          asPage={false}
          builder={() =>
            feed ? (
              <FeedView feed={feed} />
            ) : (
              <View style={styles.loading}>
                <LoadingMascot />
              </View>
            )
          }
        />
      </DarkHeaderFrame>
    </AppThemeBuilder>
  );
}

const styles = StyleSheet.create({
  screen: { backgroundColor: '#000000' },
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
