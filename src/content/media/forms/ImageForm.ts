/*
 * Runs the three ways to change one picture, each against the paths of its `PictureSlot`. Loading
 * the form fills `limits`, which the picker and the cropper then obey. Uploads and removals go
 * through `takeAnswer`, which checks the answer, registers the records in it and shows failures as
 * a growl. A crop is submitted by the form itself and comes to `takeAnswer` only when the site
 * refuses it.
 */
import { showErrorGrowl } from '@/core/errors';
import { FileUploadRequest } from '@/core/fileUpload';
import type { JsonMap } from '@/core/jsonTypes';
import { checkPayloadSuccess } from '@/core/payload';
import { Ref } from '@/core/ref';
import { unlessDone } from '@/core/untilAnswered';
import { Community, CommunityChannel, type MediaItem, User } from '@/models';
import type { CropRect } from '@/models/mediaItem';
import { openCropperPage } from '@/pages/media';
import { pickedImageResize } from '@/services/media/pickedImageResize';
import type { PictureLimits } from '@/services/media/pictureLimits';
import { clearPicture, type PictureSlot } from '@/services/media/pictureSlots';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { AppForm } from '@/ui/forms/AppForm';
import type { FormField } from '@/ui/forms/FormField';
import { openMediaPicker } from '../picker/openMediaPicker';

interface ImageFormOptions {
  slot: PictureSlot;
  readLimits: (payload: JsonMap) => PictureLimits;
  /** Asked before a picture is removed. */
  removeQuestion: string;
}

/** Replaces, cuts and removes one picture. The site's answers change the records that show it. */
export class ImageForm {
  readonly form: AppForm;
  readonly limits = new Ref<PictureLimits>({});
  /**
   * This and `upload` are refs, so that a view can follow work in progress.
   */
  readonly isRemoving = new Ref(false);
  readonly upload = new Ref<FileUploadRequest | null>(null);
  private readonly crop: FormField<CropRect>;

  constructor(private readonly options: ImageFormOptions) {
    const { slot, readLimits } = options;
    this.form = new AppForm({
      loadUrl: slot.loadPath,
      submitUrl: slot.savePath,
      onLoad: (payload) => this.limits.set(readLimits(payload)),
      onSubmitSuccess: registerAnswer,
      onSubmitError: (payload) => {
        // The refused crop is dropped from the field before the error is shown.
        this.crop.load(null);
        const messages = { crop: 'There was an issue with your crop information.' };
        return this.takeAnswer(Promise.resolve(payload), messages);
      },
    });
    // Optional, as the form has no crop until the cropper hands one over.
    this.crop = this.form.field<CropRect>('crop', { optional: true, encode: wholePixels });
  }

  /** A tracked read. */
  get picture(): Ref<MediaItem | null> {
    return this.options.slot.picture();
  }

  async replace(): Promise<void> {
    // The picker gets the limits without the aspect ratio, which matters only for cutting.
    const { cropAspectRatio: _, ...options } = this.limits.peek();
    // A picker that gives back nothing, or an empty list, leaves `picked` undefined and ends the
    // method.
    const [picked] = (await openMediaPicker('image', { options, maxCount: 1 })) ?? [];
    if (!picked) return;
    const upload = new FileUploadRequest(this.options.slot.savePath, pickedImageResize(picked));
    this.upload.set(upload);
    await this.takeAnswer(upload.start(), { file: 'There was an error submitting your file.' });
    // Is reached after a failed upload as well, because `takeAnswer` catches the error instead of
    // passing it on.
    this.upload.set(null);
  }

  cut(image: Ref<MediaItem>): void {
    // Without a ratio from the site the cut-out is a square.
    const { cropAspectRatio: aspectRatio = 1, minWidth, minHeight } = this.limits.peek();
    const onCrop = (crop: CropRect) => {
      // The value has to be in the field before `submit` collects it.
      this.crop.setValue(crop);
      void this.form.submit();
    };
    void openCropperPage({ image, aspectRatio, minWidth, minHeight, onCrop });
  }

  async remove(path: string): Promise<void> {
    if (!(await showConfirmDialog({ message: this.options.removeQuestion }))) return;
    this.isRemoving.set(true);
    await this.takeAnswer(clearPicture(path));
    this.isRemoving.set(false);
  }

  private async takeAnswer(answer: Promise<JsonMap>, messages?: Record<string, string>) {
    const { picture, reread } = this.options.slot;
    const idOfPicture = () => picture().peek()?.id;
    // Taken before the answer is awaited, since registering it may already change the picture.
    const before = idOfPicture();
    const take = async () => {
      const payload = await answer;
      checkPayloadSuccess(payload, messages);
      registerAnswer(payload);
    };
    try {
      // The second callback rereads the slot and tells by a changed id whether the picture was
      // replaced or removed after all.
      await unlessDone(take, async () => {
        await reread();
        return idOfPicture() !== before;
      });
    } catch (error) {
      showErrorGrowl(error);
    }
  }
}

/**
 * Cuts off fractions, so 799.6 becomes 799, and renames the sides to the keys that are sent. An
 * empty field stays `null`.
 */
const wholePixels = (crop: CropRect | null) =>
  crop && {
    x: Math.trunc(crop.left),
    x2: Math.trunc(crop.right),
    y: Math.trunc(crop.top),
    y2: Math.trunc(crop.bottom),
  };

/**
 * An answer may lack some of these records, hence the nullable variants.
 */
function registerAnswer({ user, community, channel }: JsonMap): void {
  User.registerNullable(user);
  Community.registerNullable(community);
  CommunityChannel.registerNullable(channel);
}
