import { useRef } from 'react';
import { View } from 'react-native';
import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useScreenSize } from '@/ui/layout/screenSize';
import { UpToWidth } from '@/ui/layout/UpToWidth';
import { spokenAs } from '@/ui/text/spokenAs';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { AppVideoPlayer } from '@/ui/video/AppVideoPlayer';
import { useIsOnScreen } from '@/ui/visibility/useIsOnScreen';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { intAttr } from '../../document/attributes';
import type { ContentNode } from '../../document/ContentNode';

const logger = new AppLogger('ContentViewerGif');

/** The most of the screen's height that a GIF takes. */
const SCREEN_SHARE = 0.2;

/** A GIF travels as a short video, which needs a tenth of the data. */
export function GifNode({ node }: { node: ContentNode }) {
  const { url, aspectRatio } = readGif(node);
  const { surface } = usePalette();
  const screen = useScreenSize();
  const box = useRef<ViewElement>(null);
  const isOnScreen = useIsOnScreen(box);
  if (!url) return null;
  const width = screen.height * SCREEN_SHARE * aspectRatio;
  return (
    <UpToWidth width={width}>
      <View ref={box} {...spokenAs('img', 'GIF')} style={{ aspectRatio }}>
        <MediaItemBackdrop radius="md" fallbackColor={surface} style={{ flex: 1 }}>
          {isOnScreen && <AppVideoPlayer aspectRatio={aspectRatio} url={url} muted forceAutoplay />}
        </MediaItemBackdrop>
      </View>
    </UpToWidth>
  );
}

interface Gif {
  url: string;
  aspectRatio: number;
}

const read = new WeakMap<ContentNode, Gif>();

/** Reads the GIF of a node once, so that a fault is logged only once, however often it is drawn. */
function readGif(node: ContentNode): Gif {
  let gif = read.get(node);
  if (!gif) {
    gif = { url: addressOf(node.attrs.media), aspectRatio: 1 };
    read.set(node, gif);
    const { id, width, height, media } = node.attrs;
    const told = { id, width, height, media };
    const [w, h] = [intAttr(node, 'width') ?? 0, intAttr(node, 'height') ?? 0];
    if (!gif.url) logger.warning('Encountered a GIF with invalid media/url.', told);
    else if (w < 1 || h < 1)
      logger.warning('Encountered a GIF with invalid width or height.', told);
    else gif.aspectRatio = w / h;
  }
  return gif;
}

function addressOf(media: unknown): string {
  const mp4 = isMap(media) ? media.mp4 : null;
  const url = isMap(mp4) ? mp4.url : null;
  return typeof url === 'string' ? url : '';
}
