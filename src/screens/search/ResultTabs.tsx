import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FoundKind, SearchResults } from '@/services/search/SearchResults';
import { formatCountCompact } from '@/ui/format/counts';
import type { IconName } from '@/ui/icons/AppIcon';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { KeptTabs } from '@/ui/tabs/KeptTabs';
import { TabBar } from '@/ui/tabs/TabBar';
import { FoundCommunities, FoundGames, FoundRealms, FoundUsers } from './FoundLists';
import { SearchTabLabel } from './SearchTabLabel';
import { TopResults } from './TopResults';

type DisplayTab = 'top' | FoundKind;

const labels: Record<DisplayTab, { label: string; icon: IconName }> = {
  top: { label: 'Top', icon: 'emberlit' },
  realms: { label: 'Realms', icon: 'portal' },
  users: { label: 'Users', icon: 'user' },
  communities: { label: 'Communities', icon: 'friends' },
  games: { label: 'Games', icon: 'gamepad' },
};
const tabs = Object.keys(labels) as DisplayTab[];

/** The results of a search: a tab for each kind, and the best of all on the first. */
export function ResultTabs({ results }: { results: SearchResults }) {
  const [selected, select] = useState<DisplayTab>('top');
  const counts = useRefValue(results.counts);
  const drawTab = useCallback(
    (tab: DisplayTab) => {
      if (tab === 'top') return <TopResults results={results} />;
      if (tab === 'realms') return <FoundRealms list={results.realms} />;
      if (tab === 'users') return <FoundUsers list={results.users} />;
      if (tab === 'communities') return <FoundCommunities list={results.communities} />;
      return <FoundGames list={results.games} />;
    },
    [results],
  );
  return (
    <>
      <TabBar
        name="Results"
        scrolls
        tabs={tabs.map((key) => {
          const count = key !== 'top' && counts ? formatCountCompact(counts[key]) : undefined;
          return {
            ...{ key, label: labels[key].label, count },
            draw: (isSelected) => <SearchTabLabel {...{ ...labels[key], count, isSelected }} />,
          };
        })}
        selected={selected}
        onSelect={(key) => select(key as DisplayTab)}
      />
      <View style={styles.tabs}>
        <KeptTabs tabs={tabs} selected={selected} renderTab={drawTab} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ tabs: { flex: 1, overflow: 'hidden' } });
