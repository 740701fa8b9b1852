/*
 * Shows a user's handle as a button that copies the bare username, without the "@" that is drawn
 * before it, and then confirms this in a snackbar.
 */
import { StyleSheet } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { copyText } from '@/platform/clipboard';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/** A user's handle; a tap copies it. */
export function UsernameButton({ user }: { user: Ref<User> }) {
  const username = useReactive(() => user.value.username);
  const copy = async () => {
    // The message waits for the copy to finish, so it isn't shown for one that failed.
    await copyText(username);
    showGrowlSnackbar('success', { message: 'Copied username to clipboard.' });
  };
  return (
    <Tappable
      aria-label={`@${username}, copy username`}
      hitSlop={space.sm}
      onPress={() => void copy()}
      style={styles.name}
    >
      <AppText weight={700} color="fgMuted" align="center" numberOfLines={1}>
        {`@${username}`}
      </AppText>
    </Tappable>
  );
}

/**
 * The name is centred and no wider than its parent, so a long handle is cut to one line instead of
 * running out.
 */
const styles = StyleSheet.create({
  name: {
    alignSelf: 'center',
    maxWidth: '100%',
    paddingHorizontal: space.sm,
    borderRadius: radius.sm,
  },
});
