import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { StickerPackModel } from '@/models';
import { PackContents } from '@/services/stickers/PackContents';
import { illustrations } from '@/ui/assets/illustrations';
import { showDismissibleAppDialog } from '@/ui/dialogs/showFramedDialog';
import { GridLayout } from '@/ui/lists/GridLayout';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { BackpackStickerCell } from '../BackpackStickerCell';

export const showStickerPackContents = (pack: Ref<StickerPackModel>): Promise<unknown> =>
  showDismissibleAppDialog(<StickerPackContentsView pack={pack} />);

/** The stickers that a pack can give. */
function StickerPackContentsView({ pack }: { pack: Ref<StickerPackModel> }) {
  const [contents] = useState(() => new PackContents(pack.peek().id));
  useEffect(() => void contents.load(), [contents]);
  return (
    <View role="group" aria-label={pack.peek().name || 'Sticker pack'} style={styles.room}>
      <LoadStateBuilder
        controller={contents.errors}
        asPage={false}
        scrollable={false}
        shrink
        builder={() => <Stickers contents={contents} />}
      />
    </View>
  );
}

function Stickers({ contents }: { contents: PackContents }) {
  const stickers = useReactive(() => contents.stickers.value);
  if (!stickers) {
    return (
      <View style={styles.loading}>
        <LoadingMascot />
      </View>
    );
  }
  if (stickers.length === 0) {
    return (
      <EmptyState
        illustration={illustrations.timeOut}
        scrollable={false}
        message={`Hmmm, that's strange...\n\nThis pack is empty. Please try again in a few minutes.`}
      />
    );
  }
  return (
    <>
      <AppText>You'll get a random selection of these stickers when you open this pack.</AppText>
      <GridLayout
        items={stickers}
        keyOf={(sticker) => sticker.peek().id}
        maxItemWidth={80}
        rowSpacing={space.md}
        columnSpacing={space.sm}
        renderItem={(sticker) => <BackpackStickerCell entry={{ sticker }} />}
      />
    </>
  );
}

const styles = StyleSheet.create({
  room: { minHeight: 120, justifyContent: 'center', gap: space.lg },
  loading: { alignItems: 'center' },
});
