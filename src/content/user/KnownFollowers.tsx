import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { useTextScale } from '@/ui/text/textGrowth';
import { KnownFollowersRow } from './KnownFollowersRow';
import type { KnownFollowersType } from './knownFollowersText';

interface KnownFollowersProps {
  /** Nobody can tell yet while there are none. */
  users: readonly Ref<User>[] | null;
  count: number;
  type?: KnownFollowersType;
}

/**
 * The followers that the user knows. Their place is kept free until the site has answered: two lines,
 * as the longest text takes.
 */
export const KnownFollowers = ({ users, ...rest }: KnownFollowersProps) => (
  <View style={[styles.place, { height: 32 * useTextScale() }]}>
    {users && (
      <FadeInSwitch>
        <KnownFollowersRow users={users} {...rest} />
      </FadeInSwitch>
    )}
  </View>
);

const styles = StyleSheet.create({ place: { justifyContent: 'center' } });
