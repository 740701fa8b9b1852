import { type ComponentRef, useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { TimezoneEntry } from '@/services/timezones';
import { AppButton } from '@/ui/button/AppButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { ChoiceRow } from '@/ui/forms/inputs/ChoiceRow';
import { TabBar } from '@/ui/tabs/TabBar';
import { space } from '@/ui/theme/spacing';
import { ChoiceBox } from './ChoiceBox';

const ROW_HEIGHT = 48;

interface ZoneChoice {
  groups: ReadonlyMap<string, readonly TimezoneEntry[]>;
  zone: TimezoneEntry | null;
  onChosen: (zone: TimezoneEntry) => void;
}

/** The place whose clock counts. */
export function TimeZoneField({ groups, zone, onChosen }: ZoneChoice) {
  const choose = async () => {
    const chosen = await showScrollableSheet<TimezoneEntry>(
      'do-post/scheduling/timezone-selector',
      (close) => <ZoneList groups={groups} zone={zone} onChosen={close} />,
      { heightFraction: 0.5 },
    );
    if (chosen) onChosen(chosen);
  };
  return (
    <ChoiceBox
      label="Timezone"
      help="All time selection below will use this timezone."
      value={zone?.label ?? 'Select a Timezone'}
      onPress={() => void choose()}
    />
  );
}

function ZoneList({ groups, zone, onChosen }: ZoneChoice) {
  const [selection, setSelection] = useState(zone);
  const regions = [...groups.keys()];
  const [region, setRegion] = useState(
    zone && groups.has(zone.region) ? zone.region : (regions[0] ?? ''),
  );
  const most = Math.max(0, ...[...groups.values()].map(({ length }) => length));
  return (
    <>
      <SheetTitleBar
        title="Select a Timezone"
        actions={
          <AppButton
            label="Select"
            variant="solid"
            primary
            disabled={!selection}
            onPress={() => selection && onChosen(selection)}
          />
        }
      />
      <TabBar
        name="Regions"
        scrolls
        tabs={regions.map((name) => ({ key: name, label: name }))}
        selected={region}
        onSelect={setRegion}
      />
      <Zones
        key={region}
        zones={groups.get(region) ?? []}
        room={most * ROW_HEIGHT}
        selected={selection}
        onSelect={setSelection}
      />
    </>
  );
}

interface ZonesProps {
  zones: readonly TimezoneEntry[];
  /** That of the longest list, so that the sheet keeps its height from tab to tab. */
  room: number;
  selected: TimezoneEntry | null;
  onSelect: (zone: TimezoneEntry) => void;
}

/** Begins at the zone that is chosen. */
function Zones({ zones, room, selected, onSelect }: ZonesProps) {
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const [start] = useState(() => zones.findIndex(({ name }) => name === selected?.name));
  useLayoutEffect(() => {
    scroller.current?.scrollTo({ y: Math.max(start, 0) * ROW_HEIGHT, animated: false });
  }, [start]);
  return (
    <ScrollView
      ref={scroller}
      role="radiogroup"
      aria-label="Timezone"
      style={[styles.list, { height: room }]}
    >
      {zones.map((zone) => (
        <View key={zone.name} style={styles.row}>
          <ChoiceRow
            role="radio"
            label={zone.label}
            checked={zone.name === selected?.name}
            highlighted
            onPress={() => onSelect(zone)}
          />
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
  row: { height: ROW_HEIGHT, justifyContent: 'center', paddingHorizontal: space.md },
});
