/*
 * Draws up to two small labels over the end of the message list. The left one warns of a lost
 * connection or, failing that, names those who type; the right one tells that a message is being
 * edited. What they show comes from the room, the client and the shared screen state in one
 * tracked read, and only the loss of the connection is delayed before it counts.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { AppText } from '@/ui/text/AppText';
import { chipGround, onPicture } from '@/ui/text/onPicture';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { useHeld } from '@/ui/time/useHeld';
import { ChatRoomScope } from './ChatRoomScreenState';
import { typingText } from './typingText';

/** Most connections are back before anybody could miss them. */
const PATIENCE_MS = 1000;

/** One line above the input: who is typing, that a message is being changed, that nobody hears. */
export function ChatTypingIndicator({ room }: { room: Ref<ChatRoomModel> }) {
  const screen = useValueScope(ChatRoomScope);
  const { fgMuted, background } = usePalette();
  const { text, isConnected, isEditing, isOnPicture } = useReactive(() => {
    const me = screen.client?.currentUser.value?.value;
    // The user's own entry is left out. With 1 as 'ada' and 2 as 'bob', user 1 reads only "bob is
    // typing...".
    const others = [...room.value.usersTyping.value].filter(([id]) => id !== me?.id);
    // Connected means both that the user is known and that the room is joined, since the screen's
    // channel is null until then. A room that is still being joined therefore counts as
    // unconnected, and the delay below keeps that quiet at first.
    return {
      text: typingText(others.map(([, name]) => name)),
      isConnected: me !== undefined && screen.channel !== null,
      isEditing: screen.editedMessage.value !== null,
      isOnPicture: room.value.background.value !== null,
    };
  });
  // A gap of 400 ms, for example, ends before the warning would appear.
  const isLost = useHeld(!isConnected, PATIENCE_MS);
  if (!isLost && !text && !isEditing) return null;
  const look = {
    size: 11,
    weight: 700,
    color: isOnPicture ? onPicture.color : fgMuted,
    numberOfLines: 1,
  } as const;
  // Without a picture this is false, which a React Native style list skips.
  const shadow = isOnPicture && onPicture.shadow;
  // The labels lie over messages, so each needs a ground of its own to stay readable.
  const ground = [styles.ground, { backgroundColor: isOnPicture ? chipGround : background }];
  // The left half is kept even when it is empty: it takes the free width and so holds "Editing..."
  // at the right edge. A lost connection wins over the typing text, which could be out of date by
  // then.
  return (
    <View style={styles.row} aria-live="polite">
      <View style={styles.start}>
        {(isLost || text !== '') && (
          <View style={ground}>
            {isLost && <AppIcon name="notice" size={12} color={look.color} />}
            <AppText {...look} style={[styles.text, shadow]}>
              {isLost ? '\u00a0Chat disconnected. Reconnect to send a message.' : text}
            </AppText>
          </View>
        )}
      </View>
      {isEditing && (
        <View style={ground}>
          <AppText {...look} style={shadow}>
            Editing...
          </AppText>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // Over the end of the list, which would move with every line that comes and goes.
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: '100%',
    pointerEvents: 'none',
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: space.md,
    paddingHorizontal: space.sm,
  },
  start: { flex: 1, flexDirection: 'row' },
  ground: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    paddingHorizontal: space.xs,
    borderRadius: radius.sm,
  },
  text: { flexShrink: 1 },
});
