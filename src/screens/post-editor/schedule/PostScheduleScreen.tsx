import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorController } from '@/core/errors';
import { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { useCloser } from '@/routes/back';
import { localDateTimeAt, type PostSchedule, scheduleAt } from '@/services/posts/postSchedule';
import { findTimezone, loadTimezoneGroups, type TimezoneEntry } from '@/services/timezones';
import { AppButton } from '@/ui/button/AppButton';
import { RemoveMenu } from '@/ui/button/RemoveMenu';
import { pickDateTime } from '@/ui/dialogs/pickDateTime';
import { mediumUtcFormat } from '@/ui/format/dates';
import type { FormField } from '@/ui/forms/FormField';
import { useDiscardQuestion } from '@/ui/forms/useDiscardQuestion';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadingPage } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { space } from '@/ui/theme/spacing';
import { ChoiceBox } from './ChoiceBox';
import { TimeZoneField } from './TimeZoneField';

type ZoneGroups = ReadonlyMap<string, readonly TimezoneEntry[]>;

const DAY_MS = 86_400_000;
const dayOf = (at: Date) => Math.floor(at.getTime() / DAY_MS) * DAY_MS;

// All dates here read in UTC as the clock of some place does.
const nowHere = () => {
  const now = serverNow();
  return new Date(now.getTime() - now.getTimezoneOffset() * 60_000);
};
/** Midnight in a week: a choice to start from. */
const inAWeek = () => new Date(dayOf(nowHere()) + 7 * DAY_MS);

const deviceZone = (groups: ZoneGroups): TimezoneEntry | null =>
  findTimezone(groups, Intl.DateTimeFormat().resolvedOptions().timeZone) ?? null;

class ZoneLoader {
  readonly groups = new Ref<ZoneGroups | null>(null);
  readonly errors = new ErrorController(() => this.load());

  async load(): Promise<void> {
    try {
      this.groups.set(await loadTimezoneGroups());
    } catch (error) {
      this.errors.setFromError(error);
    }
  }
}

/** When the post is to be published, by the clock of a place that the author chooses. */
export function PostScheduleScreen({ field }: { field: FormField<PostSchedule> }) {
  const [loader] = useState(() => new ZoneLoader());
  useEffect(() => void loader.load(), [loader]);
  const groups = useRefValue(loader.groups);
  return (
    <LoadStateBuilder
      controller={loader.errors}
      builder={() => (groups ? <Schedule field={field} groups={groups} /> : <LoadingPage />)}
    />
  );
}

interface ScheduleProps {
  field: FormField<PostSchedule>;
  groups: ZoneGroups;
}

function Schedule({ field, groups }: ScheduleProps) {
  const close = useCloser();
  const saved = field.value.peek();
  const [start] = useState(() => saved?.localDateTime ?? inAWeek());
  const [date, setDate] = useState(start);
  const [startZone] = useState(() => saved?.zone ?? deviceZone(groups));
  const [zone, setZone] = useState(startZone);
  const isChanged = date.getTime() !== start.getTime() || zone?.name !== saved?.zone.name;
  // Leaving asks only after a change: the date and zone offered at first can be saved, but are no
  // loss.
  useDiscardQuestion({ applies: () => date !== start || zone?.name !== startZone?.name });

  const save = (zone: TimezoneEntry) => {
    field.edit(scheduleAt(zone, date));
    close();
  };
  const remove = () => {
    field.edit(null);
    close();
  };
  const pick = async () => {
    const now = zone ? localDateTimeAt(zone, serverNow().getTime()) : nowHere();
    const chosen = await pickDateTime({
      value: date,
      from: new Date(dayOf(now)),
      to: new Date(Date.UTC(now.getUTCFullYear() + 5, 0, 1, 23, 59)),
    });
    if (chosen) setDate(chosen);
  };
  return (
    <PageFrame
      title="Post Scheduling"
      actions={
        <>
          {zone && isChanged && (
            <AppButton label="Save" variant="solid" primary onPress={() => save(zone)} />
          )}
          <RemoveMenu
            label="Remove Scheduling"
            question="Are you sure you want to remove your scheduling?"
            onRemove={remove}
          />
        </>
      }
    >
      <View style={styles.column}>
        <TimeZoneField groups={groups} zone={zone} onChosen={setZone} />
        <ChoiceBox
          label="Date and Time"
          value={mediumUtcFormat(date)}
          onPress={() => void pick()}
        />
      </View>
    </PageFrame>
  );
}

const styles = StyleSheet.create({ column: { padding: space.lg, gap: space.lg } });
