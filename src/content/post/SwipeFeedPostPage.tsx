/*
 * Draws one feed post as a full page: a body picked by the post's kind, shades over it, and on top
 * either the cover of a hidden post or the overlay with author and buttons. Kind and covered state
 * are read reactively from the controller, so an open page follows changes in the post. The
 * controller and its stickers go down through two scopes, as the bodies are rendered without
 * props.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { clipped } from '@/ui/layout/clipped';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { DrawnLater } from '@/ui/pager/DrawnLater';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { FeedItemController } from '../feed/FeedItemController';
import { StickerScopeContext } from '../sticker/placing/StickerScope';
import { BlockedPostCover } from './BlockedPostCover';
import { MediaPostPage } from './MediaPostPage';
import { PostOverlay } from './PostOverlay';
import { bodyKindOf, type PostBodyKind } from './postBody';
import { PostPageScope } from './postPageScope';
import { BottomShade, TopShade } from './shades';
import { ProcessingPostPage, TextPostPage } from './TextPostPage';
import { VideoPostPage } from './VideoPostPage';

/**
 * The keys are the kinds that bodyKindOf returns, so a new kind needs its body here.
 */
const bodies = {
  processing: ProcessingPostPage,
  media: MediaPostPage,
  video: VideoPostPage,
  text: TextPostPage,
};

/** A post as a full page, with its author and its buttons over the content. */
export function SwipeFeedPostPage({ controller }: { controller: FeedItemController }) {
  const { surfaceAlt } = usePalette();
  const { kind, isCovered } = useReactive(() => ({
    kind: bodyKindOf(controller.post.value),
    isCovered: controller.isCovered,
  }));
  // Pictures get black behind them and a shade below. The text kinds draw their own bottom shade
  // inside their card page, only where they need one.
  const showsPicture = kind === 'media' || kind === 'video';
  return (
    <PostPageScope value={controller}>
      <StickerScopeContext value={controller.stickers}>
        <View style={[styles.page, { backgroundColor: showsPicture ? '#000000' : surfaceAlt }]}>
          {!isCovered && <ChangingBody kind={kind} />}
          <TopShade />
          {showsPicture && <BottomShade />}
          {isCovered ? (
            <BlockedPostCover onShow={() => controller.isRevealed.set(true)} />
          ) : (
            <DrawnLater>
              <PostOverlay showsText={kind !== 'text'} />
            </DrawnLater>
          )}
        </View>
      </StickerScopeContext>
    </PostPageScope>
  );
}

/** A video that has been prepared fades in over what stood in for it. */
function ChangingBody({ kind }: { kind: PostBodyKind }) {
  // Holds the kind of the first render, since useRef ignores later arguments. A page that opens on
  // 'video' shows it at once (0), while one that goes from 'processing' to 'video' fades for 500.
  const first = useRef(kind);
  const Body = bodies[kind];
  return (
    <FadeInSwitch of={kind} duration={kind === first.current ? 0 : 500} style={styles.page}>
      <Body />
    </FadeInSwitch>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, overflow: clipped } });
