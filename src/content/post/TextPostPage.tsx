/*
 * Draws the pages of posts without a picture: plain text, and posts that are still being
 * processed. Both put their content into the same TextCard, which places a themed card between the
 * top bar and the information below, over either a dimmed background or a glow. Post, sticker
 * target and the height of the information come from the page scope, not from props.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { withAlpha } from '@/core/color';
import { AppButton } from '@/ui/button/AppButton';
import { EdgeFade } from '@/ui/lists/EdgeFade';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppThemed, usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { useFeedRoom } from '../feed/feedRoom';
import { StickerTargetArea } from '../sticker/placing/StickerTargetArea';
import { ContentViewer } from '../viewer/ContentViewer';
import { TOP_BAR } from './framePlace';
import { openArticle, openPoll } from './openPostDetails';
import { PostItemFrame } from './PostItemFrame';
import { PostMediaGestures } from './PostMediaGestures';
import { PostProcessingView } from './PostProcessingView';
import { usePostPage } from './postPageScope';
import { BottomShade } from './shades';

/** A post that is nothing but text: a card in the reader's own theme. */
export function TextPostPage() {
  const { post } = usePostPage();
  // The text and the two flags follow the post, but the buttons hand on the ref itself, so the
  // sheets they open can follow it too.
  const { text, hasPoll, hasArticle } = useReactive(() => {
    const { leadContent, hasPoll, hasArticle } = post.value;
    return { text: leadContent, hasPoll, hasArticle };
  });
  return (
    <TextCard>
      <EdgeFade length={72}>
        <ContentViewer content={text} style={textStyle} />
      </EdgeFade>
      {(hasPoll || hasArticle) && (
        <View style={styles.buttons}>
          {hasPoll && (
            <AppButton
              label="View Poll"
              capitalize={false}
              variant="outline"
              onPress={() => void openPoll(post, 'Vote')}
            />
          )}
          {hasArticle && (
            <AppButton
              label="Read Article"
              capitalize={false}
              variant="outline"
              onPress={() => void openArticle(post, 'Read Article')}
            />
          )}
        </View>
      )}
    </TextCard>
  );
}

/**
 * The overlay shows the words of every kind but 'text', so here they stand below the card. That is
 * why the bottom shade is asked for even on a post without a background.
 */
export function ProcessingPostPage() {
  const { post } = usePostPage();
  return (
    <TextCard hasTextBelow>
      <PostProcessingView post={post} />
    </TextCard>
  );
}

const textStyle = { baseTextStyle: { size: 17, weight: 700 } } as const;

interface TextCardProps {
  /** The post's own words stand with the information, in white. */
  hasTextBelow?: boolean;
  children: ReactNode;
}

/** In the middle of what the bar above and the information below leave free. */
function TextCard({ hasTextBelow = false, children }: TextCardProps) {
  // The height of the information is shared through the page scope as a ref, and reading it here
  // moves the card whenever that height changes.
  const { post, infoHeight, stickers } = usePostPage();
  const { top } = useFeedRoom();
  const bottom = useRefValue(infoHeight);
  // While the height is null the card is laid out but kept invisible, so it isn't seen jumping.
  // With a top inset of 40 the card's space starts at 96; once infoHeight holds 180, the space
  // ends 180 above the bottom and opacity turns from 0 to 1.
  const place = { top: top + TOP_BAR, bottom: bottom ?? 0, opacity: bottom === null ? 0 : 1 };
  // Chooses between the two grounds: with a background there is a light dim and a bottom shade,
  // without one the glow, and a shade only if hasTextBelow is set.
  const hasBackground = useReactive(() => post.value.background.value !== null);
  return (
    <PostItemFrame>
      {/* All of it lies below the card, whose own text it would darken. */}
      {hasBackground ? <View style={styles.dim} /> : <Glow />}
      {(hasBackground || hasTextBelow) && <BottomShade />}
      <PostMediaGestures>
        <View collapsable={false} style={[styles.space, place]}>
          <AppThemed>
            <StickerTargetArea target={stickers.rootTarget} style={styles.target}>
              <Card>{children}</Card>
            </StickerTargetArea>
          </AppThemed>
        </View>
      </PostMediaGestures>
    </PostItemFrame>
  );
}

/** Where there is no picture, the theme's color shines in from a corner. */
function Glow() {
  // Read outside AppThemed, so this is the palette of the page around the card.
  const { backlight } = usePalette();
  const [near, middle, far] = [0.75, 0.3, 0.05].map((alpha) => withAlpha(backlight, alpha));
  // At 210 degrees the gradient starts in the top right corner and runs down to the left. Its
  // alpha falls from 0.75 to 0.3 at 40% of the way and stays at 0.05 from 80% on.
  const backgroundImage = `linear-gradient(210deg, ${near}, ${middle} 40%, ${far} 80%)`;
  return <View style={[StyleSheet.absoluteFill, { backgroundImage }]} />;
}

/**
 * A component of its own because usePalette has to run below AppThemed. Called in TextCard, it
 * would give the palette from outside the card.
 */
function Card({ children }: { children: ReactNode }) {
  const { background, foreground } = usePalette();
  // On a dark page a dark card has little but its edge to stand out by.
  const look = { backgroundColor: background, borderColor: withAlpha(foreground, 0.08) };
  return <View style={[styles.card, look]}>{children}</View>;
}

const styles = StyleSheet.create({
  space: {
    position: 'absolute',
    left: space.md,
    right: 70,
    paddingBottom: space.lg,
    justifyContent: 'center',
  },
  target: { flexShrink: 1 },
  card: {
    flexShrink: 1,
    gap: space.md,
    padding: space.md - 1,
    borderWidth: 1,
    borderRadius: radius.md,
    boxShadow: elevation4Shadows,
  },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
  dim: {
    ...StyleSheet.absoluteFill,
    backgroundColor: 'rgba(0, 0, 0, 0.15)',
    pointerEvents: 'none',
  },
});
