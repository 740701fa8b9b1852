/*
 * Lays out a channel as a line with picture, name, path and tags. ChannelRow reads the fields from
 * the channel's ref and hands them to ChannelLine, which needs no channel and so also serves feeds
 * that have just a name and a background. The tags arrive as children below the name, so a line
 * without them leaves that place empty.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { CommunityChannel, MediaItem } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { ChannelPicture } from './ChannelPicture';
import { ChannelTags } from './ChannelTags';

interface ChannelRowProps {
  channel: Ref<CommunityChannel>;
  /** Without it the row can't be tapped. */
  onPress?: () => void;
}

/** A channel of a community as a row of a list: its name, and its path where that is another. */
export function ChannelRow({ channel, onPress }: ChannelRowProps) {
  // The background is passed on as a ref and not read here; ChannelPicture reads its value itself
  // and follows a change of picture.
  const { id, shownName, title, background } = useReactive(() => {
    const { id, shownName, title, background } = channel.value;
    return { id, shownName, title, background };
  });
  return (
    <ChannelLine {...{ background, onPress }} name={shownName} path={title}>
      <ChannelTags channelId={id} />
    </ChannelLine>
  );
}

interface ChannelLineProps {
  name: string;
  /**
   * Shown muted behind the name, but only if the two differ. The comparison minds upper and lower
   * case: the name "Art" with the path "art" shows both, while "art" with "art" shows the name
   * once.
   */
  path?: string;
  background: Ref<MediaItem | null>;
  /**
   * Decides the role too: without a handler the line is disabled and isn't announced as a button.
   */
  onPress?: () => void;
  children?: ReactNode;
}

/** The same row for a feed that isn't a channel, such as the frontpage. */
export const ChannelLine = ({ name, path, background, onPress, children }: ChannelLineProps) => (
  <Tappable
    aria-label={name}
    disabled={!onPress}
    role={onPress ? 'button' : undefined}
    onPress={onPress}
    style={styles.row}
  >
    <ChannelPicture name={name} background={background} size={40} />
    <View style={styles.texts}>
      <AppText weight={700} numberOfLines={2}>
        {name}
        {path && path !== name && (
          <TextSpan color="fgMuted" weight={400}>
            {` ${path}`}
          </TextSpan>
        )}
      </AppText>
      {children}
    </View>
  </Tappable>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingVertical: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.sm,
  },
  texts: { flex: 1, alignItems: 'flex-start', gap: space.xs },
});
