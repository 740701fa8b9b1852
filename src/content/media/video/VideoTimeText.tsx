import { StyleSheet, View } from 'react-native';
import { formatDurationClock } from '@/ui/format/durations';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import type { AppVideoController } from '@/ui/video/AppVideoController';

/** How far a video is, and how long. */
export function VideoTimeText({ controller }: { controller: AppVideoController }) {
  const text = useReactive(() => {
    const duration = controller.duration.value;
    if (duration < 1) return null;
    return `${formatDurationClock(controller.position.value)} / ${formatDurationClock(duration)}`;
  });
  if (text === null) return null;
  return (
    <View style={styles.chip}>
      <AppText weight={700} color="#ffffff" numberOfLines={1}>
        {text}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    alignSelf: 'flex-start',
    margin: space.sm,
    paddingHorizontal: space.xs,
    paddingVertical: 1,
    borderRadius: radius.md,
    backgroundColor: 'rgba(0, 0, 0, 0.541)',
  },
});
