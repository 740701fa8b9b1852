/*
 * Reduces the reactive state of an `ImageForm` to one phase and draws over the picture what
 * belongs to that phase. The component that owns the form calls `useImageFormPhase`, hands the
 * result to `ImageFormCover` and shows its own `PictureButton`s while the phase is `idle`. Cover
 * and buttons follow the same value, so they are not on the picture together.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { FileUploadRequest } from '@/core/fileUpload';
import { AppButton } from '@/ui/button/AppButton';
import type { IconName } from '@/ui/icons/AppIcon';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { LinearProgress } from '@/ui/motion/LinearProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useWhenBackOnline } from '@/ui/states/useWhenBackOnline';
import { space } from '@/ui/theme/spacing';
import type { ImageForm } from './ImageForm';

type Phase = 'loading' | 'failed' | 'idle' | 'busy' | 'sending';

/** The task that is under way with the picture. The buttons show while there is none. */
export const useImageFormPhase = (image: ImageForm): Phase =>
  useReactive(() => {
    const { form, isRemoving, upload } = image;
    // Stands before the check for an upload because both can be true: an upload whose `busy` is
    // true gives `busy`, and the same upload gives `sending` once `busy` is false.
    if (form.submitting.value || isRemoving.value || upload.value?.busy.value) return 'busy';
    if (upload.value) return 'sending';
    if (form.loaded.value) return 'idle';
    // Only a form that hasn't loaded gets here. An issue that turns up after loading therefore
    // leaves the phase at `idle` and the buttons in place.
    return form.errorController.issue.value === null ? 'loading' : 'failed';
  });

interface ImageFormCoverProps {
  image: ImageForm;
  phase: Phase;
  /** Its shape is the picture's. */
  style: StyleProp<ViewStyle>;
}

/** Lies over the picture while that is being changed, or can't be. */
export function ImageFormCover({ image, phase, style }: ImageFormCoverProps) {
  // Read before the returns below, since hooks have to run in the same order in each render.
  const upload = useReactive(() => image.upload.value);
  if (phase === 'failed') {
    return (
      <View style={[styles.cover, style]}>
        <Retry image={image} />
      </View>
    );
  }
  if (phase === 'busy') {
    return (
      <View style={[styles.cover, style]}>
        <CircleProgress size={32} color="highlight" />
      </View>
    );
  }
  // `loading` and `idle` have no cover. `phase` comes from the parent and `upload` is read here,
  // so both are checked before the bar gets its request.
  if (phase !== 'sending' || !upload) return null;
  return (
    <View style={[styles.cover, style]}>
      <UploadBar upload={upload} />
    </View>
  );
}

function UploadBar({ upload }: { upload: FileUploadRequest }) {
  const progress = useReactive(() => upload.progress.value);
  return (
    <View style={styles.bar}>
      <LinearProgress label="Uploading your picture" fraction={progress} height={6} />
    </View>
  );
}

function Retry({ image }: { image: ImageForm }) {
  const { errorController } = image.form;
  const isWaiting = useReactive(
    () => errorController.retrying.value || errorController.throttler.isCoolingDown,
  );
  // Mounted only in the `failed` phase, so a returning connection starts a new attempt only while
  // there is a failed load to repeat.
  useWhenBackOnline(() => void errorController.retryNow());
  return (
    <AppButton
      label="Retry"
      variant="outline"
      textColor="#ffffff"
      disabled={isWaiting}
      onPress={() => void errorController.retry()}
    />
  );
}

interface PictureButtonProps {
  icon: IconName;
  name: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A round button that stands on a picture. */
export const PictureButton = ({ icon, name, onPress, style }: PictureButtonProps) => (
  <AppButton
    icon={icon}
    variant="solid"
    overlay
    accessibilityLabel={name}
    onPress={onPress}
    style={style}
  />
);

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
  },
  bar: { position: 'absolute', left: '15%', right: '15%', bottom: space.xl },
});
