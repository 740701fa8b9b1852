import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommunityTile } from '@/content/community/CommunityCard';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { currentUserRef } from '@/models/currentUser';
import { openCommunityCreationPage } from '@/pages/communities';
import { membershipChanges, membershipReads } from '@/services/communities/membership';
import { fetchUserCommunities } from '@/services/communities/userCommunities';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { GridLayout } from '@/ui/lists/GridLayout';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { space } from '@/ui/theme/spacing';

const fetchOwn = () => fetchUserCommunities(currentUserRef.peek()?.peek().username ?? '');

const ownCommunities = () =>
  new PagedList(
    pageNumbers(
      async () => ({
        // A join that has no answer yet can take long: what is there shows meanwhile.
        items: await (membershipReads.isChanging ? fetchOwn() : membershipReads.read(fetchOwn)),
      }),
      { last: 1 },
    ),
    { keyOf: (community) => community.peek().id },
  );

async function load(list: OwnCommunities): Promise<void> {
  const mayBeOld = membershipReads.isChanging;
  await list.refresh();
  if (mayBeOld) void membershipReads.whenSteady().then(list.refresh);
}

type OwnCommunities = ReturnType<typeof ownCommunities>;

/** Every community that the signed-in user is in, and the way to one of their own. */
export function MyCommunitiesScreen() {
  const [list] = useState(ownCommunities);
  useEffect(() => {
    void load(list);
    const changes = membershipChanges.subscribe((community) => {
      if (community.peek().isMember) list.addFirst(community);
      else list.removeWhere((held) => held.peek().id === community.peek().id);
    });
    return () => changes.cancel();
  }, [list]);
  return (
    <PageFrame title="My Communities">
      <LoadStateBuilder
        asPage={false}
        controller={list.errors}
        builder={() => <Communities list={list} />}
      />
    </PageFrame>
  );
}

function Communities({ list }: { list: OwnCommunities }) {
  const { communities, isLoading } = useReactive(() => ({
    communities: list.items.value,
    isLoading: !list.isLoaded.value,
  }));
  return (
    <PagedScrollView isLoading={isLoading} onRefresh={() => load(list)}>
      <View style={styles.column}>
        {communities.length === 0 ? (
          <EmptyState
            illustration={illustrations.endOfFeed}
            message="Looks like you aren't part of any communities yet... Head on over to the Discover tab to find some, or create your own below!"
            scrollable={false}
          />
        ) : (
          <GridLayout
            items={communities}
            keyOf={(community) => community.peek().id}
            columns={4}
            rowSpacing={space.lg}
            columnSpacing={space.md}
            renderItem={(community) => <CommunityTile community={community} size={64} />}
          />
        )}
        <AppButton
          label="Create a Community"
          capitalize={false}
          icon="add"
          variant="outline"
          block
          onPress={createCommunity}
        />
      </View>
    </PagedScrollView>
  );
}

function createCommunity(): void {
  const user = currentUserRef.peek()?.peek();
  if (user?.canCreateCommunities) return void openCommunityCreationPage();
  showGrowlSnackbar('error', {
    message: user
      ? 'You own too many communities. You must remove one before creating another.'
      : 'You must be logged in to do that.',
  });
}

const styles = StyleSheet.create({ column: { padding: space.md, gap: space.xl } });
