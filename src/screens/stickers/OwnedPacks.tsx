/*
 * Shows the user's unopened packs in a grid, or a message when there are none. Pressing a pack
 * hands it to the sticker service's opening routine, and a flag shared by the whole grid blocks
 * further presses until that ends. A pack that expires carries a label that counts down.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppStickerPack } from '@/content/sticker/pack/AppStickerPack';
import type { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import type { StickerPackModel, UserStickerPack } from '@/models';
import { openStickerPack } from '@/services/stickers/packHooks';
import { StickerService } from '@/services/stickers/StickerService';
import { illustrations } from '@/ui/assets/illustrations';
import { shorthandTimeSince } from '@/ui/format/durations';
import { ImageOverlayLabel } from '@/ui/image/ImageOverlayLabel';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { EmptyState } from '@/ui/states/EmptyState';
import { space } from '@/ui/theme/spacing';
import { useLiveText } from '@/ui/time/liveTime';

/** The packs that wait to be opened, one at a time. */
export function OwnedPacks() {
  const packs = useRefValue(StickerService.instance.userPacks);
  const isWide = useIsWideLayout();
  // One flag for all packs, not one for each: while a pack is being opened, every other one is
  // disabled too, so two openings can't overlap from this grid.
  const [isOpening, setOpening] = useState(false);
  const open = async (pack: Ref<UserStickerPack>) => {
    setOpening(true);
    try {
      // The pack isn't taken out of the list here; the grid follows userPacks and changes when
      // that does. The flag is cleared in finally, since otherwise a failed opening would leave
      // the whole grid disabled.
      await openStickerPack(pack);
    } finally {
      setOpening(false);
    }
  };
  return (
    <View style={styles.section}>
      <SectionHeader title="Sticker packs" size={19} keepTitle />
      {packs.length === 0 ? (
        <EmptyState
          scrollable={false}
          illustration={illustrations.pointyThing}
          message="You currently have no packs to open."
        />
      ) : (
        <GridLayout
          items={packs}
          keyOf={(pack) => pack.peek().id}
          maxItemWidth={isWide ? 240 : 120}
          rowSpacing={space.md}
          columnSpacing={space.sm}
          renderItem={(pack) => (
            <OwnedPack pack={pack} disabled={isOpening} onOpen={() => void open(pack)} />
          )}
        />
      )}
    </View>
  );
}

interface OwnedPackProps {
  pack: Ref<UserStickerPack>;
  disabled: boolean;
  onOpen: () => void;
}

function OwnedPack({ pack, disabled, onOpen }: OwnedPackProps) {
  // Reads the pack inside the callback, so a new expiry date or kind redraws this cell without the
  // grid.
  const { kind, expiresOn } = useReactive(() => ({
    kind: pack.value.stickerPack as Ref<StickerPackModel>,
    expiresOn: pack.value.expiresOn,
  }));
  // A missing date and one at time zero both mean that the pack doesn't expire. Without the second
  // check, a date at zero would be labelled as expired.
  return (
    <AppStickerPack pack={kind} showsName disabled={disabled} onPress={onOpen}>
      {expiresOn && expiresOn.getTime() > 0 && <Expiry date={expiresOn} />}
    </AppStickerPack>
  );
}

function Expiry({ date }: { date: Date }) {
  // Worked out anew each second against the server's time rather than the device's clock. A date
  // equal to now already counts as expired.
  const text = useLiveText(
    () => (date <= serverNow() ? 'Expired' : shorthandTimeSince(date, 'rough')),
    1000,
  );
  return (
    <View style={styles.expiry}>
      <ImageOverlayLabel text={text} fontSize={11} />
    </View>
  );
}

/**
 * The label lies over the pack's top right corner and takes no room in the layout, so packs with
 * and without one are equally tall.
 */
const styles = StyleSheet.create({
  section: { gap: space.md },
  expiry: { position: 'absolute', top: space.xs, right: space.xs },
});
