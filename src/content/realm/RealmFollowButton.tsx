import { useState } from 'react';
import type { RealmFollowSource } from '@/core/analytics';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { Realm } from '@/models';
import { toggleRealmFollow } from '@/services/follows/follows';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

interface RealmFollowButtonProps {
  realm: Ref<Realm>;
  source: RealmFollowSource;
  /** Stands on the realm's picture. */
  cardStyle?: boolean;
}

export function RealmFollowButton({ realm, source, cardStyle = false }: RealmFollowButtonProps) {
  const [busy, setBusy] = useState(false);
  const { isFollowing, name } = useReactive(() => realm.value);
  const toggle = async () => {
    setBusy(true);
    await toggleRealmFollow(realm, source).catch((error) => showErrorGrowl(error));
    setBusy(false);
  };
  return (
    <AppButton
      label={isFollowing ? 'Following' : 'Follow'}
      accessibilityLabel={isFollowing ? `Unfollow ${name}` : `Follow ${name}`}
      icon={isFollowing ? 'check' : undefined}
      variant={isFollowing ? 'solid' : 'outline'}
      primary={isFollowing}
      overlay={cardStyle}
      loading={busy}
      onPress={() => void toggle()}
    />
  );
}
