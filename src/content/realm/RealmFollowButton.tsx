/*
 * Binds a toggle button to a realm's follow state. It keeps no copy of that state: label, variant
 * and spoken text all derive from the realm, and a press goes to `toggleRealmFollow` along with
 * the `source` it came from.
 */
import type { RealmFollowSource } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { Realm } from '@/models';
import { toggleRealmFollow } from '@/services/follows/follows';
import { ToggleButton } from '@/ui/button/ToggleButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

interface RealmFollowButtonProps {
  realm: Ref<Realm>;
  source: RealmFollowSource;
  /** Stands on the realm's picture. */
  cardStyle?: boolean;
}

export function RealmFollowButton({ realm, source, cardStyle = false }: RealmFollowButtonProps) {
  const { isFollowing, name } = useReactive(() => {
    const { isFollowing, name } = realm.value;
    return { isFollowing, name };
  });
  // The spoken label carries the realm's name, since "Follow" alone wouldn't tell several cards
  // apart.
  return (
    <ToggleButton
      isOn={isFollowing}
      toggle={() => toggleRealmFollow(realm, source)}
      label={isFollowing ? 'Following' : 'Follow'}
      accessibilityLabel={`${isFollowing ? 'Following, unfollow' : 'Follow'} ${name}`}
      variant={isFollowing ? 'solid' : 'outline'}
      primary={isFollowing}
      overlay={cardStyle}
    />
  );
}
