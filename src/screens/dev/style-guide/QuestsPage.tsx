/*
 * Shows quests in several states, together with progress bars, prices and things for sale. The
 * sample models are built once, when the module loads, from JSON in the shape that fromJson reads,
 * and the page then draws the same refs as list cards and as daily tiles. Ids come from one
 * running counter, and end times are counted from the server's clock, so samples that should be
 * running or over are so whenever the module is loaded.
 */
import { StyleSheet, View } from 'react-native';
import { CurrencyAmountChip } from '@/content/currency/CurrencyAmountChip';
import { KeyValueFlex } from '@/content/currency/KeyValueFlex';
import { QuestCard } from '@/content/quest/QuestCard';
import { QuestProgressBar } from '@/content/quest/QuestProgressBar';
import { CountdownBadge } from '@/content/shop/CountdownBadge';
import { ProductStage } from '@/content/shop/ProductStage';
import { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { StickerPackModel } from '@/models';
import { CurrencyType } from '@/models/currency';
import { QuestCompletion, QuestModel, QuestStatus } from '@/models/quest';
import { illustrations } from '@/ui/assets/illustrations';
import { AppImage } from '@/ui/image/AppImage';
import { IllustratedBanner } from '@/ui/image/IllustratedBanner';
import { ProgressRing } from '@/ui/motion/ProgressRing';
import { AppText } from '@/ui/text/AppText';
import { GuideRow, GuideSection } from './GuideSection';
import { longName } from './places';
import { sampleItem, samplePicture } from './samples';

/**
 * 60 minutes of 60 seconds of 1000 milliseconds.
 */
const HOUR_MS = 3_600_000;
/**
 * Gives epoch milliseconds; a negative number lies in the past, so -1 is an hour ago. The quests
 * call this once at load and so count down, while the badges for sale call it on each render and
 * start afresh.
 */
const inHours = (hours: number) => serverNow().getTime() + hours * HOUR_MS;

/**
 * Must be declared above the quests and the pack, which raise it while the module loads.
 */
let lastId = 900_000;

/**
 * Builds a quest from defaults, with the given fields spread last so that they win over the
 * defaults.
 */
function quest(title: string, hue: number, fields: object): Ref<QuestModel> {
  // Raises the counter before reading it, so the first quest gets 900001. This has to come before
  // base, which reads the same number for the quest's own id.
  const picture = { id: ++lastId, mediaserver_url: samplePicture(hue) };
  const base = { id: lastId, title, avatar: picture, header: picture };
  return new Ref(QuestModel.fromJson({ ...base, ...fields }));
}

/**
 * The first three are also the daily tiles, so their order matters. They cover an offered quest,
 * running ones at 40, 60 and 99 percent, a complete one, and one that ended an hour ago at 20
 * percent.
 */
const quests = [
  quest('Make Somebody Laugh', 40, { status: QuestStatus.offered, is_new: true }),
  quest('Gather Moths', 200, { status: 1, progress_percent: 40, ends_on: inHours(50) }),
  quest('Something To Collect', 90, { status: 1, progress_percent: 60, has_activity: true }),
  quest(longName, 300, { status: 1, progress_percent: 99, ends_on: inHours(1) }),
  quest('Done', 140, {
    status: 1,
    progress_percent: 100,
    completion_state: QuestCompletion.complete,
  }),
  quest('Too Late', 0, { status: QuestStatus.over, progress_percent: 20, ends_on: inHours(-1) }),
];

/**
 * Takes the number after the six quests, 900007.
 */
const pack = new Ref(StickerPackModel.fromJson({ id: ++lastId, name: 'Moths Of The North' }));
// Set on the model afterwards, as the JSON above carries just an id and a name.
pack.value.mediaItem = sampleItem(250);

/**
 * A Map keeps insertion order, so coins come before the other currency when it is iterated; the
 * second amount tries out a long number.
 */
const prices = new Map([
  [CurrencyType.coins, 1250],
  [CurrencyType.veskbux, 1_234_567],
]);

/** Quests, and what is bought with what they bring. */
export const QuestsPage = () => (
  <>
    <GuideSection title="Quests in lists">
      {quests.map((one) => (
        <QuestCard key={one.peek().id} quest={one} />
      ))}
    </GuideSection>
    <GuideSection title="Daily quests">
      <View style={styles.daily}>
        {quests.slice(0, 3).map((one) => (
          <QuestCard key={one.peek().id} quest={one} isDailyTile />
        ))}
      </View>
    </GuideSection>
    <GuideSection title="How far things are">
      <QuestProgressBar current={1} max={1000} />
      <QuestProgressBar current={3} max={5} isSegmented />
      <QuestProgressBar current={5} max={5} showCheck />
      <GuideRow>
        {[0, 0.35, 1].map((value) => (
          <ProgressRing key={value} value={value} size={64} label="Mastery">
            <AppText size={11}>{`${value * 100}%`}</AppText>
          </ProgressRing>
        ))}
      </GuideRow>
    </GuideSection>
    <GuideSection title="Prices">
      <GuideRow>
        <KeyValueFlex amounts={prices} />
        <CurrencyAmountChip currency={CurrencyType.coins} amount={0} />
      </GuideRow>
    </GuideSection>
    <GuideSection title="For sale">
      <GuideRow>
        {[5, 24 * 40, -1].map((hours) => (
          <View key={hours} style={styles.sale}>
            <AppImage url={samplePicture(250)} />
            <CountdownBadge endsOn={new Date(inHours(hours))} />
          </View>
        ))}
      </GuideRow>
      <ProductStage product={pack} />
    </GuideSection>
    <GuideSection title="What the app's own pages begin with">
      <IllustratedBanner illustration={illustrations.maintenance}>
        <AppText>Something about the page.</AppText>
      </IllustratedBanner>
    </GuideSection>
  </>
);

/**
 * The three daily tiles share one row; the items for sale get a fixed square for the picture and
 * its badge. Their hours are 5, 960 (forty days) and -1, already over.
 */
const styles = StyleSheet.create({
  daily: { flexDirection: 'row', gap: 8 },
  sale: { width: 110, height: 110 },
});
