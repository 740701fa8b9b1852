import { useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { withAlpha } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { faintSolidColor } from '@/ui/theme/palette';
import { space } from '@/ui/theme/spacing';
import { ContentViewer } from '../../viewer/ContentViewer';
import { joinParagraphs } from '../../viewer/transformers';

interface LeadTextProps {
  post: Ref<EmberlitPost>;
  size: number;
}

const FADE = 72;
/** So many letters have room on every card, and aren't measured. */
const SHORT = 48;
const LINES_BELOW = 3;

/** On a card without a picture: as high as it is, and where that is too much it fades out. */
export function LeadTextBox({ post, size, isBoxed }: LeadTextProps & { isBoxed: boolean }) {
  const fill = faintSolidColor(usePalette());
  const { text, isShort } = useReactive(() => ({
    text: post.value.leadContent,
    isShort: post.value.leadStr.length <= SHORT,
  }));
  const { isCut, onBoxLayout, onTextLayout } = useIsCut();
  const space = useOutOfReach(true);
  const fade = `linear-gradient(${withAlpha(fill, 0)}, ${fill})`;
  const content = (
    <ContentViewer
      content={text}
      style={{ blockSpacing: 20, baseTextStyle: { size, weight: 700 } }}
    />
  );
  return (
    <View {...space} style={styles.space}>
      <View style={[styles.box, isBoxed && [styles.ground, { backgroundColor: fill }]]}>
        {isShort ? (
          content
        ) : (
          <View onLayout={onBoxLayout} style={styles.shrinking}>
            <View onLayout={onTextLayout}>{content}</View>
          </View>
        )}
        {isCut && !isShort && <View style={[styles.fade, { backgroundImage: fade }]} />}
      </View>
    </View>
  );
}

/** Whether a text is higher than the box that it stands in. */
function useIsCut() {
  const [isCut, setCut] = useState(false);
  const heights = useRef({ box: 0, text: 0 }).current;
  const follow =
    (part: keyof typeof heights) =>
    ({ nativeEvent }: LayoutChangeEvent) => {
      heights[part] = nativeEvent.layout.height;
      if (heights.box > 0) setCut(heights.text > heights.box + 1);
    };
  return { isCut, onBoxLayout: follow('box'), onTextLayout: follow('text') };
}

/** The first lines, below a card that shows a picture. */
export function LeadTextBelow({ post, size }: LeadTextProps) {
  const text = useReactive(() => post.value.leadContent);
  const box = useOutOfReach(true);
  return (
    <View {...box} style={styles.below}>
      <ContentViewer
        content={text}
        transformer={joinParagraphs}
        style={{ maxLines: LINES_BELOW, baseTextStyle: { size, weight: 700 } }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  space: { flex: 1, alignItems: 'flex-start' },
  // Else a long word makes it wider than the card.
  box: { flexShrink: 1, maxWidth: '100%', overflow: 'hidden' },
  shrinking: { flexShrink: 1 },
  ground: { padding: space.sm, borderRadius: space.sm },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: FADE },
  below: { marginTop: space.sm },
});
