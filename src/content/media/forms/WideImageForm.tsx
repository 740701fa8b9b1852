/*
 * Shows one wide picture with its cover and buttons, whoever owns it. The owner given in the props
 * is turned into a picture slot, the slot goes into an `ImageForm`, and that form does the
 * loading, uploading, cutting and removing. What is drawn is derived from the form's reactive
 * picture and limits, so a new picture or newly read limits can change the card's shape, colour
 * and buttons. The buttons are there only in the `idle` phase; in the others the cover may take
 * over.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { type Community, CommunityChannel, type User } from '@/models';
import type { CommunityPresetChannel } from '@/models/community';
import { presentRef } from '@/models/store/asRefOf';
import { WIDE_ASPECT_RATIO, wideLimits } from '@/services/media/pictureLimits';
import {
  channelBackgroundSlot,
  communityHeaderSlot,
  type PictureSlot,
  presetBackgroundSlot,
  userHeaderSlot,
} from '@/services/media/pictureSlots';
import { useForm } from '@/ui/forms/useForm';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { floatingShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { ImageForm } from './ImageForm';
import { ImageFormCover, PictureButton, useImageFormPhase } from './ImageFormParts';

export type AnyChannel = Ref<CommunityChannel> | Ref<CommunityPresetChannel>;

/** The owner of the picture; another one needs another `key`. */
type WideImageFormProps =
  | { user: Ref<User>; community?: undefined; channel?: undefined }
  | { community: Ref<Community>; user?: undefined; channel?: undefined }
  | { channel: AnyChannel; user?: undefined; community?: undefined };

/** The wide picture of a user, a community or a channel, to be replaced, cut or removed. */
export function WideImageForm(props: WideImageFormProps) {
  const { surface } = usePalette();
  // The initializer runs on the first render only. Later props don't change the slot, which is why
  // another owner needs another `key`.
  const [slot] = useState(() => slotOf(props));
  const { image } = useForm(() => {
    const image = new ImageForm({
      slot,
      readLimits: wideLimits,
      removeQuestion: 'Are you sure you want to remove this image?',
    });
    return { form: image.form, image };
  });
  const phase = useImageFormPhase(image);
  // Gathers what depends on the picture and on the limits in one reactive read. The card's shape
  // comes from the picture's own ratio, then from that of the limits, then from the constant: a
  // picture of 3 under limits of 2.5 gives 3, and no picture under the same limits gives 2.5. The
  // colour falls back to the palette's surface in the same way. Without a ratio in the limits
  // `canCut` is false and the crop button is left out.
  const view = useReactive(() => {
    const item = image.picture.value;
    const { cropAspectRatio } = image.limits.value;
    return {
      picture: presentRef(image.picture),
      url: item?.mediaserverUrl,
      canCut: cropAspectRatio !== undefined,
      backgroundColor: item?.avgImgColor ?? surface,
      aspectRatio: item?.cropAspectRatio ?? cropAspectRatio ?? WIDE_ASPECT_RATIO,
    };
  });
  const { picture, aspectRatio, backgroundColor } = view;
  // A slot without a `clearPath` gets no remove button, even when it has a picture.
  const { clearPath } = slot;
  // The empty `styles.space` view takes the free width of the row. It is drawn even when the
  // remove button isn't, so the crop and upload buttons keep to the right.
  return (
    <View style={[styles.card, { aspectRatio, backgroundColor }]}>
      <View style={styles.picture}>
        <AppImage url={view.url} />
      </View>
      <ImageFormCover image={image} phase={phase} style={styles.picture} />
      {phase === 'idle' && (
        <View style={styles.buttons}>
          {picture && clearPath && (
            <PictureButton
              icon="remove"
              name="Remove the picture"
              onPress={() => void image.remove(clearPath)}
            />
          )}
          <View style={styles.space} />
          {picture && view.canCut && (
            <PictureButton icon="crop" name="Crop the picture" onPress={() => image.cut(picture)} />
          )}
          <PictureButton icon="add" name="Upload a picture" onPress={() => void image.replace()} />
        </View>
      )}
    </View>
  );
}

/**
 * The props hold exactly one owner, so after the first two checks `channel` is sure to be set.
 * Channels need one more step, as their two kinds have different slots.
 */
function slotOf({ user, community, channel }: WideImageFormProps): PictureSlot {
  if (user) return userHeaderSlot(user);
  if (community) return communityHeaderSlot(community);
  return isOwnChannel(channel) ? channelBackgroundSlot(channel) : presetBackgroundSlot(channel);
}

/**
 * `AnyChannel` exists only as a type, so the class of the object held by the ref has to decide at
 * run time.
 */
const isOwnChannel = (channel: AnyChannel): channel is Ref<CommunityChannel> =>
  channel.peek() instanceof CommunityChannel;

/**
 * `picture` clips to the rounded corners and serves both the image and its cover, so the dark
 * layer keeps the card's shape.
 */
const styles = StyleSheet.create({
  card: { width: '100%', borderRadius: radius.sm, boxShadow: floatingShadows },
  picture: { ...StyleSheet.absoluteFill, borderRadius: radius.sm, overflow: 'hidden' },
  buttons: { flexDirection: 'row', gap: space.sm, padding: space.sm },
  space: { flex: 1 },
});
