/*
 * Shows what can be collected from one creator, in a section for each type of collectible. The
 * user is resolved first; the page then makes one controller for them, starts its load and passes
 * it down to the sections and cards. Each section has a list of its own that is extended by its
 * own button, while a refresh reloads the whole collection. The shop button appears only when the
 * controller finds that the creator has a shop.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CollectibleCard } from '@/content/collectible/CollectibleCard';
import { UserOwnedTitle } from '@/content/user/UserOwnedTitle';
import type { Ref } from '@/core/ref';
import { User } from '@/models';
import { CollectibleType } from '@/models/collectible';
import { openContentShopPage } from '@/pages/shop';
import type { CollectionTarget } from '@/pages/stickers';
import {
  type CollectionSection,
  VeskydexCollectionController,
} from '@/services/collection/VeskydexCollectionController';
import { fetchUser } from '@/services/profiles/fetchUser';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useScreenSize } from '@/ui/layout/screenSize';
import { GridLayout } from '@/ui/lists/GridLayout';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { space } from '@/ui/theme/spacing';

/**
 * The page needs a user ref, but may be opened with only an id. A user that is already at hand is
 * passed as known, and the fetch goes by the id.
 */
export const VeskydexCollectionScreen = ({ userId, user }: CollectionTarget) => (
  <ModelPageLoader
    type={User}
    id={userId}
    known={user}
    fetch={() => fetchUser({ id: userId })}
    builder={(owner) => <CollectionPage owner={owner} />}
  />
);

/** Everything of one creator that can be collected. */
function CollectionPage({ owner }: { owner: Ref<User> }) {
  // Made once and kept across redraws, since it holds the lists and the pages loaded so far. The
  // cards get this same controller, not a copy.
  const [collection] = useState(() => new VeskydexCollectionController(owner));
  // The void matters: an effect may return only a cleanup function or nothing, and load() would
  // otherwise hand React its result.
  useEffect(() => void collection.load(), [collection]);
  const hasShop = useRefValue(collection.hasShop);
  return (
    <PageFrame
      title={<UserOwnedTitle user={owner} title="Collection" />}
      actions={
        hasShop && (
          <AppButton
            icon="marketplace-filled"
            iconSize={20}
            accessibilityLabel="Shop"
            onPress={() => void openContentShopPage('veskydex-collection', { user: owner })}
          />
        )
      }
    >
      <LoadStateBuilder
        asPage={false}
        controller={collection.errors}
        builder={() => <Sections collection={collection} />}
      />
    </PageFrame>
  );
}

function Sections({ collection }: { collection: VeskydexCollectionController }) {
  const isLoaded = useRefValue(collection.isLoaded);
  // Read through useReactive because sections is a plain property of the controller and not a ref;
  // the refs it reads on the way are what cause a redraw.
  const sections = useReactive(() => collection.sections);
  // Each section is keyed by its type, so the controller must not give two sections of the same
  // type.
  return (
    <PagedScrollView isLoading={!isLoaded} onRefresh={() => collection.load()}>
      {sections.length === 0 ? (
        <EmptyState
          scrollable={false}
          illustration={illustrations.extremeSadness}
          message="There's nothing available from this creator yet. Let them know!"
        />
      ) : (
        <View style={styles.sections}>
          {sections.map((section) => (
            <Section key={section.type} section={section} collection={collection} />
          ))}
        </View>
      )}
    </PagedScrollView>
  );
}

/**
 * Typed as a record over the whole enum, so a new collectible type won't compile until it has a
 * title here.
 */
const titles: Record<CollectibleType, string> = {
  [CollectibleType.avatarFrame]: 'Avatar frames',
  [CollectibleType.background]: 'Backgrounds',
  [CollectibleType.sticker]: 'Stickers',
};

interface SectionProps {
  section: CollectionSection;
  collection: VeskydexCollectionController;
}

function Section({ section: { type, list }, collection }: SectionProps) {
  // Sets the limit for a cell: a third of the screen, but no more than 160. A screen 360 wide
  // gives 120, while one 600 wide would give 200 and is held at 160. The width is read through a
  // hook, so turning the device works it out again.
  const screen = useScreenSize();
  const items = useRefValue(list.items);
  // Belongs to this section's list alone: loading more stickers shows progress on that button and
  // leaves the other sections as they are. Once the list has no more, the button is gone.
  const { hasMore, isLoading } = useReactive(() => ({
    hasMore: list.hasMore.value,
    isLoading: list.isLoadingMore.value,
  }));
  // Items are keyed by textId, read with peek(), since a key is needed only while the grid is
  // drawn anyway.
  return (
    <View style={styles.section}>
      <SectionHeader title={titles[type]} size={19} keepTitle />
      <GridLayout
        items={items}
        keyOf={(item) => item.peek().textId}
        maxItemWidth={Math.min(screen.width / 3, 160)}
        rowSpacing={space.sm}
        columnSpacing={space.xs}
        renderItem={(item) => <CollectibleCard collectible={item} collection={collection} />}
      />
      {hasMore && (
        <AppButton
          label="Load more"
          variant="outline"
          loading={isLoading}
          loadingType="circleProgress"
          onPress={() => void list.loadMore()}
          style={styles.more}
        />
      )}
    </View>
  );
}

/**
 * The button is centred at its own width; without alignSelf it would stretch across the section.
 */
const styles = StyleSheet.create({
  sections: { gap: space.xl, padding: space.md },
  section: { gap: space.md },
  more: { alignSelf: 'center' },
});
