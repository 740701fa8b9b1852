/*
 * This form, for a user's avatar and a community's thumbnail, and `WideImageForm`, for headers
 * and backgrounds, load, upload, cut (`openCropperPage`) and remove by themselves and need no
 * form around them. The site's answers change the records that show the picture.
 */

import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommunityThumbnail } from '@/content/community/CommunityThumbnail';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { Community, User } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { squareLimits } from '@/services/media/pictureLimits';
import { avatarSlot, communityThumbnailSlot } from '@/services/media/pictureSlots';
import { useForm } from '@/ui/forms/useForm';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { ImageForm } from './ImageForm';
import { ImageFormCover, PictureButton, useImageFormPhase } from './ImageFormParts';

/** The owner of the picture; another one needs another `key`. */
type SquareImageFormProps =
  { user: Ref<User>; community?: undefined } | { community: Ref<Community>; user?: undefined };

const SIZE = 160;
const RING = 1.5;

/** The round picture of a user or a community, to be replaced, cut or removed. */
export function SquareImageForm({ user, community }: SquareImageFormProps) {
  const { surface, surfaceAlt } = usePalette();
  const [slot] = useState(() => (user ? avatarSlot(user) : communityThumbnailSlot(community)));
  const { image } = useForm(() => {
    const image = new ImageForm({
      slot,
      readLimits: squareLimits,
      removeQuestion: 'Are you sure you want to remove this?',
    });
    return { form: image.form, image };
  });
  const phase = useImageFormPhase(image);
  const picture = useReactive(() => presentRef(image.picture));
  const { clearPath } = slot;
  return (
    <View style={styles.box}>
      <View style={[styles.ring, { backgroundColor: surface, borderColor: surfaceAlt }]}>
        {user ? (
          <UserAvatar user={user} size={SIZE - 2 * RING} showMarks={false} />
        ) : (
          <CommunityThumbnail community={community} size={SIZE - 2 * RING} />
        )}
        <ImageFormCover image={image} phase={phase} style={styles.round} />
      </View>
      {phase === 'idle' && (
        <>
          {picture && clearPath && (
            <PictureButton
              icon="remove"
              name="Remove the picture"
              onPress={() => void image.remove(clearPath)}
              style={styles.topLeft}
            />
          )}
          <PictureButton
            icon="add"
            name="Upload a picture"
            onPress={() => void image.replace()}
            style={styles.topRight}
          />
          {picture && (
            <PictureButton
              icon="crop"
              name="Crop the picture"
              onPress={() => image.cut(picture)}
              style={styles.middleRight}
            />
          )}
        </>
      )}
    </View>
  );
}

/** The size of a button, whose middle lies on the ring. */
const BUTTON = 32;

const styles = StyleSheet.create({
  box: { width: SIZE, height: SIZE, alignSelf: 'center' },
  ring: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    borderWidth: RING,
  },
  round: { borderRadius: SIZE / 2 },
  topLeft: { position: 'absolute', left: 0, top: 0 },
  topRight: { position: 'absolute', right: 0, top: 0 },
  middleRight: { position: 'absolute', right: -BUTTON / 2, top: (SIZE - BUTTON) / 2 },
});
