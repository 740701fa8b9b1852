import { StyleSheet, View } from 'react-native';
import { CommunityCard } from '@/content/community/CommunityCard';
import { useCommunityColumns } from '@/content/community/CommunityGrid';
import { GameListItem } from '@/content/game/GameListItem';
import { RealmCard } from '@/content/realm/RealmCard';
import { useRealmColumns } from '@/content/realm/RealmGrid';
import { PagedUserList } from '@/content/user/PagedUserList';
import type { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { Community, Game, Realm, User } from '@/models';
import { GridCell } from '@/ui/lists/GridCell';
import { PagedListView } from '@/ui/lists/PagedListView';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { SearchEmptyState } from './SearchEmptyState';

interface FoundProps<Item> {
  list: PagedList<Ref<Item>>;
}

export function FoundRealms({ list }: FoundProps<Realm>) {
  const columns = useRealmColumns();
  return (
    <PagedListView
      {...{ list, columns }}
      {...frame}
      keyOf={(realm) => realm.peek().id}
      renderRow={(realm, index) => (
        <GridCell {...{ index, columns }}>
          <RealmCard realm={realm} />
        </GridCell>
      )}
      empty={<SearchEmptyState what="any realms" />}
    />
  );
}

export const FoundUsers = ({ list }: FoundProps<User>) => (
  <PagedUserList list={list} showFollow empty={<SearchEmptyState what="any users" />} />
);

export function FoundCommunities({ list }: FoundProps<Community>) {
  const columns = useCommunityColumns();
  return (
    <PagedListView
      {...{ list, columns }}
      {...frame}
      keyOf={(community) => community.peek().id}
      renderRow={(community, index) => (
        <GridCell {...{ index, columns }}>
          <CommunityCard community={community} />
        </GridCell>
      )}
      empty={<SearchEmptyState what="any communities" />}
    />
  );
}

export function FoundGames({ list }: FoundProps<Game>) {
  const { faint } = usePalette();
  return (
    <PagedListView
      list={list}
      {...frame}
      keyOf={(game) => game.peek().id}
      renderRow={(game, index) => (
        <View style={index > 0 && [styles.divided, { borderColor: faint }]}>
          <GameListItem game={game} showDeveloper />
        </View>
      )}
      empty={<SearchEmptyState what="any games" />}
    />
  );
}

const frame = { bottomSpacing: space.md };

const styles = StyleSheet.create({ divided: { borderTopWidth: StyleSheet.hairlineWidth } });
