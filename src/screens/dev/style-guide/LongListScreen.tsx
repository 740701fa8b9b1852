/*
 * Fills a paged list with 2000 generated rows of unequal height. PagedListView draws from a
 * PagedList, which gets its rows from fetchRows page by page. A row carries only its number and a
 * time; MixedRow derives the face, the sentence and the picture from the number, so a row that is
 * drawn again looks the same.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { serverNow } from '@/core/serverTime';
import { trophyImages } from '@/ui/assets/badges';
import { builtInEmojis } from '@/ui/assets/emojis';
import { illustrations } from '@/ui/assets/illustrations';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';

const ROWS = 2000;
const PAGE_SIZE = 500;
/**
 * The spread merges both tables by key, so a name found in both would appear once, with the
 * emoji's image.
 */
const faces = Object.values({ ...trophyImages, ...builtInEmojis });
const pictures = [
  illustrations.highFive,
  illustrations.endOfFeed,
  illustrations.noChat,
  illustrations.error,
];
const sentences = [
  'The demo is out!',
  'Spent the whole weekend on the water shader, and I think that it was worth every minute of it.',
  'Does anybody else keep a cup of tea next to the keyboard until it is cold? It is a game by itself.',
];

interface Row {
  number: number;
  written: Date;
}

/**
 * Wraps around the end of the array: with three sentences, number 7 gives index 1. The array must
 * not be empty, since a remainder by zero is NaN and the cast would hide the undefined that
 * results.
 */
const pick = <Item,>(items: readonly Item[], number: number) =>
  items[number % items.length] as Item;

/**
 * Pages count from 1, so page 1 starts at row 0. Page 4 holds rows 1500 to 1999 and ends the list,
 * because 1500 + 500 is not below 2000.
 */
async function fetchRows(page: number) {
  const now = serverNow().getTime();
  const first = (page - 1) * PAGE_SIZE;
  const items = Array.from({ length: PAGE_SIZE }, (_, i): Row => {
    const number = first + i;
    // The age in seconds is the square of the number, so the times range widely: row 0 is from
    // now, row 60 is an hour old (3600 seconds) and row 1999 about 46 days.
    return { number, written: new Date(now - number * number * 1000) };
  });
  return { items, hasMore: first + PAGE_SIZE < ROWS };
}

export function LongListScreen() {
  // The initializer function runs on the first render only. Building the list directly in the body
  // would give each render a new one, without the pages already loaded.
  const [list] = useState(() => new PagedList(pageNumbers(fetchRows)));
  return (
    <PageFrame title="Long list">
      <PagedListView
        list={list}
        keyOf={(row) => row.number}
        kindOf={(row) => (row.number % 5 === 0 ? 'picture' : 'text')}
        renderRow={(row) => <MixedRow row={row} />}
      />
    </PageFrame>
  );
}

/**
 * The test for a picture must stay the same as in kindOf above, or rows would be filed under the
 * wrong kind. Since the number is a multiple of five here, number / 5 is whole: row 25 gives 5,
 * and 5 % 4 picks the second picture.
 */
function MixedRow({ row: { number, written } }: { row: Row }) {
  const { surface, faint } = usePalette();
  return (
    <View style={[styles.row, { borderColor: faint }]}>
      <Image
        accessibilityLabel=""
        source={pick(faces, number)}
        style={[styles.face, { backgroundColor: surface }]}
      />
      <View style={styles.content}>
        <View style={styles.heading}>
          <AppText weight={700}>{`Player ${number}`}</AppText>
          <RelativeTimeText date={written} shorthand color="fgMuted" variant="bodySmall" />
        </View>
        <AppText>{pick(sentences, number)}</AppText>
        {number % 5 === 0 && (
          <View style={[styles.picture, { backgroundColor: surface }]}>
            <IllustrationImage illustration={pick(pictures, number / 5)} maxHeight={120} />
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md, padding: space.md, borderBottomWidth: 1 },
  face: { width: 40, height: 40, borderRadius: 20 },
  content: { flex: 1, gap: space.xs },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  picture: { alignItems: 'center', borderRadius: radius.md, padding: space.md },
});
