/*
 * Lays out samples of how the app writes ages, countdowns and dates, side by side for comparison
 * by eye. The sample dates are offsets from one server time, read once when the module loads, so
 * they keep their distance from each other across renders and can serve as row keys. The rows go
 * through the shared time components and the date formatter.
 */
import { View } from 'react-native';
import { QuestTimeLeftLabel } from '@/content/quest/QuestTimeLeftLabel';
import { CountdownBadge } from '@/content/shop/CountdownBadge';
import { serverNow } from '@/core/serverTime';
import { formatDateWithStyle } from '@/ui/format/dates';
import { AppText } from '@/ui/text/AppText';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { RelativeTimeWithDate } from '@/ui/time/RelativeTimeWithDate';
import { GuideRow, GuideSection } from './GuideSection';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const opened = serverNow().getTime();
/**
 * Takes an offset in milliseconds; a negative one lies in the past, so at(-3 * HOUR) is 10,800,000
 * ms before the module was loaded.
 */
const at = (distance: number) => new Date(opened + distance);

const past = [0, -5 * MINUTE, -3 * HOUR, -2 * DAY, -12 * DAY, -400 * DAY].map(at);
/**
 * These count down from the moment of loading, not of opening the page: the 12 second one has run
 * out if the page is opened later than that.
 */
const future = [12_000, 4 * MINUTE, 26 * HOUR, 3 * DAY + 2 * HOUR, 6 * DAY].map(at);
const styles = ['medium', 'short', 'longDate', 'shortDate', 'shortTimeNoMeridiem'] as const;

export const TimesPage = () => (
  <>
    <GuideSection title="Ages">
      {past.map((date) => (
        <GuideRow key={date.getTime()}>
          <RelativeTimeText date={date} />
          <RelativeTimeText date={date} shorthand color="fgMuted" />
        </GuideRow>
      ))}
    </GuideSection>
    <GuideSection title="Countdowns">
      {future.map((date) => (
        <GuideRow key={date.getTime()}>
          <RelativeTimeText date={date} countdown weight={700} />
          <QuestTimeLeftLabel endsOn={date} tooltipTrigger="tap" />
        </GuideRow>
      ))}
    </GuideSection>
    <GuideSection title="On what is for sale">
      <GuideRow>
        {[-DAY, 26 * HOUR, 6 * DAY].map((distance) => (
          <View key={distance} style={{ width: 110, aspectRatio: 1, backgroundColor: '#2a9d8f' }}>
            <CountdownBadge endsOn={at(distance)} />
          </View>
        ))}
      </GuideRow>
    </GuideSection>
    <GuideSection title="Dates" note="A tap on the age tells the day.">
      <GuideRow>
        <RelativeTimeWithDate date={at(-12 * DAY)} />
      </GuideRow>
      <View>
        {styles.map((style) => (
          <AppText key={style}>{formatDateWithStyle(at(0), style)}</AppText>
        ))}
      </View>
    </GuideSection>
  </>
);
