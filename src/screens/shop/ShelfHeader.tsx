/*
 * Draws the title of a shelf, with an info button at its end when there is a description to tell.
 * The button opens a tooltip that hangs on the view around it.
 */
import { StyleSheet, View } from 'react-native';
import type { ShopShelf } from '@/services/shop/Shop';
import { AppButton } from '@/ui/button/AppButton';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { space } from '@/ui/theme/spacing';
import { UNTIL_READ_MS } from '@/ui/touch/tooltip';
import { useTooltip } from '@/ui/touch/useTooltip';

/** The title of a shelf in the shop. A tap shows its description. */
export function ShelfHeader({ shelf: { title, description } }: { shelf: ShopShelf }) {
  // The same hook gives the anchor and the call that shows the tooltip, so the anchor must sit on
  // a mounted view. An empty description leaves out both the button and its anchor.
  const { anchor, tell } = useTooltip();
  return (
    <SectionHeader
      title={title}
      keepTitle
      size={19}
      style={styles.header}
      trailing={
        description !== '' && (
          <View ref={anchor} collapsable={false}>
            <AppButton
              icon="info-circle"
              iconSize={18}
              accessibilityLabel={`About ${title}`}
              onPress={() => tell(description, { shownMs: UNTIL_READ_MS })}
            />
          </View>
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  header: { minHeight: 44, marginTop: space.sm, paddingLeft: space.md, paddingRight: space.xs },
});
