import { StyleSheet, View } from 'react-native';
import type { IconName } from '@/ui/icons/AppIcon';
import { ListRow } from '@/ui/lists/ListRow';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { type CloseModal, showAppDialog } from './showAppDialog';

export interface ListDialogItem {
  icon: IconName;
  label: string;
  showChevron?: boolean;
  onTap: (close: CloseModal<void>) => void;
}

/** Offers a short list of options under a title. */
export function showListDialog(items: readonly ListDialogItem[], title: string): Promise<unknown> {
  const isChoice = items.length > 1;
  return showAppDialog<void>(
    (close) => (
      <>
        <AppText variant="titleLarge" role="heading" style={styles.title}>
          {title}
        </AppText>
        <View style={styles.items}>
          {items.map(({ icon, onTap, ...item }) => (
            <ListRow
              key={item.label}
              {...item}
              icon={isChoice ? icon : undefined}
              paddingHorizontal={space.xl}
              onPress={() => onTap(close)}
            />
          ))}
        </View>
      </>
    ),
    { dismissible: true, padding: 0 },
  );
}

const styles = StyleSheet.create({
  title: { paddingTop: space.xl, paddingHorizontal: space.xl },
  items: { paddingTop: space.md, paddingBottom: space.lg },
});
