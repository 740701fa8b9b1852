import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';

/** The cry of a charged sticker. One time in ten it fizzles out. */
export function Exclamation() {
  const [text] = useState(() => (Math.floor(Math.random() * 10) !== 0 ? 'Brrr!' : 'Pfft!'));
  return (
    <View style={styles.box}>
      <AppText variant="labelLarge" color="#ffffff">
        {text}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: space.xs, borderRadius: radius.sm, backgroundColor: '#000000bf' },
});
