/*
 * Explains the mastery of one sticker with a percentage, a bar and a sentence that suits the stage
 * reached. A sticker without mastery gets a single line instead.
 */
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { StickerMasteryBar } from './StickerMasteryBar';

/** How far the user has mastered a sticker, and what that is good for. */
export function StickerMasterySection({ mastery }: { mastery: number | null }) {
  // Null and 0 differ: null means mastery doesn't apply, while 0 still gets the bar and a hint to
  // start.
  if (mastery === null) return <AppText>This sticker can't be mastered.</AppText>;
  return (
    <View style={styles.section}>
      <View style={styles.row}>
        <AppText weight={700}>{`${mastery}%`}</AppText>
        <View style={styles.bar}>
          <StickerMasteryBar mastery={mastery} />
        </View>
      </View>
      <AppText color="fgMuted">{textFor(mastery)}</AppText>
    </View>
  );
}

function textFor(mastery: number): string {
  // The same limit at which `StickerMasteryBar` shows its star, so text and star change together.
  // 99 still asks for more use; 99.5 and 100 count as mastered. Change both or neither.
  if (mastery > 99) {
    return "You've mastered this sticker and can now use it for emojis and reactions!";
  }
  return mastery > 0
    ? "Use this sticker to gain mastery. Once you master it, you'll be able to use it for emojis and reactions!"
    : "You haven't used this sticker yet. Use it to gain mastery!";
}

const styles = StyleSheet.create({
  section: { gap: space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  bar: { flex: 1 },
});
