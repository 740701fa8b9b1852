import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';

interface ImageOverlayLabelProps {
  text: string;
  fontSize?: number;
  maxLines?: number;
  align?: 'left' | 'center' | 'right';
}

/** A text that reads well on any picture. */
export const ImageOverlayLabel = ({
  text,
  fontSize = 12,
  maxLines = 1,
  align = 'left',
}: ImageOverlayLabelProps) => (
  <View style={styles.label}>
    <AppText
      variant="labelMedium"
      size={fontSize}
      color="#ffffff"
      align={align}
      numberOfLines={maxLines}
    >
      {text}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  label: {
    alignSelf: 'flex-start',
    paddingHorizontal: 6,
    paddingVertical: space.xs,
    borderRadius: radius.md,
    backgroundColor: '#000000bf',
  },
});
