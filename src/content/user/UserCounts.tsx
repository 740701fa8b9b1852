/*
 * Shows three counters in a centered row; the first two open the follows page on their own tab,
 * while the likes have no press handler.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { openProfileFollowsPage } from '@/pages/profiles';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { CountStat } from '@/ui/text/CountStat';

/** A user's numbers: whom they follow, their followers, and their likes. */
export function UserCounts({ user }: { user: Ref<User> }) {
  const { followingCount, followerCount, likeCount } = useReactive(() => user.value);
  // Returns a handler instead of opening the page: the outer call runs during rendering, the inner
  // function on a press.
  const open = (tab: 'following' | 'followers') => () => void openProfileFollowsPage({ user, tab });
  return (
    <View style={styles.row}>
      <CountStat label="Following" count={followingCount} onPress={open('following')} />
      <CountStat label="Followers" count={followerCount} onPress={open('followers')} />
      <CountStat label="Likes" count={likeCount} />
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', justifyContent: 'center' } });
