import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { openContentShopPage } from '@/pages/shop';
import { openVeskydexCollectionPage } from '@/pages/stickers';
import { CollectionOwners } from '@/services/collection/CollectionOwners';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { AppIcon } from '@/ui/icons/AppIcon';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedRows } from '@/ui/lists/PagedScrollView';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useOnReturn } from '@/ui/visibility/useOnReturn';

/** Leads to the collections that the user has a part of. */
export function VeskydexScreen() {
  const [owners] = useState(() => new CollectionOwners());
  useEffect(() => void owners.load(), [owners]);
  // They may have got something new in the shop. Nobody has asked, so a failure says nothing.
  useOnReturn(() => void owners.read().catch(() => {}));
  return (
    <PageFrame title="Veskydex">
      <LoadStateBuilder
        asPage={false}
        controller={owners.errors}
        builder={() => <Owners owners={owners} />}
      />
    </PageFrame>
  );
}

function Owners({ owners }: { owners: CollectionOwners }) {
  const users = useRefValue(owners.users);
  return (
    <PagedRows
      rows={users ?? []}
      keyOf={(user) => user.peek().id}
      renderRow={(user) => (
        <View style={styles.owner}>
          <OwnerRow user={user} />
        </View>
      )}
      isLoading={!users}
      onRefresh={() => owners.load()}
      bottomSpacing={space.xs}
    >
      <View style={styles.content}>
        <View style={styles.picture}>
          <IllustrationImage illustration={illustrations.veskydexBrowse} />
        </View>
        {users?.length === 0 && <NothingYet />}
        {users && users.length > 0 && (
          <AppText variant="titleMedium" align="center">
            Which collection would you like to browse?
          </AppText>
        )}
      </View>
    </PagedRows>
  );
}

const NothingYet = () => (
  <NoticeCard>
    <AppText align="center">
      Your Veskydex allows you to browse all your collectibles in one place. That is, once you have
      some.
    </AppText>
    <AppButton
      label="Get some cool stuff from the shop!"
      capitalize={false}
      primary
      onPress={() => void openContentShopPage('veskydex')}
      style={styles.shop}
    />
  </NoticeCard>
);

function OwnerRow({ user }: { user: Ref<User> }) {
  const { surface } = usePalette();
  const username = useReactive(() => user.value.username);
  return (
    <Tappable
      aria-label={`@${username}`}
      onPress={() => void openVeskydexCollectionPage({ user })}
      style={[styles.row, { backgroundColor: surface }]}
    >
      <UserAvatar user={user} size={32} />
      <AppText variant="titleSmall" numberOfLines={1} style={styles.name}>
        {`@${username}`}
      </AppText>
      <AppIcon name="chevron-right" size={12} />
    </Tappable>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.lg, padding: space.md, paddingBottom: space.lg },
  picture: { alignItems: 'center', paddingTop: space.xl },
  owner: { paddingHorizontal: space.md, paddingBottom: space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
  },
  name: { flex: 1 },
  shop: { marginTop: space.md, alignSelf: 'center' },
});
