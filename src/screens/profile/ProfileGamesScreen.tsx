import { useState } from 'react';
import { GameListItem } from '@/content/game/GameListItem';
import { UserOwnedTitle } from '@/content/user/UserOwnedTitle';
import { UserThemed } from '@/content/user/UserThemed';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { developedGames } from '@/services/profiles/userLists';
import { illustrations } from '@/ui/assets/illustrations';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';

/** The games that a user makes. */
export function ProfileGamesScreen({ user }: { user: Ref<User> }) {
  const [games] = useState(() => developedGames(user));
  const isOwn = useReactive(() => isCurrentUser(user.value));
  return (
    <UserThemed user={user}>
      <PageFrame title={isOwn ? 'My Games' : <UserOwnedTitle user={user} title="Games" />}>
        <PagedListView
          list={games}
          keyOf={(game) => game.peek().id}
          renderRow={(game) => <GameListItem game={game} />}
          empty={
            <EmptyState
              illustration={illustrations.endOfFeed}
              message="We couldn't find what you're looking for."
            />
          }
        />
      </PageFrame>
    </UserThemed>
  );
}
