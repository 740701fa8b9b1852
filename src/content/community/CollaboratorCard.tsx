/*
 * Shows an invite as a card that leads to the community or game it is for, with one button to
 * accept and one to decline. subjectOf turns either kind of target into a CollaborationSubject, so
 * the card draws both alike, and the same subject is handed back to the caller through accept. One
 * busy state covers both answers: the pressed button shows that it is loading while the other is
 * disabled, until the request settles.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { Collaborator, MediaItem } from '@/models';
import { openCommunityPage } from '@/pages/communities';
import { openGamePage } from '@/pages/games';
import { AppButton } from '@/ui/button/AppButton';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { Tappable } from '@/ui/touch/Tappable';

interface CollaboratorCardProps {
  invite: Ref<Collaborator>;
  accept: (subject: CollaborationSubject) => Promise<void>;
  decline: () => Promise<void>;
}

/** An invite to help run a community or a game, with buttons to answer it. */
export function CollaboratorCard({ invite, accept, decline }: CollaboratorCardProps) {
  const { subject, addedOn } = useReactive(() => ({
    subject: subjectOf(invite.value),
    addedOn: invite.value.addedOn,
  }));
  const { surface } = usePalette();
  const [busy, setBusy] = useState<'accept' | 'decline' | null>(null);
  // Must stay below the hooks, since React needs the same hooks to run on every render, even when
  // the subject becomes known or unknown in between.
  if (!subject) return null;
  // Returns the handler instead of running it, which is why the buttons call the result once more.
  // The kind says which button shows the loading state while act runs.
  const answer = (kind: 'accept' | 'decline', act: () => Promise<void>) => async () => {
    setBusy(kind);
    // A rejection ends in a growl here, so the next line runs after success and failure alike.
    // Without the catch, a failed answer would leave one button loading and the other disabled,
    // with no way to try again.
    await act().catch((error) => showErrorGrowl(error));
    setBusy(null);
  };
  const { title, kind, icon, image } = subject;
  return (
    <View style={styles.row}>
      <Tappable
        aria-label={`${title}, ${kind}`}
        onPress={() => void subject.open()}
        style={styles.subject}
      >
        <MediaItemBackdrop
          mediaItem={image}
          radius="sm"
          fallbackColor={surface}
          style={styles.picture}
        >
          <AppImage
            url={image.peek()?.mediaserverUrl}
            fit="contain"
            fallback={<AppIcon name={icon} color="fgMuted" />}
          />
        </MediaItemBackdrop>
        <View style={styles.texts}>
          <AppText weight={800} numberOfLines={2}>
            {title}
          </AppText>
          <AppText variant="bodySmall" color="fgMuted">
            {kind}
          </AppText>
          <RelativeTimeText date={addedOn} variant="bodySmall" color="fgMuted" />
        </View>
      </Tappable>
      <AppButton
        icon="check"
        accessibilityLabel={`Accept the invite to ${title}`}
        variant="solid"
        primary
        loading={busy === 'accept'}
        disabled={busy === 'decline'}
        onPress={() => void answer('accept', () => accept(subject))()}
      />
      <AppButton
        icon="remove"
        accessibilityLabel={`Decline the invite to ${title}`}
        variant="outline"
        loading={busy === 'decline'}
        disabled={busy === 'accept'}
        onPress={() => void answer('decline', decline)()}
      />
    </View>
  );
}

/**
 * What the card needs to know of either target. The open function holds the ref of its community
 * or game, so the card can lead there without telling the two apart.
 */
export interface CollaborationSubject {
  title: string;
  kind: string;
  icon: IconName;
  image: Ref<MediaItem | null>;
  open: () => Promise<unknown>;
}

/** The community or game that the invite is for; nothing when neither is known. A tracked read. */
function subjectOf({
  communityRef: community,
  gameRef: game,
}: Collaborator): CollaborationSubject | null {
  // The community wins if both are set. One named "Pixels" gives the kind "Community", and the
  // card is then announced as "Pixels, Community".
  if (community) {
    // Reading the value inside the useReactive callback of the card makes the card follow a
    // changed name, not only a change of the invite itself.
    const { name, thumbnail } = community.value;
    const open = () => openCommunityPage('collaboratorRequest', { community });
    return { title: name, kind: 'Community', icon: 'communities', image: thumbnail, open };
  }
  if (!game) return null;
  const { title, thumbnailMediaItem } = game.value;
  const open = () => openGamePage({ game });
  return { title, kind: 'Game', icon: 'gamepad', image: thumbnailMediaItem, open };
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingRight: space.md },
  subject: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.sm,
  },
  picture: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
});
