import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EarnedTrophyRow } from '@/content/trophy/EarnedTrophyRow';
import { UserOwnedTitle } from '@/content/user/UserOwnedTitle';
import { UserThemed } from '@/content/user/UserThemed';
import type { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import type { EarnedTrophy } from '@/models/trophy';
import { TrophyCollection } from '@/services/profiles/TrophyCollection';
import { formatCount } from '@/ui/format/counts';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { type TabPage, TabPages } from '@/ui/pager/TabPages';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { TrophyGameFilter } from './TrophyGameFilter';

interface ProfileTrophiesScreenProps {
  user: Ref<User>;
  siteTrophyCount: number;
  gameTrophyCount: number;
}

/** The trophies that a user has earned on the site and in games. */
export function ProfileTrophiesScreen(props: ProfileTrophiesScreenProps) {
  const { user, siteTrophyCount: site, gameTrophyCount: game } = props;
  const [trophies] = useState(() => new TrophyCollection(user, { site, game }));
  const isOwn = useReactive(() => isCurrentUser(user.value));
  const counts = useRefValue(trophies.counts);
  const siteTab: TabPage = {
    key: 'site',
    label: 'Quorvel',
    count: formatCount(counts.site),
    page: <TrophyList list={trophies.siteTrophies} isOnly={counts.game < 1} />,
  };
  const gameTab: TabPage = {
    key: 'game',
    label: 'Game Trophies',
    count: formatCount(counts.game),
    page: <GameTrophies trophies={trophies} />,
  };
  return (
    <UserThemed user={user}>
      <PageFrame title={isOwn ? 'My Trophies' : <UserOwnedTitle user={user} title="Trophies" />}>
        <TabPages
          compact
          name="Trophies"
          tabs={[
            ...(counts.site > 0 || counts.game < 1 ? [siteTab] : []),
            ...(counts.game > 0 ? [gameTab] : []),
          ]}
        />
      </PageFrame>
    </UserThemed>
  );
}

function GameTrophies({ trophies }: { trophies: TrophyCollection }) {
  const [gameId, choose] = useState<number | null>(null);
  const games = useRefValue(trophies.games);
  return (
    <View style={styles.fill}>
      {games.length > 0 && <TrophyGameFilter games={games} chosen={gameId} onChoose={choose} />}
      <TrophyList key={gameId} list={trophies.gameTrophies(gameId)} />
    </View>
  );
}

interface TrophyListProps {
  list: PagedList<EarnedTrophy>;
  /** There is no other kind that the user could have earned. */
  isOnly?: boolean;
}

const TrophyList = ({ list, isOnly = false }: TrophyListProps) => (
  <PagedListView
    list={list}
    keyOf={(trophy) => trophy.peek().id}
    renderRow={(trophy, index) => (
      <>
        {index > 0 && <Divider />}
        <EarnedTrophyRow earned={trophy} />
      </>
    )}
    empty={
      <NoCommentsEmptyState
        message={`This user hasn't earned any trophies ${isOnly ? '' : 'of this type '}yet.`}
      />
    }
  />
);

function Divider() {
  const { faint } = usePalette();
  return <View style={{ height: StyleSheet.hairlineWidth, backgroundColor: faint }} />;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
