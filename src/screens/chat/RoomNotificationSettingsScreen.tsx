/*
 * Puts the notification levels of one chat on a scrollable page of their own. It takes a group or
 * a friend and reduces both to what `NotificationLevels` needs: a room id, and whether the held
 * model is a `ChatRoomModel`, which decides the levels on offer.
 */
import { ScrollView, StyleSheet } from 'react-native';
import type { Ref } from '@/core/ref';
import { ChatRoomModel, type ChatUserModel } from '@/models';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { PageFrame } from '@/ui/layout/PageFrame';
import { space } from '@/ui/theme/spacing';
import { NotificationLevels } from './NotificationLevels';
import { roomIdOf } from './roomIdOf';

interface RoomNotificationSettingsScreenProps {
  chat: Ref<ChatRoomModel> | Ref<ChatUserModel>;
}

export const RoomNotificationSettingsScreen = ({ chat }: RoomNotificationSettingsScreenProps) => (
  <PageFrame title="Notification Settings">
    <ScrollView contentContainerStyle={styles.levels}>
      <NotificationLevels roomId={roomIdOf(chat)} isGroup={chat.peek() instanceof ChatRoomModel} />
      <BottomRoom />
    </ScrollView>
  </PageFrame>
);

const styles = StyleSheet.create({ levels: { padding: space.md } });
