import { StyleSheet, View } from 'react-native';
import type { Color } from '@/core/color';
import { AppText } from '@/ui/text/AppText';
import { Tappable } from '@/ui/touch/Tappable';
import { usePalette } from './AppThemeScope';
import { space } from './spacing';
import { TwoColorSwatch } from './TwoColorSwatch';

interface ThemeSwatchProps {
  size: number;
  /** The theme's color; null for the choice of none. */
  color: Color | null;
  /** The theme's other color. */
  second?: Color;
  /** Shown below the color; without it the swatch is the color alone. */
  name?: string;
  /** The name for screen readers, where none is shown. */
  label?: string;
  selected: boolean;
  onTap: () => void;
}

/** A theme to choose, as a disc of its colors. */
export function ThemeSwatch(props: ThemeSwatchProps) {
  const { size, color, name, label, selected, onTap } = props;
  const first = color ?? NO_COLOR;
  const { accent, background } = usePalette();
  const ring = (tone: Color) => ({ borderColor: selected ? tone : 'transparent' });
  return (
    <Tappable
      role="radio"
      aria-checked={selected}
      aria-label={label || name || 'none'}
      onPress={onTap}
      style={styles.swatch}
    >
      <View style={[styles.ring, ring(color ?? accent)]}>
        <View style={[styles.ring, ring(background)]}>
          <TwoColorSwatch size={size} first={first} second={props.second ?? first} />
        </View>
      </View>
      {name !== undefined && (
        <AppText
          variant="labelMedium"
          color={selected ? 'accent' : 'fgMuted'}
          numberOfLines={1}
          align="center"
        >
          {name || 'none'}
        </AppText>
      )}
    </Tappable>
  );
}

const NO_COLOR = '#cccccc';

const styles = StyleSheet.create({
  swatch: { alignItems: 'center', gap: space.sm, paddingVertical: space.sm },
  ring: { borderWidth: 2, borderRadius: 100 },
});
