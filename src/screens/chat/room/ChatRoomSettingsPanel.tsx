/*
 * Lays out the settings of one chat room, which lie over its messages. Two answers decide what
 * appears: whether the room is a group, and whether the user owns it. The background and
 * notification sections are asked for in both kinds of room, the members and the way out belong to
 * groups, and the name form to the group's owner. Going on to the full list of members passes
 * through the shared screen state, which swaps the panel and remembers the way back.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { AppButton } from '@/ui/button/AppButton';
import { formatCountCompact } from '@/ui/format/counts';
import { FormScroller } from '@/ui/forms/FormScroller';
import { ListRow } from '@/ui/lists/ListRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { confirmLeaveGroupChat } from '../confirmLeaveGroupChat';
import { NotificationLevels } from '../NotificationLevels';
import { ChatMember, useChatMembers } from './ChatMember';
import { ChatRoomScope } from './ChatRoomScreenState';
import { GroupNameForm } from './GroupNameForm';
import { RoomBackgroundPicker } from './RoomBackgroundPicker';

/** More are on a page of their own. */
const MEMBERS_SHOWN = 5;

export function ChatRoomSettingsPanel({ room }: { room: Ref<ChatRoomModel> }) {
  const screen = useValueScope(ChatRoomScope);
  const { isGroup, isOwner, memberCount } = useReactive(() => {
    const { isGroup, ownerId, memberCount } = room.value;
    const me = screen.client?.currentUser.value?.value;
    // A chat that is no group has no owner here, whatever its ownerId says, so it never gets the
    // name form. Without a connection `me` is undefined, and the id of an owner does not match it.
    return { isGroup, memberCount, isOwner: isGroup && ownerId === me?.id };
  });
  // The line below the background is drawn in one of two places. For an owner it stands on its
  // own, because the name form above still has to be parted from the notifications when there are
  // no pictures. For others it is a child of the picker and goes away with it; otherwise the panel
  // would begin with a line.
  return (
    <FormScroller contentContainerStyle={styles.sections}>
      {isOwner && <GroupNameForm room={room} />}
      <RoomBackgroundPicker room={room}>{!isOwner && <Divider />}</RoomBackgroundPicker>
      {isOwner && <Divider />}
      <View style={styles.section}>
        <SectionHeader title="Notifications" />
        <NotificationLevels roomId={screen.roomId} isGroup={isGroup} />
      </View>
      {isGroup && (
        <>
          <Divider />
          <View>
            <SectionHeader title="Members" style={styles.inset} />
            <FirstMembers room={room} />
            <AppButton
              label={`View all members (${formatCountCompact(memberCount)})`}
              variant="outline"
              block
              onPress={() => screen.showPanel('members')}
              style={styles.all}
            />
          </View>
          <Divider />
          <ListRow
            label="Leave group"
            icon="logout"
            paddingHorizontal={space.md}
            onPress={() => void confirmLeaveGroupChat(room.peek())}
          />
        </>
      )}
    </FormScroller>
  );
}

/**
 * A component of its own because it calls a hook: the panel draws it for groups only, and a hook
 * may not be called conditionally in the panel itself. The id as key keeps a row with its member
 * when the order changes.
 */
const FirstMembers = ({ room }: { room: Ref<ChatRoomModel> }) =>
  useChatMembers(room, MEMBERS_SHOWN).map((member) => (
    <ChatMember key={member.peek().id} room={room} member={member} />
  ));

function Divider() {
  const { faint } = usePalette();
  return <View style={[styles.divider, { backgroundColor: faint }]} />;
}

const styles = StyleSheet.create({
  sections: { gap: space.lg, paddingVertical: space.md },
  section: { gap: space.sm, paddingHorizontal: space.md },
  inset: { paddingHorizontal: space.md, paddingBottom: space.sm },
  all: { marginHorizontal: space.md, marginTop: space.sm },
  divider: { height: 1.5 },
});
