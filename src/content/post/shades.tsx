import { StyleSheet, View } from 'react-native';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useFeedRoom } from '../feed/feedRoom';
import { usePostPage } from './postPageScope';

const DARK = 'rgba(0, 0, 0, 0.45)';

/** Keeps the system's status bar readable over any picture. */
export function TopShade() {
  const { top } = useFeedRoom();
  return <View style={[styles.top, { height: top + 25 }]} />;
}

/** How far it takes the lower shade to become dark. */
const FADE = 150;

/** Keeps white texts at the foot of the page readable, also where they are long. */
export function BottomShade() {
  const { bottom } = useFeedRoom();
  const infoHeight = useRefValue(usePostPage().infoHeight) ?? 0;
  const height = Math.max(bottom + 2 * FADE, infoHeight + FADE);
  const backgroundImage = `linear-gradient(transparent, ${DARK} ${(100 * FADE) / height}%)`;
  return <View style={[styles.bottom, { height, backgroundImage }]} />;
}

const styles = StyleSheet.create({
  top: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    backgroundImage: `linear-gradient(${DARK}, transparent)`,
    pointerEvents: 'none',
  },
  bottom: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    pointerEvents: 'none',
  },
});
