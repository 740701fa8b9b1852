import { useEffect, useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { ContentViewerStyle } from '@/content/viewer/ContentViewerStyle';
import { showErrorGrowl } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import type { NotificationModel } from '@/models';
import { NotificationModelType } from '@/models/notification/notificationType';
import type { NotificationPreview } from '@/models/notification/notificationTypes';
import type { SentencePart } from '@/models/notification/sentence';
import { openNotificationTarget } from '@/models/notification/target';
import { markNotificationRead } from '@/services/notifications/markNotificationRead';
import type { NotificationStore } from '@/services/notifications/NotificationStore';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { Tappable } from '@/ui/touch/Tappable';
import { notificationPicture, PICTURE_SIZE } from './NotificationPicture';

const logger = new AppLogger('NotificationsScreen');

const DOT_PLACE = 36;

interface NotificationRowProps {
  notification: Ref<NotificationModel>;
  store: NotificationStore;
}

/** A notification: who did what, and to what. Unread ones stand out. */
export function NotificationRow({ notification, store }: NotificationRowProps) {
  const { faintest } = usePalette();
  const row = useReactive(() => {
    const { sentence, preview, type, addedOn } = notification.value;
    return {
      ...notificationPicture(notification.value),
      isUnread: store.isUnread(notification),
      hasTime: type !== NotificationModelType.questNotification,
      sentence,
      preview,
      addedOn,
    };
  });
  const { picture, open, isUnread } = row;
  const previewId = useId();
  // In browsers the preview is no part of the button's name, since it can hold links.
  const hasContent = row.preview && 'content' in row.preview;
  const description = hasContent && { 'aria-describedby': previewId };
  return (
    <View
      testID={`notification-${notification.peek().id}`}
      style={[styles.row, isUnread && { backgroundColor: faintest }]}
    >
      {open && (
        <Tappable aria-label={open.label} onPress={open.run} style={styles.picture}>
          {picture}
        </Tappable>
      )}
      <Tappable
        {...description}
        onPress={() => void openNotification(notification)}
        onLongPress={isUnread ? () => void offerMarkRead(notification) : undefined}
        style={[styles.body, open && styles.besidePicture]}
      >
        {!open && <View style={styles.picture}>{picture}</View>}
        <View style={styles.texts}>
          {row.sentence.length > 0 ? (
            <Sentence parts={row.sentence} />
          ) : (
            <NoSentence type={notification.peek().typeKey} />
          )}
          {row.hasTime && (
            <RelativeTimeText date={row.addedOn} variant="bodySmall" color="fgMuted" />
          )}
          {row.preview && <Preview id={previewId} preview={row.preview} />}
        </View>
      </Tappable>
      {isUnread ? (
        <UnreadDot onPress={() => void markRead(notification)} />
      ) : (
        <View style={[styles.dotPlace, styles.noDot]} />
      )}
    </View>
  );
}

function UnreadDot({ onPress }: { onPress: () => void }) {
  const { accent } = usePalette();
  return (
    <Tappable aria-label="Mark as read" onPress={onPress} style={styles.dotPlace}>
      <View style={[styles.dot, { backgroundColor: accent }]} />
    </Tappable>
  );
}

const Sentence = ({ parts }: { parts: readonly SentencePart[] }) => (
  <AppText numberOfLines={4}>
    {parts.map(({ text, isBold, isItalic }, index) => (
      <TextSpan
        // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a sentence keep their places
        key={index}
        weight={isBold ? 700 : undefined}
        style={isItalic && styles.italic}
      >
        {index > 0 && ' '}
        {text}
      </TextSpan>
    ))}
  </AppText>
);

/** The makers should hear of what this version can't tell. */
function NoSentence({ type }: { type: string }) {
  useEffect(
    () => logger.warning('Encountered non-implemented notification type', { type }),
    [type],
  );
  return <AppText color="fgMuted">Error processing notification</AppText>;
}

const previewStyle: ContentViewerStyle = {
  blockSpacing: space.xs,
  baseTextStyle: { color: 'fgMuted' },
  maxMediaHeight: 120,
};

function Preview({ id, preview }: { id: string; preview: NotificationPreview }) {
  const box = useOutOfReach('content' in preview);
  if ('content' in preview) {
    return (
      <View {...box} id={id} style={styles.content}>
        <ContentViewer content={preview.content} style={previewStyle} />
      </View>
    );
  }
  const { text, isItalic } = preview;
  return (
    <AppText
      color="fgMuted"
      size={isItalic ? 13 : undefined}
      italic={isItalic}
      style={styles.preview}
    >
      {text}
    </AppText>
  );
}

async function openNotification(notification: Ref<NotificationModel>): Promise<void> {
  // Opens the page without waiting: if the site misses that it was read, the next tap tells it.
  markNotificationRead(notification).catch(() => {});
  const { target, typeKey: type, toResource } = notification.peek();
  if (!target) {
    const missing = new Error('Notification is missing [goto] handling');
    logger.severe('No link for notification item.', missing, { type, toResource });
    return;
  }
  try {
    await openNotificationTarget(target);
  } catch (error) {
    showErrorGrowl(error);
  }
}

async function offerMarkRead(notification: Ref<NotificationModel>): Promise<void> {
  const answer = await showConfirmDialog({ message: 'Mark notification as read?' });
  if (answer === true) await markRead(notification);
}

const markRead = (notification: Ref<NotificationModel>) =>
  markNotificationRead(notification).catch(showErrorGrowl);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', paddingLeft: space.md },
  picture: {
    width: PICTURE_SIZE,
    height: PICTURE_SIZE,
    marginTop: space.md,
    marginRight: space.md,
    borderRadius: PICTURE_SIZE / 2,
    zIndex: 1,
  },
  // Reaches under the picture and the dot, so that all of the row reacts.
  body: {
    flex: 1,
    flexDirection: 'row',
    marginLeft: -space.md,
    paddingLeft: space.md,
    marginRight: -DOT_PLACE,
    paddingRight: DOT_PLACE,
  },
  besidePicture: {
    marginLeft: -(PICTURE_SIZE + 2 * space.md),
    paddingLeft: PICTURE_SIZE + 2 * space.md,
  },
  texts: { flex: 1, gap: space.xxs, paddingVertical: space.md },
  italic: { fontStyle: 'italic' },
  preview: { marginTop: space.xs },
  // Its links and pictures belong to the row as a whole.
  content: { marginTop: space.xs, maxHeight: 160, overflow: 'hidden', pointerEvents: 'none' },
  dotPlace: {
    width: DOT_PLACE,
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
    zIndex: 1,
  },
  noDot: { pointerEvents: 'none' },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
