/*
 * Chooses what the chat page shows: the open room, a loading view, or a note that there is none.
 * The open room's id is shared state outside this component, and an address with a room id only
 * asks for that room to be opened. When the client reports the open room as lost, the page closes
 * itself.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { openRoomId } from '@/models/chat/openRoom';
import { openAddressedRoom } from '@/pages/chat';
import { useRoute } from '@/routes/back';
import { closeRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { currentChatClient } from '@/services/chat/ChatClient';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { ChatLoading } from '../ChatLoading';
import { ChatRoomScreen } from './ChatRoomScreen';

/** The page of whichever room is open. */
export function ChatRoomRouteHost({ roomId: addressedId }: { roomId?: number }) {
  const route = useRoute();
  // Starts true for an addressed page, so its first draw shows the loading view and not the note
  // that no room is open.
  const [isOpening, setOpening] = useState(addressedId !== undefined);
  const client = useRefValue(currentChatClient);
  const openId = useRefValue(openRoomId);
  // Follows openId only while the navigator still knows this route. If the page closes and openId
  // turns null, the ref keeps the last id and the room stays visible until the page is gone.
  const shownId = useRef(openId);
  // On its way out the page still shows what it showed.
  if (rootNavigator.find(route.id)) shownId.current = openId;
  const roomId = shownId.current;

  useEffect(() => {
    const losses = client?.lostRooms.subscribe((id) => {
      // Compares with the id open at that moment, so losing some other room leaves this page
      // alone.
      if (id === openRoomId.peek()) closeRoute(route);
    });
    return () => losses?.cancel();
  }, [client, route]);

  // Opening comes before the flag is cleared, so that a room opened right away takes over from the
  // loading view.
  useEffect(() => {
    if (addressedId === undefined) return;
    openAddressedRoom(route, addressedId);
    setOpening(false);
  }, [route, addressedId]);

  // Another room, and another connection's client, begin with nothing chosen.
  if (roomId !== null) return <ChatRoomScreen key={roomId} roomId={roomId} />;
  if (isOpening) {
    return (
      <PageFrame>
        <ChatLoading />
      </PageFrame>
    );
  }
  return (
    <PageFrame>
      <View style={styles.centered}>
        <AppText align="center">You're no longer in a chat room.</AppText>
      </View>
    </PageFrame>
  );
}

const styles = StyleSheet.create({
  centered: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xl },
});
