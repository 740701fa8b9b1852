import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePostTiles } from '@/content/feed/usePostTiles';
import { RealmCard } from '@/content/realm/RealmCard';
import { useRealmColumns } from '@/content/realm/RealmGrid';
import { openSearchPostsPage } from '@/pages/search';
import type { SearchResults } from '@/services/search/SearchResults';
import { TryAgainRow } from '@/ui/lists/FailedRefreshRow';
import { GridLayout } from '@/ui/lists/GridLayout';
import { PagedListView } from '@/ui/lists/PagedListView';
import { FirstLoad, PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeaderStrip } from '@/ui/sections/SectionHeaderStrip';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { space } from '@/ui/theme/spacing';
import { SearchEmptyState } from './SearchEmptyState';

interface ResultsProps {
  results: SearchResults;
}

/** The first realms that a text found, and all posts. */
export function TopResults({ results }: ResultsProps) {
  const { postsFeed, realms, query } = results;
  const tiles = usePostTiles({
    feed: postsFeed,
    columns: 2,
    showsUser: true,
    openFeed: () => void openSearchPostsPage({ feed: postsFeed, query }),
  });
  const { hasPosts, issue, hasRealms, haveRealmsCome } = useReactive(() => ({
    hasPosts: postsFeed.items.value.length > 0,
    issue: postsFeed.errors.issue.value,
    hasRealms: realms.items.value.length > 0,
    haveRealmsCome: realms.isLoaded.value || realms.errors.issue.value !== null,
  }));
  // Whoever tries the posts again wants the realms, too.
  useEffect(() => {
    if (!issue && !realms.isLoaded.peek()) void realms.refresh();
  }, [realms, issue]);
  // Realms that are asked for again come above what is there.
  const [isWaiting, setWaiting] = useState(!haveRealmsCome);
  if (isWaiting && haveRealmsCome) setWaiting(false);
  if (issue && hasRealms) {
    return (
      <PagedScrollView bottomSpacing={space.md}>
        <TopRealms results={results} />
        <ApiErrorView controller={postsFeed.errors} issue={issue} shrink />
      </PagedScrollView>
    );
  }
  return (
    <PagedListView
      {...tiles}
      list={postsFeed.list}
      isWaiting={isWaiting}
      bottomSpacing={space.md}
      empty={<NoPosts results={results} />}
    >
      <TopRealms results={results} />
      {hasPosts && <SectionHeaderStrip title="Posts" icon="feed" />}
    </PagedListView>
  );
}

/** As many as stand side by side; the others are on the tab of their own. */
function TopRealms({ results: { realms } }: ResultsProps) {
  const columns = useRealmColumns();
  const { found, hasFailed, isBusy } = useReactive(() => ({
    found: realms.items.value,
    hasFailed: realms.errors.issue.value !== null,
    isBusy: realms.isRefreshing.value,
  }));
  if (hasFailed) {
    return (
      <TryAgainRow
        message="Couldn't load realms."
        isBusy={isBusy}
        onPress={() => void realms.refresh()}
      />
    );
  }
  if (found.length === 0) return null;
  return (
    <>
      <SectionHeaderStrip title="Realms" icon="portal" />
      <View style={styles.realms}>
        <GridLayout
          items={found}
          keyOf={(realm) => realm.peek().id}
          columns={columns}
          columnSpacing={space.md}
          maxRows={1}
          renderItem={(realm) => <RealmCard realm={realm} />}
        />
      </View>
    </>
  );
}

function NoPosts({ results: { realms } }: ResultsProps) {
  const { isLoading, hasRealms } = useReactive(() => ({
    isLoading: realms.isRefreshing.value,
    hasRealms: realms.items.value.length > 0,
  }));
  if (hasRealms) return null;
  return isLoading ? <FirstLoad /> : <SearchEmptyState what="anything" />;
}

const styles = StyleSheet.create({ realms: { padding: space.md, paddingBottom: space.xl } });
