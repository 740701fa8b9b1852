/*
 * Puts together the discover page: a search bar, the user's communities, then creators and realms.
 * The shell store supplies the communities and a discover store made from it supplies the rest;
 * each section reads its own list and redraws by itself. Pulling to refresh loads both stores,
 * while choosing the page again in the shell either retries a failed load or scrolls up and
 * refreshes.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { RealmGrid } from '@/content/realm/RealmGrid';
import { VerifiedBadge } from '@/content/user/UserBadges';
import { openSearchPage } from '@/pages/search';
import { membershipReads } from '@/services/communities/membership';
import { DiscoverStore } from '@/services/discover/DiscoverStore';
import { currentShellStore, type ShellStore } from '@/services/shell/ShellStore';
import { SearchLink } from '@/ui/forms/inputs/SearchField';
import { PAGE_BAR_HEIGHT, PageFrame } from '@/ui/layout/PageFrame';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeaderStrip } from '@/ui/sections/SectionHeaderStrip';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { space } from '@/ui/theme/spacing';
import { CreatorsGrid } from './CreatorsGrid';
import { MyCommunitiesRow } from './MyCommunitiesRow';

/** A shop window: creators and realms that one may not know yet, and the way to search. */
export function DiscoverPage() {
  // Nothing is drawn until there is a shell. Keeping the rest in a component of its own lets its
  // hooks rely on one.
  const shell = useRefValue(currentShellStore);
  return shell && <Discover shell={shell} />;
}

function Discover({ shell }: { shell: ShellStore }) {
  // The store and the scroll controller are made on the first render and kept, so the list and the
  // handler below go on talking to the same two objects.
  const [store] = useState(() => DiscoverStore.of(shell));
  const [controller] = useState(() => new ScrollToTopController());
  useEffect(() => {
    // There is one handler per name, so setting it again replaces the old one. With an issue at
    // hand a retry is what helps; otherwise the list goes to the top and refreshes. The cleanup
    // removes the handler, so that a page that is gone is no longer called.
    shell.onReselect.set('discover', () => {
      if (store.errors.issue.peek()) void store.errors.retryNow();
      else controller.scrollToTopAndRefresh();
    });
    return () => void shell.onReselect.delete('discover');
  }, [shell, store, controller]);
  const isLoading = useReactive(() => !store.isLoaded.value);
  // Both loads start without waiting for each other. While a membership is changing, Promise.all
  // gets false in place of the second promise, which counts as settled, so the refresh ends with
  // the discover store alone; the shell's load still runs on in the background.
  const refresh = async () => {
    // The second tells what was joined or left on another device.
    const communities = shell.load();
    // A join that has no answer yet can hold it back for long.
    await Promise.all([store.load(), !membershipReads.isChanging && communities]);
  };
  return (
    <PageFrame bar={<SearchBar />}>
      <LoadStateBuilder
        asPage={false}
        controller={store.errors}
        builder={() => (
          <PagedScrollView
            {...{ controller, isLoading }}
            onRefresh={refresh}
            bottomSpacing={space.xl}
          >
            <MyCommunitiesRow shell={shell} />
            <Creators store={store} />
            <Realms store={store} />
          </PagedScrollView>
        )}
      />
    </PageFrame>
  );
}

function SearchBar() {
  const { top } = useSafeAreaInsets();
  // The top inset is added to the height as well as to the padding, because the height includes
  // the padding. With an inset of 44 the bar grows by 44, and the search field keeps its room
  // below the status bar.
  return (
    <View style={[styles.bar, { height: PAGE_BAR_HEIGHT + top, paddingTop: top + space.sm }]}>
      <SearchLink onPress={() => void openSearchPage()} />
    </View>
  );
}

/**
 * With no posts, before loading or after, the header goes too, so no title stands over an empty
 * space. The hook has to stay above that return.
 */
function Creators({ store }: { store: DiscoverStore }) {
  const posts = useRefValue(store.creatorPosts);
  if (posts.length === 0) return null;
  return (
    <>
      <SectionHeaderStrip title="Creators" leading={<VerifiedBadge size={24} />} />
      <CreatorsGrid posts={posts} />
    </>
  );
}

/**
 * Hides itself in the same way when there are no realms, independently of the creators.
 */
function Realms({ store }: { store: DiscoverStore }) {
  const realms = useRefValue(store.realms);
  if (realms.length === 0) return null;
  return (
    <>
      <SectionHeaderStrip title="Realms" icon="portal" />
      <View style={styles.realms}>
        <RealmGrid realms={realms} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  bar: { paddingHorizontal: space.md },
  realms: { padding: space.md },
});
