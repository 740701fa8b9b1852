import { AppLogger } from '@/core/logger';
import { randomUuid } from '@/core/randomText';
import { uploadContentImage } from '@/models/mediaUploads';
import { dataAddressOf } from '@/platform/dataAddress';
import { resizePicture } from '@/platform/gallery';
import type { PickedMediaFile } from '@/services/media/MediaGallery';
import { pickedImageResize } from '@/services/media/pickedImageResize';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import type { ContentEditorController } from './ContentEditorController';

const logger = new AppLogger('ContentEditor');

const THUMBNAIL = { width: 150, height: 150 };

/** Puts a picture into the text: a small one at once, the site's own when it has arrived there. */
export function uploadImage(editor: ContentEditorController, picked: PickedMediaFile): void {
  const uploadId = randomUuid();
  const done = run(editor, picked, uploadId).then(
    () => true,
    (error) => {
      showGrowlSnackbar('error', { message: 'Failed to upload your image.' });
      logger.severe('Failed to upload image.', error);
      editor.send('mediaUploadCancel', { uploadId });
      return false;
    },
  );
  const upload = { done };
  editor.uploads.add(upload);
  void done.then(() => editor.uploads.delete(upload));
}

async function run(editor: ContentEditorController, picked: PickedMediaFile, uploadId: string) {
  const { width, height } = picked.asset;
  // It gets its place before anybody writes on, and as much room as it will need.
  editor.send('mediaUploadStart', { uploadId, width, height });
  const thumbnail = await makeThumbnail(picked);
  if (thumbnail) editor.send('mediaUploadStart', { uploadId, ...thumbnail });
  const context = editor.document.peek()?.context;
  if (!context) throw new Error('There is no text to upload a picture for.');
  const parentId = await editor.getTempResourceId();
  const { request, result } = uploadContentImage(context, parentId, pickedImageResize(picked));
  const stop = request.progress.addListener(() =>
    editor.send('mediaUploadProgress', { uploadId, progress: request.progress.peek() }),
  );
  try {
    editor.send('mediaUploadFinalize', { uploadId, mediaItem: await result });
  } finally {
    stop();
  }
}

async function makeThumbnail({ asset }: PickedMediaFile) {
  try {
    const { file, ...small } = await resizePicture(await asset.file(), THUMBNAIL);
    // Phones tell the size of some photos as the camera was held, not as they are seen.
    const isTurned = small.width > small.height !== asset.width > asset.height;
    const [width, height] = isTurned ? [asset.height, asset.width] : [asset.width, asset.height];
    const thumbnail = await dataAddressOf(file).finally(() => file.removeCopy?.());
    return { thumbnail, width, height };
  } catch (error) {
    logger.warning('Could not make a thumbnail.', { error });
    return null;
  }
}
