import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { MediaItem } from '@/models';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { MissingImage } from '@/ui/image/MissingImage';
import { UpToWidth } from '@/ui/layout/UpToWidth';
import { ZoomableView } from '@/ui/media/ZoomableView';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';
import { intAttr, textAttr } from '../../document/attributes';
import type { ContentNode } from '../../document/ContentNode';
import type { ContentViewerStyle } from '../ContentViewerStyle';
import type { RenderScope } from '../RenderScope';
import { useHydrated } from '../useHydrated';

interface MediaItemNodeProps {
  node: ContentNode;
  scope: RenderScope;
}

/** A picture of the site, with its space kept free while it is on its way. */
export function MediaItemNodeView({ node, scope }: MediaItemNodeProps) {
  const id = intAttr(node, 'id');
  const width = intAttr(node, 'width') ?? 0;
  const height = intAttr(node, 'height') ?? 0;
  if (id === null || width < 1 || height < 1) return null;
  return (
    <Picture
      id={id}
      caption={textAttr(node, 'caption')}
      {...sizeOf(width, height, scope.style)}
      scope={scope}
    />
  );
}

/** By their widths. Longer strips are shown small, and read when they are opened. */
const TALLEST = 5;

/** As large as the picture itself, unless the place wants it smaller. */
function sizeOf(width: number, said: number, style: ContentViewerStyle): PictureSize {
  const height = Math.min(said, width * TALLEST);
  const aspectRatio = width / height;
  const { maxMediaWidth = width, maxMediaHeight = height } = style;
  const limits = [width, maxMediaWidth, height * aspectRatio, maxMediaHeight * aspectRatio];
  return { width: Math.min(...limits), aspectRatio };
}

interface PictureSize {
  width: number;
  aspectRatio: number;
}

interface PictureProps extends PictureSize {
  id: number;
  caption: string | null;
  scope: RenderScope;
}

function Picture({ id, caption, width, aspectRatio, scope }: PictureProps) {
  const { surface } = usePalette();
  const { model, isMissing, hasFailed } = useHydrated(
    scope.hydration,
    'media-item-id',
    String(id),
    MediaItem,
  );
  if (!model && !isMissing) return null;
  return (
    <UpToWidth width={width}>
      {model ? (
        <ShownPicture item={model} caption={caption} aspectRatio={aspectRatio} />
      ) : (
        <View style={[styles.waiting, { aspectRatio, backgroundColor: surface }]}>
          {hasFailed ? <MissingImage style={styles.missing} /> : <CircleProgress size={24} />}
        </View>
      )}
    </UpToWidth>
  );
}

type ShownPictureProps = Pick<PictureProps, 'caption' | 'aspectRatio'> & { item: Ref<MediaItem> };

function ShownPicture({ item, caption, aspectRatio }: ShownPictureProps) {
  const url = useReactive(() => item.value.pictureUrl);
  return (
    <ZoomableView
      media={{ picture: item }}
      aria-label={caption || 'Picture'}
      style={{ aspectRatio }}
    >
      <MediaItemBackdrop mediaItem={item} radius="md" style={styles.fill}>
        <AppImage url={url} fit="contain" />
      </MediaItemBackdrop>
    </ZoomableView>
  );
}

const styles = StyleSheet.create({
  waiting: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.md },
  missing: { width: '100%', height: '100%' },
  fill: { flex: 1 },
});
