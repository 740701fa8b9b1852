import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useFeedRoom } from '../feed/feedRoom';
import { topInFrame } from './framePlace';
import { PostBackground } from './PostBackground';
import { usePostPage } from './postPageScope';

/** The background of a post, where its author chose one. */
export function PostItemFrame({ children }: { children: ReactNode }) {
  const { post } = usePostPage();
  const hasBackground = useReactive(() => post.value.background.value !== null);
  return (
    <View style={styles.fill}>
      {hasBackground && <PostBackground />}
      {children}
    </View>
  );
}

interface PlacedPictureProps {
  width: number;
  height: number;
  children: ReactNode;
}

/** Puts a picture where the page has room for it. */
export function PlacedPicture({ width, height, children }: PlacedPictureProps) {
  const room = useFeedRoom();
  const page = usePostPage();
  const infoHeight = useRefValue(page.infoHeight);
  const stickersHeight = useRefValue(page.stickersHeight);
  const top = topInFrame(room.height, (infoHeight ?? 0) - stickersHeight, height);
  const left = (room.width - width) / 2;
  // Until it is clear where it belongs it would only jump.
  const opacity = infoHeight === null ? 0 : 1;
  return (
    <View collapsable={false} style={[styles.placed, { top, left, width, height, opacity }]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  placed: { position: 'absolute' },
});
