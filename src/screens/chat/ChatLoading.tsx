import { StyleSheet, View } from 'react-native';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { useHeld } from './useHeld';

const SLOW_MS = 3000;

/** Until the live connection brings what is to be seen. It goes on by itself, however long that takes. */
export function ChatLoading() {
  const isSlow = useHeld(true, SLOW_MS);
  return (
    <View style={styles.centered}>
      <LoadingMascot />
      {isSlow && (
        <AppText color="fgMuted" role="status">
          Reconnecting to chat...
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  centered: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.md },
});
