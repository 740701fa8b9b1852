import { StyleSheet, View } from 'react-native';
import { withAlpha } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { faintSolidColor } from '@/ui/theme/palette';
import { radius, space } from '@/ui/theme/spacing';
import { ContentViewer } from '../../viewer/ContentViewer';
import { baseLook } from '../../viewer/RenderScope';

interface LeadTextProps {
  post: Ref<EmberlitPost>;
  size: number;
}

const FADE = 72;
/** So many letters have room on every card. */
const SHORT = 48;
const LINES_BELOW = 3;

/** On a card without a picture. A long one fills it, and fades out towards the end. */
export function LeadTextBox({ post, size, isBoxed }: LeadTextProps & { isBoxed: boolean }) {
  const fill = faintSolidColor(usePalette());
  const { text, isLong } = useReactive(() => ({
    text: post.value.leadContent,
    isLong: post.value.leadStr.length > SHORT,
  }));
  const space = useOutOfReach(true);
  const fade = `linear-gradient(${withAlpha(fill, 0)}, ${fill})`;
  return (
    <View ref={space} style={styles.space}>
      <View
        style={[
          styles.box,
          isLong && styles.filling,
          isBoxed && [styles.ground, { backgroundColor: fill }],
        ]}
      >
        <ContentViewer
          content={text}
          style={{ blockSpacing: 20, baseTextStyle: { size, weight: 700 } }}
        />
        {isLong && <View style={[styles.fade, { backgroundImage: fade }]} />}
      </View>
    </View>
  );
}

/** The first lines, below a card that shows a picture. */
export function LeadTextBelow({ post, size }: LeadTextProps) {
  const text = useReactive(() => post.value.leadContent);
  const box = useOutOfReach(true);
  const { lineHeight } = baseLook({ size });
  return (
    <View ref={box} style={[styles.below, { maxHeight: LINES_BELOW * lineHeight }]}>
      <ContentViewer
        content={text}
        style={{
          blockSpacing: 0,
          maxLines: LINES_BELOW,
          baseTextStyle: { size, weight: 700 },
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  space: { flex: 1, alignItems: 'flex-start' },
  box: { flexShrink: 1, overflow: 'hidden' },
  filling: { flexGrow: 1 },
  ground: { padding: space.sm, borderRadius: space.sm },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: FADE },
  below: { marginTop: space.sm, borderRadius: radius.sm, overflow: 'hidden' },
});
