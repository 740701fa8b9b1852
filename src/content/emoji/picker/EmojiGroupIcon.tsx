/*
 * Shows a group by its own picture, or by an icon found from its type and name while there is no
 * picture or no address for it. Both are read reactively, so the icon gives way when the picture
 * arrives.
 */
import { View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { EmojiGroup } from '@/models';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

const typeIcons: Record<string, IconName> = {
  legacy: 'bolt-filled',
  'sticker-collection': 'smiley',
  'local-recently-used': 'clock',
};

/**
 * Keys must be in lower case, since iconOf lowers the name before it looks here.
 */
const unicodeIcons: Record<string, IconName> = {
  'smileys & people': 'smiley',
  'smileys & emotion': 'smiley',
  'animals & nature': 'leaf',
  'food & drink': 'burger',
  'travel & places': 'aircraft',
  activities: 'jigsaw',
  objects: 'light-bulb',
  symbols: 'heart-filled',
  flags: 'flags',
};

/**
 * A unicode group named 'Food & Drink' gets 'burger'. One with an unknown name goes straight to
 * 'other-os', without a look at typeIcons.
 */
const iconOf = ({ type, name }: EmojiGroup): IconName =>
  (type === 'unicode' ? unicodeIcons[name.toLowerCase()] : typeIcons[type]) ?? 'other-os';

export function EmojiGroupIcon({ group, size }: { group: Ref<EmojiGroup>; size: number }) {
  // The picture is handed on as its ref, not its value, for the backdrop and the address below to
  // follow.
  const { icon, picture } = useReactive(() => ({
    icon: iconOf(group.value),
    picture: group.value.mediaItem.value ? group.value.mediaItem : null,
  }));
  const url = useReactive(() => picture?.value?.pictureUrl);
  if (!picture || !url) return <AppIcon name={icon} size={size} color="fgMuted" />;
  return (
    <View style={{ width: size, height: size }}>
      <MediaItemBackdrop mediaItem={picture} style={{ flex: 1 }}>
        <AppImage url={url} />
      </MediaItemBackdrop>
    </View>
  );
}
