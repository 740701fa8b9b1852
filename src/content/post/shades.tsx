import { StyleSheet, View } from 'react-native';
import { useFeedRoom } from '../feed/feedRoom';

const DARK = 'rgba(0, 0, 0, 0.45)';

/** Keeps the system's status bar readable over any picture. */
export function TopShade() {
  const { top } = useFeedRoom();
  return <View style={[styles.top, { height: top + 25 }]} />;
}

/** Keeps white texts at the foot of the page readable. */
export function BottomShade() {
  const { bottom } = useFeedRoom();
  return <View style={[styles.bottom, { height: bottom + 300 }]} />;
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
    backgroundImage: `linear-gradient(transparent, ${DARK} 50%)`,
    pointerEvents: 'none',
  },
});
