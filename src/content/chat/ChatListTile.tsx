import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ChatUserModel, User } from '@/models';
import { AppText } from '@/ui/text/AppText';
import { useTextScale } from '@/ui/text/textGrowth';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { ChatAvatar } from '../user/ChatAvatar';

interface ChatListTileProps {
  /** The other person, in a chat of two. */
  user?: Ref<User> | Ref<ChatUserModel>;
  /** In place of a face: the picture of a group. */
  leading?: ReactNode;
  title: string;
  subtitle?: string;
  /** Unread messages and the like, for screen readers. */
  news?: string;
  trailing?: ReactNode;
  onPress: () => void;
  onLongPress?: () => void;
}

/** The height of each tile: two lines of text, which grow with people's letters, and some room. */
const useTileHeight = () => 22 + 38 * useTextScale();

/** The `getItemLayout` of a `FlatList` of tiles, which then draws no more than those in view. */
export function useChatTileLayout() {
  const length = useTileHeight();
  return (_: unknown, index: number) => ({ length, offset: length * index, index });
}

/** A friend or a group in a list. */
export const ChatListTile = ({
  user,
  leading,
  title,
  subtitle,
  news,
  trailing,
  onPress,
  onLongPress,
}: ChatListTileProps) => (
  <View style={[styles.row, { height: useTileHeight() }]}>
    <Tappable
      aria-label={[title, subtitle, news].filter(Boolean).join(', ')}
      onPress={onPress}
      onLongPress={onLongPress}
      style={styles.chat}
    >
      <View style={styles.leading}>
        {user ? <ChatAvatar user={user} indicator="online" /> : leading}
      </View>
      <View style={styles.texts}>
        <AppText weight={700} numberOfLines={1}>
          {title}
        </AppText>
        {!!subtitle && (
          <AppText variant="bodySmall" color="fgMuted" numberOfLines={1}>
            {subtitle}
          </AppText>
        )}
      </View>
    </Tappable>
    <View>{trailing}</View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: space.md },
  chat: {
    flex: 1,
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    borderRadius: radius.sm,
  },
  leading: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: space.xxs },
});
