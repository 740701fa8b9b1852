import { StyleSheet, View } from 'react-native';
import { openCollaboratorRequestsPage } from '@/pages/communities';
import { openFriendRequestsPage } from '@/pages/profiles';
import { AccountService } from '@/services/account/AccountService';
import type { NotificationStore } from '@/services/notifications/NotificationStore';
import { countOf } from '@/ui/format/counts';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/** The ways to requests that wait for an answer, while there are any. */
export function RequestBanners({ store }: { store: NotificationStore }) {
  const { invites, received, sent, areInvitesNew, areFriendsNew } = useReactive(() => {
    const account = AccountService.instance;
    return {
      invites: store.inviteCount.value,
      received: store.requestCount.value,
      sent: store.pendingCount.value,
      areInvitesNew: account.hasCollaborationRequests.value,
      areFriendsNew: account.hasFriendRequests.value,
    };
  });
  const isReceived = received > 0;
  return (
    <>
      {invites > 0 && (
        <Banner
          icon="users"
          text={requestsText(invites, 'collaboration')}
          isNew={areInvitesNew}
          onPress={() => void openCollaboratorRequestsPage()}
        />
      )}
      {(isReceived || sent > 0) && (
        <Banner
          icon="friend-requests"
          text={requestsText(
            isReceived ? received : sent,
            `${isReceived ? 'incoming' : 'outgoing'} friend`,
          )}
          isNew={areFriendsNew}
          onPress={() => void openFriendRequestsPage(isReceived ? 'requests' : 'pendings')}
        />
      )}
    </>
  );
}

const requestsText = (count: number, kind: string) =>
  `You have ${countOf(count, `${kind} request`)}.`;

interface BannerProps {
  icon: IconName;
  text: string;
  isNew: boolean;
  onPress: () => void;
}

function Banner({ icon, text, isNew, onPress }: BannerProps) {
  const { surface, accent, biBg } = usePalette();
  return (
    <Tappable
      aria-label={isNew ? `${text} New.` : text}
      onPress={onPress}
      style={[styles.banner, { backgroundColor: surface }]}
    >
      <View style={[styles.icon, { backgroundColor: biBg }]}>
        <AppIcon name={icon} size={18} color="biFg" />
        {isNew && <View style={[styles.mark, { backgroundColor: accent, borderColor: surface }]} />}
      </View>
      <AppText weight={700} style={styles.text}>
        {text}
      </AppText>
      <AppIcon name="chevron-right" size={20} color="fgMuted" />
    </Tappable>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    marginHorizontal: space.md,
    marginBottom: space.sm,
    padding: space.md,
    borderRadius: radius.md,
  },
  icon: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
  },
  mark: {
    position: 'absolute',
    top: -2,
    right: -2,
    width: 14,
    height: 14,
    borderRadius: 7,
    borderWidth: 2,
  },
  text: { flex: 1 },
});
