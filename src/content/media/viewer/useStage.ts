import { useMemo, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SHARE_BESIDE_PANES } from '@/routes/panes';
import { useScreenSize } from '@/ui/layout/screenSize';

/** Where a picture or video stands on the viewer's page. */
export interface Stage {
  left: number;
  top: number;
  width: number;
  height: number;
}

interface StageOptions {
  isVideo: boolean;
  hasPane: boolean;
}

/** All of the screen, what its edges leave of it, or what a pane does. */
export function useStage({ isVideo, hasPane }: StageOptions) {
  const { width, height } = useScreenSize();
  const { left, right, top, bottom } = useSafeAreaInsets();
  // The page grows again while a finger pulls it down over its pane.
  const [pageHeight, setPageHeight] = useState(height * SHARE_BESIDE_PANES);
  const onLayout = hasPane
    ? ({ nativeEvent }: LayoutChangeEvent) => setPageHeight(nativeEvent.layout.height)
    : undefined;
  const stage = useMemo((): Stage => {
    if (hasPane) return { left: 0, top, width, height: pageHeight - top };
    if (!isVideo) return { left: 0, top: 0, width, height };
    return { left, top, width: width - left - right, height: height - top - bottom };
  }, [isVideo, hasPane, width, height, pageHeight, left, right, top, bottom]);
  return { stage, onLayout };
}
