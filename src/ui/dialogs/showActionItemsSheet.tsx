import { type ReactNode, useContext } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { vibrate } from '@/platform/haptics';
import { popAppRoute } from '@/routes/pushRoute';
import { usePageFoot } from '@/ui/growl/pageFoot';
import type { IconName } from '@/ui/icons/AppIcon';
import { ListRow } from '@/ui/lists/ListRow';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { SheetPlaceContext } from './sheetScroll';
import { HANDLE_SPACE } from './sheetSizes';
import { showScrollableSheet } from './showScrollableSheet';

/** What is done does not close the sheet by itself: see `closingFirst`. */
export interface ActionSheetItem {
  label: string;
  icon?: IconName;
  /** Shown in the icon's place. */
  leading?: ReactNode;
  showChevron?: boolean;
  onTap: () => void;
}

/** The same actions, for a sheet that is gone before what was chosen begins. */
export const closingFirst = (items: readonly ActionSheetItem[]): ActionSheetItem[] =>
  items.map((item) => ({
    ...item,
    onTap: () => {
      popAppRoute();
      item.onTap();
    },
  }));

/** Offers a list of actions, and a way out. */
export function showActionItemsSheet(
  items: readonly ActionSheetItem[],
  { title }: { title?: ReactNode } = {},
): Promise<unknown> {
  vibrate();
  return showScrollableSheet(null, (close) => (
    <ActionItems items={items} title={title} onCancel={() => close()} />
  ));
}

interface ActionItemsProps {
  items: readonly ActionSheetItem[];
  title?: ReactNode;
  onCancel: () => void;
}

function ActionItems({ items, title, onCancel }: ActionItemsProps) {
  const { faint } = usePalette();
  const foot = usePageFoot(HANDLE_SPACE + useContext(SheetPlaceContext).below);
  return (
    <View {...foot} style={styles.menu}>
      {title && <View style={styles.title}>{title}</View>}
      <ScrollView style={styles.items}>
        {items.map(({ onTap, ...item }) => (
          <ListRow key={item.label} {...item} onPress={onTap} />
        ))}
        <View style={[styles.cancel, { borderColor: faint }]}>
          <ListRow label="Cancel" leading={<View style={styles.noIcon} />} onPress={onCancel} />
        </View>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  menu: { flexShrink: 1 },
  title: { height: 56, justifyContent: 'center', paddingHorizontal: space.lg },
  items: { flexGrow: 0, flexShrink: 1 },
  cancel: { borderTopWidth: 1 },
  noIcon: { width: 20 },
});
