import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FeedView } from '@/content/feed/FeedView';
import type { PostTarget } from '@/routes/posts';
import { OpenedPostFeed } from '@/services/feeds/OpenedPostFeed';
import { PageBar } from '@/ui/layout/PageFrame';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';

/** A post that was opened, and after it others like it. */
export function PostRecommendationsScreen(target: PostTarget) {
  const [opened] = useState(() => new OpenedPostFeed(target));
  const feed = useRefValue(opened.feed);
  useEffect(() => {
    void opened.load();
    return () => opened.close();
  }, [opened]);
  return (
    <AppThemeBuilder brightness="dark">
      <View style={styles.screen}>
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
        <PageBar style={styles.bar} />
      </View>
    </AppThemeBuilder>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  bar: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
});
