import { StyleSheet, View } from 'react-native';
import { apiPath } from '@/core/api';
import type { FileUploadRequest } from '@/core/fileUpload';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { EmberlitPostVideo } from '@/models';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { LinearProgress } from '@/ui/motion/LinearProgress';
import { PollingView } from '@/ui/polling/PollingView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppTag } from '@/ui/tag/AppTag';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { PostEditorController } from '../PostEditorController';
import type { PostEditorMediaEntry } from './PostEditorMediaEntry';

const POLL_MS = 3000;

interface PostMediaTileProps {
  entry: PostEditorMediaEntry;
  name: string;
  editor: PostEditorController;
}

/** One picture or video, and how far it is on its way to the site. */
export function PostMediaTile({ entry, name, editor }: PostMediaTileProps) {
  const { surface, background, foreground } = usePalette();
  const { url, isAnimated, upload, isProcessing } = useReactive(() => ({
    url: previewOf(entry),
    isAnimated: entry.isAnimated,
    upload: entry.upload.value,
    isProcessing: entry.isProcessing,
  }));
  const isVideo = entry.kind === 'video';
  return (
    <View role="group" aria-label={name} style={styles.tile}>
      <View style={[styles.preview, { backgroundColor: surface }]}>
        <AppImage url={url} fit={isAnimated ? 'contain' : 'cover'} fallback={null} />
        {isVideo && (
          <View style={[styles.over, isProcessing ? styles.dark : styles.shaded]}>
            <AppIcon name="video" size={24} color="#ffffff" />
            {isProcessing && (
              <AppText size={12} weight={700} color={onPicture.color} style={onPicture.shadow}>
                Processing...
              </AppText>
            )}
          </View>
        )}
        {isAnimated && (
          <View style={styles.tag}>
            <AppTag text="GIF" bold />
          </View>
        )}
        {upload && <UploadProgress upload={upload} />}
        {isProcessing && <Processing entry={entry} editor={editor} />}
      </View>
      <Tappable
        aria-label={`Remove ${name}`}
        hitSlop={space.sm}
        onPress={() => editor.removeMedia(entry)}
        style={[styles.remove, { backgroundColor: foreground }]}
      >
        <AppIcon name="remove" size={14} color={background} />
      </Tappable>
    </View>
  );
}

/** A video shows its poster here; it plays nothing. */
function previewOf({ pickedFile, mediaItem, postVideo }: PostEditorMediaEntry): string | null {
  const poster = postVideo.value?.value.posterMedia?.value;
  return (
    poster?.pictureUrl ?? pickedFile?.asset.preview ?? mediaItem.value?.value.pictureUrl ?? null
  );
}

function UploadProgress({ upload }: { upload: FileUploadRequest }) {
  const { isBusy, progress } = useReactive(() => ({
    isBusy: upload.busy.value,
    progress: upload.progress.value,
  }));
  if (isBusy) {
    return (
      <View style={[styles.over, styles.dark]}>
        <CircleProgress color="highlight" />
      </View>
    );
  }
  return (
    <View style={styles.progress}>
      <LinearProgress label="Upload" fraction={progress} />
    </View>
  );
}

/** The site makes a film of what was sent, and is asked how far it is. */
function Processing({ entry, editor }: Omit<PostMediaTileProps, 'name'>) {
  const take = ({ video }: JsonMap) => {
    if (isMap(video)) entry.postVideo.set(EmberlitPostVideo.register(video));
  };
  const giveUp = () => {
    showGrowlSnackbar('error', { message: 'Something went wrong while processing your video.' });
    editor.removeMedia(entry);
  };
  return (
    <View style={styles.progress}>
      <PollingView
        path={apiPath`/web/posts/manage/add-video-progress/${editor.post.peek().id}`}
        interval={POLL_MS}
        onComplete={take}
        onError={giveUp}
      >
        <LinearProgress label="Processing" fraction={null} />
      </PollingView>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { flex: 1 },
  preview: { flex: 1, borderRadius: radius.md, overflow: 'hidden' },
  over: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
  },
  shaded: { backgroundColor: 'rgba(0, 0, 0, 0.12)' },
  dark: { backgroundColor: 'rgba(0, 0, 0, 0.54)' },
  tag: { position: 'absolute', right: space.sm, bottom: space.sm },
  // Between what removes the picture and, in browsers, the handle that moves it.
  progress: { position: 'absolute', left: space.md, right: space.xl, top: space.md },
  remove: { position: 'absolute', top: -8, right: -8, padding: 6, borderRadius: 13 },
});
