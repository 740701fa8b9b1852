import { type ReactNode, useContext } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { vibrate } from '@/platform/haptics';
import { usePageFoot } from '@/ui/growl/pageFoot';
import type { IconName } from '@/ui/icons/AppIcon';
import { ListRow } from '@/ui/lists/ListRow';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { SheetPlaceContext } from './sheetScroll';
import { HANDLE_SPACE } from './sheetSizes';
import type { CloseModal } from './showAppDialog';
import { showScrollableSheet } from './showScrollableSheet';

/** An entry of an action sheet. Tapping it doesn't close the sheet by itself: see `closingFirst`. */
export interface ActionSheetItem {
  label: string;
  icon?: IconName;
  /** Shown in the icon's place. */
  leading?: ReactNode;
  showChevron?: boolean;
  /** Makes it one of several to choose from, chosen or not. */
  checked?: boolean;
  onTap: (close: CloseModal<void>) => void;
}

/** The same actions, for a sheet or dialog that is gone before what was chosen begins. */
export const closingFirst = <Item extends Pick<ActionSheetItem, 'onTap'>>(
  items: readonly Item[],
): Item[] =>
  items.map((item) => ({
    ...item,
    onTap: (close) => {
      // On its way out it can still be tapped.
      if (close()) item.onTap(close);
    },
  }));

/** Offers a list of actions, and a way out. */
export function showActionItemsSheet(
  items: readonly ActionSheetItem[],
  { title }: { title?: ReactNode } = {},
): Promise<unknown> {
  vibrate();
  return showScrollableSheet<void>(null, (close) => (
    <ActionItems items={items} title={title} close={close} />
  ));
}

interface ActionItemsProps {
  items: readonly ActionSheetItem[];
  title?: ReactNode;
  close: CloseModal<void>;
}

function ActionItems({ items, title, close }: ActionItemsProps) {
  const { faint } = usePalette();
  const foot = usePageFoot(HANDLE_SPACE + useContext(SheetPlaceContext).below);
  return (
    <View {...foot} style={styles.menu}>
      {title && <View style={styles.title}>{title}</View>}
      <ScrollView style={styles.items}>
        {items.map(({ onTap, ...item }) => (
          <ListRow key={item.label} {...item} onPress={() => onTap(close)} />
        ))}
        <View style={[styles.cancel, { borderColor: faint }]}>
          <ListRow
            label="Cancel"
            leading={<View style={styles.noIcon} />}
            onPress={() => close()}
          />
        </View>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  menu: { flexShrink: 1 },
  title: { minHeight: 56, justifyContent: 'center', paddingHorizontal: space.lg },
  items: { flexGrow: 0, flexShrink: 1 },
  cancel: { borderTopWidth: 1 },
  noIcon: { width: 20 },
});
