import { use } from 'react';
import { StyleSheet, Text, View } from 'react-native';

export function RootApp({ started }: { started: Promise<void> }) {
  use(started);
  return (
    <View style={styles.page}>
      <Text style={styles.name}>Quorvel</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#111111' },
  name: { color: '#ffffff', fontSize: 24 },
});
