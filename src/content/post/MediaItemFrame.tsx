import { type ReactNode, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { AppZoomableController, type ZoomableMedia } from '@/ui/media/AppZoomableController';
import { ZoomablePlace } from '@/ui/media/ZoomablePlace';
import { usePostPage } from './postPageScope';

interface MediaItemFrameProps {
  media: ZoomableMedia;
  /** Whether it is what the post shows right now. */
  isShown: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Around a picture or the video of a post: two fingers over the feed open what is shown. */
export function MediaItemFrame({ media, isShown, style, children }: MediaItemFrameProps) {
  const page = usePostPage();
  const [zoomable] = useState(() => new AppZoomableController(media));
  zoomable.media = media;
  useEffect(() => {
    if (!isShown) return;
    page.zoomable = zoomable;
    return () => {
      if (page.zoomable === zoomable) page.zoomable = null;
    };
  }, [page, zoomable, isShown]);
  return (
    <ZoomablePlace of={zoomable} style={style}>
      {children}
    </ZoomablePlace>
  );
}
