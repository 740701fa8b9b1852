import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { randomUuid } from '@/core/randomText';
import { uploadContentImage } from '@/models/mediaUploads';
import { dataAddressOf } from '@/platform/dataAddress';
import { resizePicture } from '@/platform/gallery';
import type { PickedMediaFile } from '@/services/media/MediaGallery';
import { pickedImageResize } from '@/services/media/pickedImageResize';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import type { ContentEditorController } from './ContentEditorController';
import type { ContentEditorMessageAction } from './messages';

const logger = new AppLogger('ContentEditor');

const THUMBNAIL = { width: 150, height: 150 };

type Tell = (action: ContentEditorMessageAction, data?: JsonMap) => void;

/** Puts a picture into the text: a small one at once, the site's own when it has arrived there. */
export function uploadImage(editor: ContentEditorController, picked: PickedMediaFile): void {
  const uploadId = randomUuid();
  const { width, height } = picked.asset;
  // It gets its place before anybody writes on, and as much room as it will need.
  editor.send('mediaUploadStart', { uploadId, width, height });
  // The next text in the same editor doesn't want the pictures of one that was discarded.
  const isWanted = () => editor.uploads.has(upload);
  const tell: Tell = (action, data) => {
    if (isWanted()) editor.send(action, { uploadId, ...data });
  };
  let giveUp = () => {};
  const givenUp = new Promise<boolean>((end) => {
    giveUp = () => end(false);
  });
  const arrived = run(editor, picked, tell).then(
    () => true,
    (error) => {
      if (editor.awaited.includes(upload)) {
        showGrowlSnackbar('error', { message: 'Failed to upload your image.' });
      }
      logger.severe('Failed to upload image.', error);
      tell('mediaUploadCancel');
      return false;
    },
  );
  const done = Promise.race([arrived, givenUp]);
  const upload = { id: uploadId, done, giveUp };
  editor.uploads.add(upload);
  void done.then(() => editor.uploads.delete(upload));
}

async function run(editor: ContentEditorController, picked: PickedMediaFile, tell: Tell) {
  const thumbnail = await makeThumbnail(picked);
  if (thumbnail) tell('mediaUploadStart', thumbnail);
  const context = editor.document.peek()?.context;
  if (!context) throw new Error('There is no text to upload a picture for.');
  const parentId = await editor.getTempResourceId();
  const { request, result } = uploadContentImage(context, parentId, pickedImageResize(picked));
  const stop = request.progress.addListener(() =>
    tell('mediaUploadProgress', { progress: request.progress.peek() }),
  );
  try {
    tell('mediaUploadFinalize', { mediaItem: await result });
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
