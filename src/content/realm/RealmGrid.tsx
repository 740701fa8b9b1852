/*
 * Lays realms out as cards in three columns on wide layouts and two elsewhere. Every other card
 * option is shared by all cards in the grid.
 */
import type { Ref } from '@/core/ref';
import type { Realm } from '@/models';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridLayout } from '@/ui/lists/GridLayout';
import { space } from '@/ui/theme/spacing';
import { RealmCard, type RealmCardProps } from './RealmCard';

/**
 * `realm` is left out because the grid sets it for each card.
 */
interface RealmGridProps extends Omit<RealmCardProps, 'realm'> {
  realms: readonly Ref<Realm>[];
}

/** How many realms stand side by side. */
export const useRealmColumns = () => (useIsWideLayout() ? 3 : 2);

export function RealmGrid({ realms, ...card }: RealmGridProps) {
  return (
    <GridLayout
      items={realms}
      keyOf={(realm) => realm.peek().id}
      columns={useRealmColumns()}
      rowSpacing={space.md}
      columnSpacing={space.md}
      renderItem={(realm) => <RealmCard realm={realm} {...card} />}
    />
  );
}
