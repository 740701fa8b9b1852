/*
 * Collects the pieces that move or answer to touch: a region that tells taps apart, the reorder
 * samples, confetti behind prices and a fan of cards. Two bits of state drive the page, the text
 * of the last tap and whether the cards are spread. Both change only through the handlers here,
 * and the reorder section is given nothing from them.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { KeyValueFlex } from '@/content/currency/KeyValueFlex';
import { CurrencyType } from '@/models/currency';
import { AppButton } from '@/ui/button/AppButton';
import { FannedCard } from '@/ui/cards/FannedCard';
import { ConfettiView } from '@/ui/motion/ConfettiView';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { TapAnimatedRegion, type TapPlace } from '@/ui/touch/TapAnimatedRegion';
import { GuideSection } from './GuideSection';
import { ReorderSection } from './ReorderSection';
import { samplePicture } from './samples';

const prices = new Map([
  [CurrencyType.coins, 1250],
  [CurrencyType.veskbux, 30],
]);
/**
 * Each hue colours a card's picture and is its React key too, so the hues must differ.
 */
const cards = [20, 80, 140, 200, 260];

export function GesturesPage() {
  const { surface } = usePalette();
  const [told, setTold] = useState('Tap once or twice');
  const [isExpanded, setExpanded] = useState(true);
  // Called with a name, it returns the handler, so both kinds of tap share one text. The place is
  // taken as a share of the region: x 0.254 and y 0.5 read as 25 %, 50 %.
  const tell =
    (what: string) =>
    ({ x, y }: TapPlace) =>
      setTold(`${what} at ${Math.round(x * 100)} %, ${Math.round(y * 100)} %`);
  return (
    <>
      <GuideSection title="Taps">
        <TapAnimatedRegion
          aria-label="Tap here"
          hasInk
          onTap={tell('One tap')}
          onDoubleTap={tell('Two taps')}
          style={[styles.region, { backgroundColor: surface }]}
        >
          <AppText>{told}</AppText>
        </TapAnimatedRegion>
      </GuideSection>
      <ReorderSection />
      <GuideSection title="Prices over confetti">
        <ConfettiView>
          <KeyValueFlex amounts={prices} />
        </ConfettiView>
      </GuideSection>
      <GuideSection title="A hand of cards">
        <AppButton
          label={isExpanded ? 'Stash' : 'Spread'}
          variant="outline"
          onPress={() => setExpanded((now) => !now)}
        />
        <View style={styles.hand}>
          {cards.map((hue, index) => (
            <FannedCard key={hue} index={index} count={cards.length} isExpanded={isExpanded}>
              <Image source={samplePicture(hue, 128, 128)} style={styles.card} />
            </FannedCard>
          ))}
        </View>
      </GuideSection>
    </>
  );
}

/**
 * The cards fill their holder through flex, and the hand has a fixed height so the sections keep
 * their place while the cards spread or stash. The region hides its overflow so that what is drawn
 * inside stays within the rounded corners.
 */
const styles = StyleSheet.create({
  region: {
    alignItems: 'center',
    padding: space.xl,
    borderRadius: radius.md,
    overflow: 'hidden',
  },
  hand: { height: 240 },
  card: { flex: 1, borderRadius: radius.md },
});
