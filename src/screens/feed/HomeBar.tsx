import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CurrencyAmountChip } from '@/content/currency/CurrencyAmountChip';
import { UserAvatar } from '@/content/user/UserAvatar';
import { CurrencyType } from '@/models/currency';
import { openContentShopPage } from '@/pages/shop';
import { AccountService } from '@/services/account/AccountService';
import type { HomeFeedController } from '@/services/feeds/HomeFeedController';
import { QuestService } from '@/services/quests/QuestService';
import type { ShellStore } from '@/services/shell/ShellStore';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { TightTexts } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { type HomeTab, homeTabs } from './homeTabs';

const HEIGHT = 56;
const AVATAR_SIZE = 32;

/** Lies over the feeds: the own menu, the two feeds, the own money. */
export function HomeBar({ store, feeds }: { store: ShellStore; feeds: HomeFeedController }) {
  const { top } = useSafeAreaInsets();
  return (
    <TightTexts>
      <View style={[styles.bar, { height: HEIGHT + top, paddingTop: top }]}>
        <View style={styles.shade} />
        <View style={styles.side}>
          <MenuButton store={store} />
        </View>
        <View role="tablist" aria-label="Feeds" style={styles.tabs}>
          {homeTabs.map((tab) => (
            <TabHeaderItem key={tab.key} tab={tab} store={store} feeds={feeds} />
          ))}
        </View>
        <View style={[styles.side, styles.end]}>
          <Balances />
        </View>
      </View>
    </TightTexts>
  );
}

function MenuButton({ store }: { store: ShellStore }) {
  const hasNews = useReactive(
    () => AccountService.instance.initialPackWatermark.value || QuestService.instance.hasNews,
  );
  return (
    <Tappable
      aria-label={hasNews ? 'Open menu, something new' : 'Open menu'}
      onPress={() => store.profileMenuOpen.set(true)}
      style={styles.menu}
    >
      <UserAvatar
        user={AccountService.instance.userRef}
        size={AVATAR_SIZE}
        showMarks={false}
        showFrame={false}
      />
      {hasNews && <View style={styles.menuDot} />}
    </Tappable>
  );
}

interface TabHeaderItemProps {
  tab: HomeTab;
  store: ShellStore;
  feeds: HomeFeedController;
}

function TabHeaderItem({ tab: { key, label }, store, feeds }: TabHeaderItemProps) {
  const { notice } = usePalette();
  const { isSelected, hasNews } = useReactive(() => ({
    isSelected: store.homeFeedTab.value === key,
    hasNews: key === 'following' && AccountService.instance.activityCount.value >= 1,
  }));
  return (
    <Tappable
      role="tab"
      aria-selected={isSelected}
      aria-label={hasNews ? `${label}, something new` : label}
      pressColor="none"
      onPress={() => (isSelected ? feeds.activeFeed.onReselect() : store.homeFeedTab.set(key))}
      style={styles.tab}
    >
      <AppText
        size={16}
        weight={800}
        color="#ffffff"
        style={[styles.label, !isSelected && styles.quiet]}
      >
        {label}
      </AppText>
      <View style={[styles.line, isSelected && styles.selected]} />
      {hasNews && <View style={[styles.dot, { backgroundColor: notice }]} />}
    </Tappable>
  );
}

function Balances() {
  const account = AccountService.instance;
  const { coins, veskbux, isKnown } = useReactive(() => ({
    isKnown: account.knowsBalances.value,
    coins: account.coinBalance.value,
    veskbux: account.veskbuxBalance.value,
  }));
  const look = { fontSize: 9, backgroundColor: 'rgba(0,0,0,0.4)', style: styles.balance };
  return (
    <Tappable
      aria-label="Open shop"
      onPress={() => void openContentShopPage('home-currencies')}
      style={[styles.balances, !isKnown && styles.unknown]}
    >
      <CurrencyAmountChip currency={CurrencyType.coins} amount={coins} {...look} />
      <CurrencyAmountChip currency={CurrencyType.veskbux} amount={veskbux} {...look} />
    </Tappable>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  shade: {
    ...StyleSheet.absoluteFill,
    bottom: -space.lg,
    backgroundImage: 'linear-gradient(rgba(0,0,0,0.5), rgba(0,0,0,0.4) 50%, transparent)',
    pointerEvents: 'none',
  },
  unknown: { opacity: 0 },
  side: { flex: 1, alignItems: 'flex-start', pointerEvents: 'box-none' },
  end: { alignItems: 'flex-end' },
  menu: { marginLeft: space.sm, padding: space.xs, borderRadius: radius.pill },
  menuDot: {
    position: 'absolute',
    top: 2,
    right: 2,
    width: 10,
    height: 10,
    borderRadius: 5,
    backgroundColor: '#f11a5c',
  },
  tabs: { flexDirection: 'row', gap: space.xs },
  tab: { height: 44, paddingHorizontal: space.sm, justifyContent: 'center' },
  label: {
    textShadowColor: 'rgba(0, 0, 0, 0.5)',
    textShadowOffset: { width: 0, height: 0 },
    textShadowRadius: 4,
  },
  quiet: { opacity: 0.7 },
  line: { height: 3, borderRadius: 2, marginTop: 2, marginHorizontal: 4 },
  selected: { backgroundColor: '#ffffff' },
  dot: { position: 'absolute', top: 8, right: 0, width: 8, height: 8, borderRadius: 4 },
  balance: { alignSelf: 'stretch' },
  balances: { paddingLeft: space.sm, paddingRight: space.md, paddingVertical: 4, gap: 4 },
});
