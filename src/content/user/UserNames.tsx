/*
 * Stacks a user's display name over the handle and follows changes to the user; without a user it
 * draws nothing.
 */
import { View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';

/** The title of a page about one user: their name with their handle below. */
export function UserNames({ user }: { user: Ref<User> | Ref<User | null> }) {
  // The cast folds both accepted ref types into the wider one, so one hook call and one null check
  // serve both.
  const held = useRefValue<User | null>(user as Ref<User | null>);
  if (!held) return null;
  return (
    <View accessible role="heading" aria-label={`${held.displayName}, @${held.username}`}>
      <AppText variant="titleLarge" size={17} numberOfLines={1}>
        {held.displayName}
      </AppText>
      <AppText size={13} numberOfLines={1}>
        {`@${held.username}`}
      </AppText>
    </View>
  );
}
