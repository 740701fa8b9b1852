/*
 * Draws the palette as swatches and the text variants as sample lines, in two guide sections. The
 * lists hold palette keys rather than colour values; a swatch looks its keys up through usePalette
 * as it renders. Pair measures and prints a contrast ratio, while Tone shows one colour by itself.
 * The text section is built from the keys of textTheme, so a new variant appears there without an
 * edit here.
 */
import { StyleSheet, View } from 'react-native';
import { contrastingForeground, contrastRatio } from '@/core/color';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { PaletteColor } from '@/ui/theme/palette';
import { radius, space } from '@/ui/theme/spacing';
import { type TextVariant, textTheme } from '@/ui/theme/typography';
import { GuideSection } from './GuideSection';

/**
 * The two keys joined become the React key of a swatch, so a pair must not be listed twice.
 */
const pairs: [background: PaletteColor, foreground: PaletteColor][] = [
  ['background', 'foreground'],
  ['background', 'fgMuted'],
  ['background', 'accent'],
  ['background', 'notice'],
  ['accent', 'accentFg'],
  ['surface', 'foreground'],
  ['surface', 'fgMuted'],
  ['surfaceAlt', 'foreground'],
  ['highlight', 'highlightFg'],
  ['backlight', 'backlightFg'],
  ['notice', 'noticeFg'],
  ['biBg', 'biFg'],
];

/**
 * These are shown as grounds, with no foreground of their own and so no ratio.
 */
const tones: PaletteColor[] = ['muted', 'faintest', 'faint', 'fgQuarter'];

export function ColorsPage() {
  return (
    <>
      <GuideSection title="Colors" note="Each text on its ground, with the contrast of both.">
        <View style={styles.grid}>
          {pairs.map(([background, foreground]) => (
            <Pair key={background + foreground} background={background} foreground={foreground} />
          ))}
        </View>
        <View style={styles.grid}>
          {tones.map((tone) => (
            <Tone key={tone} tone={tone} />
          ))}
        </View>
      </GuideSection>
      <GuideSection title="Text">
        {(Object.keys(textTheme) as TextVariant[]).map((variant) => (
          <AppText key={variant} variant={variant} numberOfLines={1}>
            {variant}
          </AppText>
        ))}
      </GuideSection>
    </>
  );
}

function Pair({ background, foreground }: { background: PaletteColor; foreground: PaletteColor }) {
  const palette = usePalette();
  // The ratio is rounded to one decimal when drawn: 4.46 reads as 4.5, so a value near a limit
  // needs a closer look. It is drawn in contrastingForeground, not in the pair's own foreground,
  // which may be the one that is hard to read.
  const ratio = contrastRatio(palette[background], palette[foreground]);
  return (
    <View
      style={[styles.swatch, { backgroundColor: palette[background], borderColor: palette.faint }]}
    >
      <AppText variant="labelMedium" color={foreground}>
        {foreground}
      </AppText>
      <AppText variant="bodySmall" color={foreground}>
        {`on ${background}`}
      </AppText>
      <AppText variant="labelSmall" color={contrastingForeground(palette[background])}>
        {ratio.toFixed(1)}
      </AppText>
    </View>
  );
}

function Tone({ tone }: { tone: PaletteColor }) {
  const palette = usePalette();
  return (
    <View style={[styles.swatch, { backgroundColor: palette[tone], borderColor: palette.faint }]}>
      <AppText variant="labelMedium">{tone}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  swatch: {
    flexBasis: 110,
    flexGrow: 1,
    padding: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
  },
});
