import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';

const places = { left: 'flex-start', center: 'center', right: 'flex-end' } as const;

interface ImageOverlayLabelProps {
  text: string;
  fontSize?: number;
  maxLines?: number;
  /** Where it stands, and its lines. */
  align?: keyof typeof places;
}

/** A text that reads well on any picture. */
export const ImageOverlayLabel = ({
  text,
  fontSize = 12,
  maxLines = 1,
  align = 'left',
}: ImageOverlayLabelProps) => (
  <View style={[styles.label, { alignSelf: places[align] }]}>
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
    paddingHorizontal: 6,
    paddingVertical: space.xs,
    borderRadius: radius.md,
    backgroundColor: '#000000bf',
  },
});
