import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';
import { useFeedRoom } from '../feed/feedRoom';

const DARK = 'rgba(0, 0, 0, 0.45)';
const CLEAR = 'rgba(0, 0, 0, 0)';

/** Keeps the system's status bar readable over any picture. */
export function TopShade() {
  const { top } = useFeedRoom();
  return <LinearGradient colors={[DARK, CLEAR]} style={[styles.top, { height: top + 25 }]} />;
}

/** Keeps white texts at the foot of the page readable. */
export function BottomShade() {
  const { bottom } = useFeedRoom();
  return (
    <LinearGradient
      colors={[CLEAR, DARK, DARK]}
      locations={[0, 0.5, 1]}
      style={[styles.bottom, { height: bottom + 300 }]}
    />
  );
}

const styles = StyleSheet.create({
  top: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'none' },
  bottom: { position: 'absolute', bottom: 0, left: 0, right: 0, pointerEvents: 'none' },
});
