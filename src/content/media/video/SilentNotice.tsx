import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppIcon } from '@/ui/icons/AppIcon';
import { PAGE_BAR_HEIGHT } from '@/ui/layout/PageFrame';
import { Appearing } from '@/ui/motion/Appearing';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import type { AppVideoController } from '@/ui/video/AppVideoController';

const FADE_MS = 150;

/**
 * Tells on a page that a video fills why it can't be heard: it had to start without its sound. It
 * stands below the bar that may lie over the page.
 */
export function SilentNotice({ controller }: { controller: AppVideoController }) {
  const top = useSafeAreaInsets().top + PAGE_BAR_HEIGHT + space.md;
  const isSilenced = useReactive(() => controller.isPlayingSilenced);
  return (
    <Appearing isShown={isSilenced} duration={FADE_MS} style={[styles.place, { top }]}>
      {isSilenced && (
        <>
          <AppIcon name="audio-mute" size={16} color="#ffffff" />
          <AppText variant="labelMedium" color="#ffffff">
            Tap for sound
          </AppText>
        </>
      )}
    </Appearing>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0, 0, 0, 0.541)',
  },
});
