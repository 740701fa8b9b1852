import { StyleSheet, View } from 'react-native';
import { UserListItem } from '@/content/user/UserListItem';
import { showUserSheet } from '@/content/user/userSheet';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { Ref } from '@/core/ref';
import { EmberlitPost, type SupporterActionModel, type User } from '@/models';
import { oneLinePreview } from '@/models/postPreview';
import { presentRef } from '@/models/store/asRefOf';
import { openPostPage } from '@/pages/posts';
import type { SupportersDashboard } from '@/services/creators/SupportersDashboard';
import { AppButton } from '@/ui/button/AppButton';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppTag } from '@/ui/tag/AppTag';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { openSupporterMessageEditor } from './openSupporterMessageEditor';

interface SupporterActionItemProps {
  action: Ref<SupporterActionModel>;
  dashboard: SupportersDashboard;
}

/** Somebody's support, what it went to, and the thanks that they got or may still get. */
export function SupporterActionItem({ action, dashboard }: SupporterActionItemProps) {
  const { surface } = usePalette();
  const { user, isCharged, post } = useReactive(() => {
    const { user, type, resource } = action.value;
    const held = resource.value;
    return {
      user,
      isCharged: type === 'charged-sticker-placement',
      post: held instanceof EmberlitPost ? (resource as Ref<EmberlitPost>) : null,
    };
  });
  return (
    <View style={[styles.card, { backgroundColor: surface }]}>
      <UserListItem
        user={user as Ref<User>}
        onPress={() => void showUserSheet(user as Ref<User>)}
      />
      <View style={styles.details}>
        {post && <SupportedPost post={post} />}
        <View style={styles.part}>
          <Thanks action={action} dashboard={dashboard} />
        </View>
      </View>
      {isCharged && (
        <View style={styles.badge}>
          <AppTag text="Charged sticker" icon="sticker-filled" variant="highlight" bold />
        </View>
      )}
    </View>
  );
}

function SupportedPost({ post }: { post: Ref<EmberlitPost> }) {
  const preview = useReactive(() => oneLinePreview(post.value));
  return (
    <Tappable
      aria-label={`Post: ${preview}`}
      onPress={() => void openPostPage('creatorDashSupporters', { post })}
      style={styles.part}
    >
      <Label text="Post" />
      <AppText numberOfLines={3}>{preview}</AppText>
    </Tappable>
  );
}

function Thanks({ action, dashboard }: SupporterActionItemProps) {
  const { message, isExpired, isSending } = useReactive(() => ({
    message: presentRef(action.value.message)?.value ?? null,
    isExpired: dashboard.isActionExpired(action.value),
    isSending: dashboard.isSending.value,
  }));
  if (message) {
    return (
      <>
        <Label text={message.skippedOn ? 'Message skipped' : 'Message sent'} />
        <ContentViewer content={message.content} />
        {message.skippedOn && (
          <AppText size={11} color="fgMuted">
            This user supported you multiple times before you said thank you to everyone, so we only
            notified them once.
          </AppText>
        )}
      </>
    );
  }
  if (isExpired) {
    return (
      <>
        <Label text="Expired" />
        <AppText color="fgMuted">This action can no longer be thanked.</AppText>
      </>
    );
  }
  if (isSending) {
    const spinner = () => <CircleProgress color="fgMuted" />;
    return <AppButton label="Sending..." variant="outline" disabled iconBuilder={spinner} />;
  }
  const thank = async () => {
    const message = await openSupporterMessageEditor({ action });
    if (message) await dashboard.showThanks(action, message);
  };
  return <AppButton label="Say thanks" variant="outline" onPress={() => void thank()} />;
}

const Label = ({ text }: { text: string }) => (
  <AppText variant="labelSmall" color="fgMuted">
    {text}
  </AppText>
);

const styles = StyleSheet.create({
  card: { borderRadius: radius.md },
  /** On the upper edge of the card. With larger letters it grows upward, away from the name. */
  badge: {
    position: 'absolute',
    bottom: '100%',
    marginBottom: -space.md,
    right: space.md,
    pointerEvents: 'none',
  },
  details: { flexDirection: 'row', gap: space.md, padding: space.md, paddingTop: 0 },
  part: { flex: 1, gap: space.xs },
});
