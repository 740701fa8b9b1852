/*
 * Renders fixed samples of small shared views in titled sections, so that their variants can be
 * compared side by side. The page holds no state: its values are written into the JSX, and the
 * grid takes its items from the trophyImages map. Handlers here are the empty one, except on the
 * tappable row, whose tap really calls showQuestsHint and drops the result.
 */
import { Image } from 'expo-image';
import { CurrencyAmountChip } from '@/content/currency/CurrencyAmountChip';
import { showQuestsHint } from '@/content/currency/showQuestsHint';
import { CurrencyType } from '@/models/currency';
import { trophyImages } from '@/ui/assets/badges';
import { illustrations } from '@/ui/assets/illustrations';
import { AppPill } from '@/ui/button/AppPill';
import { RoundArrowButton } from '@/ui/button/RoundArrowButton';
import { GridLayout } from '@/ui/lists/GridLayout';
import { ListRow } from '@/ui/lists/ListRow';
import { TappableRow } from '@/ui/lists/TappableRow';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { LabelChip } from '@/ui/tag/LabelChip';
import { AppText } from '@/ui/text/AppText';
import { HpMeter } from '@/ui/text/HpMeter';
import { GuideRow, GuideSection } from './GuideSection';

/**
 * Lets a piece be drawn with its handler set, such as the pill with onDelete, while a tap changes
 * nothing.
 */
const nothing = () => {};

/**
 * The meters share a limit of 280: 20 used leaves 260, 240 leaves 40, 271 leaves 9, and 312 is 32
 * over. These numbers are also the React keys, so they must stay distinct. In the grid a trophy's
 * name is both key and accessibility label, and aspectRatio derives the image's height from the
 * cell's width.
 */
export const PiecesPage = () => (
  <>
    <GuideSection title="Pills and chips">
      <GuideRow>
        <AppPill label="Add Game" icon="add" onPress={nothing} />
        <AppPill label="Pixel Pals" subLabel="Devlogs" onPress={nothing} onDelete={nothing} />
        <AppPill label="Pixel Pals" subLabel="SELECT CHANNEL" marked onPress={nothing} />
        <LabelChip label="Linux" color="#333333" icon="linux" />
        <CurrencyAmountChip currency={CurrencyType.coins} amount={1250} />
        <CurrencyAmountChip currency={CurrencyType.veskbux} amount={30} backgroundColor="#ccff00" />
      </GuideRow>
    </GuideSection>
    <GuideSection title="Room for a text">
      {[20, 240, 271, 312].map((used) => (
        <HpMeter key={used} used={used} limit={280} />
      ))}
    </GuideSection>
    <GuideSection title="Rows">
      <ListRow icon="cog" label="Settings" showChevron onPress={nothing} />
      <TappableRow
        label="Grab a Friend"
        leading={<IllustrationImage illustration={illustrations.highFive} maxHeight={48} />}
        subtitle={<AppText color="fgMuted">Out since July</AppText>}
        trailing="arrows-v"
        onPress={() => void showQuestsHint()}
      >
        <AppText weight={700}>Grab a Friend</AppText>
      </TappableRow>
      <RoundArrowButton label="Next" onPress={nothing} />
    </GuideSection>
    <GuideSection title="Grid">
      <GridLayout
        items={Object.entries(trophyImages)}
        keyOf={([name]) => name}
        maxItemWidth={80}
        rowSpacing={16}
        columnSpacing={16}
        renderItem={([name, source]) => (
          <Image
            source={source}
            accessibilityLabel={name}
            contentFit="contain"
            style={{ width: '100%', aspectRatio: 1 }}
          />
        )}
      />
    </GuideSection>
  </>
);
