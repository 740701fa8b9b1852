/*
 * Finds a realm by its path and shows it as a folding page with its posts in two columns.
 * ModelPageLoader gets the realm that may already be known together with fetch, and its builder
 * opens the page with the ref it hands over. OpenedPage makes one OpenRealm from that ref, which
 * carries the errors, the followers and the feed for everything below, and closes it on unmount.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePostTiles } from '@/content/feed/usePostTiles';
import { NewPostButton } from '@/content/post/NewPostButton';
import { apiPath } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import type { Ref } from '@/core/ref';
import { Realm } from '@/models';
import { openRealmPostsPage, type RealmTarget } from '@/pages/realms';
import { siteBaseUrl } from '@/platform/addresses';
import { fetchRealmByPath, OpenRealm } from '@/services/realms/OpenRealm';
import { illustrations } from '@/ui/assets/illustrations';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { FoldingPage } from '@/ui/folding/FoldingPage';
import { listTab } from '@/ui/folding/FoldingTab';
import { shareAddress } from '@/ui/links/shareAddress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { space } from '@/ui/theme/spacing';
import { RealmHeader, RealmPicture } from './RealmHeader';

/** One realm: what it is called, who follows it, and the posts that gather there. */
export function RealmScreen({ realm, path }: RealmTarget) {
  // A ref and not state, since storing the answer should not cause a render. fetch fills it before
  // it returns the realm, so it is there when the builder runs on the result. A known realm drawn
  // before any fetch passes undefined.
  const answer = useRef<JsonMap>(undefined);
  const fetch = async () => {
    const found = await fetchRealmByPath(path);
    answer.current = found.answer;
    return found.realm;
  };
  return (
    <ModelPageLoader
      type={Realm}
      known={realm}
      fetch={fetch}
      builder={(found) => <OpenedPage realm={found} answer={answer.current} />}
    />
  );
}

function OpenedPage({ realm, answer }: { realm: Ref<Realm>; answer?: JsonMap }) {
  // Made once per mount, so an answer that arrives in a later render is not taken up.
  const [page] = useState(() => new OpenRealm(realm, answer));
  // The outer function does nothing on mount; it just returns the cleanup that closes the page.
  useEffect(() => () => page.close(), [page]);
  return (
    <LoadStateBuilder controller={page.errors} builder={() => <RealmPageView page={page} />} />
  );
}

function RealmPageView({ page }: { page: OpenRealm }) {
  const { realm, postsFeed } = page;
  // Null stands for not loaded yet, so a realm with an empty list of known followers counts as
  // loaded and gets its button for a new post.
  const { name, isLoaded } = useReactive(() => ({
    name: realm.value.name,
    isLoaded: page.knownFollowers.value !== null,
  }));
  const tiles = usePostTiles({
    feed: postsFeed,
    columns: 2,
    showsUser: true,
    // The posts page receives the very feed the grid uses, so both work on the same list.
    openFeed: () => void openRealmPostsPage({ realm, feed: postsFeed }),
  });
  return (
    <View style={styles.page}>
      <FoldingPage
        title={name}
        actions={
          <MoreOptionsButton
            onPress={() => void showActionItemsSheet(closingFirst([shareItem(realm)]))}
          />
        }
        picture={<RealmPicture realm={realm} />}
        header={<RealmHeader page={page} />}
        tabs={[listTab({ key: 'posts', label: 'Posts', ...tiles, empty: <NoPosts /> })]}
        onRefresh={page.load}
      />
      <NewPostButton realm={realm} shown={isLoaded} />
    </View>
  );
}

const NoPosts = () => (
  <View style={styles.empty}>
    <EmptyState
      illustration={illustrations.endOfFeed}
      message="We couldn't find any posts here."
      maxHeight={120}
      scrollable={false}
    />
  </View>
);

/**
 * peek reads the path without subscribing, which suits a function that runs when the item is
 * tapped.
 */
const realmShareUrl = (realm: Ref<Realm>): string =>
  siteBaseUrl + apiPath`/realm/${realm.peek().path}`;

const shareItem = (realm: Ref<Realm>) => ({
  label: 'Share',
  icon: 'share-airplane' as const,
  // A failed share ends in an error message instead of an unhandled rejection.
  onTap: () => void shareAddress(realmShareUrl(realm)).catch((error) => showErrorGrowl(error)),
});

const styles = StyleSheet.create({ page: { flex: 1 }, empty: { paddingTop: space.xxl } });
