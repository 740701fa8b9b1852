import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { NotificationModelType } from '@/models/notification/notificationType';
import { notificationTypes } from '@/models/notification/notificationTypes';
import { openNotificationPreferencesPage } from '@/pages/settings';
import type { NotificationStore } from '@/services/notifications/NotificationStore';
import { AppButton } from '@/ui/button/AppButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { ChoiceRow } from '@/ui/forms/inputs/ChoiceRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Lets somebody choose what the list shows. Closed without "Apply", all stays as it was. */
export async function showNotificationFilters(store: NotificationStore): Promise<void> {
  const picked = await showScrollableSheet<NotificationModelType[]>(
    'notification-filters',
    (close) => <Filters store={store} onApply={close} />,
  );
  if (picked) await store.filterBy(picked);
}

interface FiltersProps {
  store: NotificationStore;
  onApply: (picked: NotificationModelType[]) => void;
}

function Filters({ store: { filter }, onApply }: FiltersProps) {
  const offered = useReactive(() => filter.offered);
  const [picked, setPicked] = useState(() => filter.picked);
  const toggle = (type: NotificationModelType) =>
    setPicked(picked.includes(type) ? picked.filter((held) => held !== type) : [...picked, type]);
  return (
    <>
      <SheetTitleBar title="Notification filters" />
      <ScrollView style={styles.list} contentContainerStyle={styles.rows}>
        <Note />
        {offered.map((type) => (
          <ChoiceRow
            key={type}
            role="checkbox"
            label={notificationTypes[type].filterLabel ?? type}
            checked={picked.includes(type)}
            onPress={() => toggle(type)}
          />
        ))}
      </ScrollView>
      <View style={styles.foot}>
        <AppButton
          label="Select all"
          variant="outline"
          disabled={offered.every((type) => picked.includes(type))}
          onPress={() => setPicked(offered)}
        />
        <AppButton
          label="Clear all"
          variant="outline"
          disabled={picked.length === 0}
          onPress={() => setPicked([])}
        />
        <View style={styles.apply}>
          <AppButton label="Apply" variant="solid" primary block onPress={() => onApply(picked)} />
        </View>
      </View>
    </>
  );
}

const Note = () => (
  <AppText variant="bodySmall" color="fgMuted" style={styles.note}>
    These filters will only affect your current view. You can change what notifications your device
    receives in your
    <TextSpan
      role="link"
      color="accent"
      weight={700}
      onPress={() => void openNotificationPreferencesPage()}
    >
      {' Push Notification '}
    </TextSpan>
    settings.
  </AppText>
);

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
  rows: { paddingHorizontal: space.md, paddingBottom: space.sm },
  note: { paddingBottom: space.sm },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.md,
  },
  apply: { flex: 1 },
});
