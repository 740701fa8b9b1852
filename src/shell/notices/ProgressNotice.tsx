import { useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Ref } from '@/core/ref';
import { type AppNotice, StickerMasteryNotice } from '@/services/actions/notices';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { NoticeProgress } from './NoticeProgress';
import { firstBar, playBar } from './noticeBar';
import { noticeTexts } from './noticeTexts';
import { useNoticeMotion } from './useNoticeMotion';

/** As much of a card as looks in from the edge. */
const PEEKING_WIDTH = 81.5;
const TIME_COLOR = '#F11A5C';

interface ProgressNoticeProps {
  notice: AppNotice;
  width: number;
}

export function ProgressNotice({ notice, width }: ProgressNoticeProps) {
  const palette = usePalette();
  const [bar] = useState(() => new Ref(firstBar(notice)));
  const [height, setHeight] = useState(100);
  const { enter, peek, hold, onTap } = useNoticeMotion(notice, () => void playBar(notice, bar));
  const { title, lines } = useReactive(() => noticeTexts(notice));
  const spoken = [title, ...lines].join(' ');
  useSpokenText(spoken);
  const between = (value: Animated.Value, from: number, to: number) =>
    value.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  const translateX = Animated.add(
    between(peek, width - PEEKING_WIDTH, 0),
    between(enter, 200, 1.5),
  );
  return (
    <Animated.View
      style={[styles.place, { width, height: between(enter, 0, height), opacity: enter }]}
    >
      <Animated.View
        role="status"
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height + space.xs)}
        style={{ transform: [{ translateX }] }}
      >
        <Tappable
          aria-label={spoken}
          onPress={onTap}
          style={[styles.card, { borderColor: palette.muted, backgroundColor: palette.background }]}
        >
          <View style={styles.time}>
            <Animated.View style={[styles.timeLeft, { height: timeLeft(hold) }]} />
          </View>
          <NoticePicture notice={notice} size={48} />
          <View style={styles.texts}>
            <AppText variant="titleSmall" size={13}>
              {title}
            </AppText>
            {lines.map((line) => (
              <AppText key={line} variant="bodySmall" size={11} color="fgMuted">
                {line}
              </AppText>
            ))}
            <NoticeProgress bar={bar} picture={<NoticePicture notice={notice} size={20} />} />
          </View>
        </Tappable>
      </Animated.View>
    </Animated.View>
  );
}

const timeLeft = (hold: Animated.Value) =>
  hold.interpolate({ inputRange: [0, 1], outputRange: ['100%', '0%'] });

function NoticePicture({ notice, size }: { notice: AppNotice; size: number }) {
  const box = useRef({ width: size, height: size }).current;
  const url = useReactive(() =>
    notice instanceof StickerMasteryNotice ? notice.sticker.value.imgUrl : null,
  );
  if (url) return <AppImage url={url} fit="contain" style={box} />;
  return (
    <View style={[styles.picture, box]}>
      <AppIcon name="exp" size={size * 0.7} color="accent" />
    </View>
  );
}

const styles = StyleSheet.create({
  // As wide as the whole card, of which mostly only the edge looks in.
  place: { justifyContent: 'flex-start', pointerEvents: 'box-none' },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: 1.5,
    borderRadius: radius.md,
    boxShadow: elevation4Shadows,
  },
  time: { width: 4, height: 36, justifyContent: 'flex-end' },
  timeLeft: { backgroundColor: TIME_COLOR, borderRadius: radius.md },
  picture: { alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
});
