import { useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { requestBack } from '@/routes/back';
import { Barrier } from '@/ui/dialogs/ModalSurroundings';
import { screenRectOf } from '@/ui/layout/screenRectOf';
import { AppThemed } from '@/ui/theme/AppThemeScope';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { DraggedSticker } from './DraggedSticker';
import { DropZones } from './DropZones';
import { PlacementMotionContext } from './dragSticker';
import { PendingSticker } from './PendingSticker';
import type { PlacementRun } from './PlacementRun';
import { StickerSheet } from './StickerSheet';

/** Lies over the page while a sticker is placed: the sheet, the places to drop it, and the sticker. */
export function PlacementView({ run }: { run: PlacementRun }) {
  const box = useRef<ViewElement>(null);
  const finger = useSharedValue({ x: 0, y: 0 });
  const origin = useSharedValue({ x: 0, y: 0 });
  const motion = useMemo(() => ({ run, finger, origin }), [run, finger, origin]);
  const measure = async () => {
    const rect = await screenRectOf(box.current);
    if (rect) origin.value = { x: rect.left, y: rect.top };
    await run.measure();
  };
  return (
    <AppThemed>
      <PlacementMotionContext value={motion}>
        <GestureHandlerRootView style={styles.page}>
          <View ref={box} collapsable={false} onLayout={() => void measure()} style={styles.page}>
            <Barrier onTap={() => void requestBack()} />
            <DropZones run={run} />
            <PendingSticker run={run} />
            <StickerSheet run={run} />
            <DraggedSticker run={run} />
          </View>
        </GestureHandlerRootView>
      </PlacementMotionContext>
    </AppThemed>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
