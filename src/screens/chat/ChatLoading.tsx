import { StyleSheet, View } from 'react-native';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { AppText } from '@/ui/text/AppText';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { space } from '@/ui/theme/spacing';
import { useHeld } from '@/ui/time/useHeld';

const SLOW_MS = 3000;
const RECONNECTING = 'Reconnecting to chat...';

/** Until the live connection brings what is to be seen. It goes on by itself, however long that takes. */
export function ChatLoading() {
  const isSlow = useHeld(true, SLOW_MS);
  useSpokenText(isSlow ? RECONNECTING : undefined);
  return (
    <View style={styles.centered}>
      <LoadingMascot />
      {isSlow && (
        <AppText color="fgMuted" role="status">
          {RECONNECTING}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  centered: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.md },
});
