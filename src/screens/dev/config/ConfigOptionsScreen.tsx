/*
 * Puts together the page on which staff change configuration options: the switch for mod values, a
 * tile for each option, and rows that reset things or open a sheet. The page keeps no state of its
 * own; the switch and the tiles read shared reactive values, so a change made by a helper row
 * shows in them without being passed along here.
 */
import { StyleSheet, View } from 'react-native';
import { allConfigOptions, modValuesEnabled, useModValuesPref } from '@/services/config/options';
import { resetFeedback, resetFeedbackOptions } from '@/services/feedback/resetFeedback';
import { FormScroller } from '@/ui/forms/FormScroller';
import { SwitchRow } from '@/ui/forms/inputs/SwitchRow';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { space } from '@/ui/theme/spacing';
import { HelperRow } from './HelperRow';
import { JoinHelpers } from './JoinHelpers';
import { OptionTile } from './OptionTile';
import { openUnsetSheet } from './openUnsetSheet';

/** Staff try the app's options on their own device. */
export function ConfigOptionsScreen() {
  // The order matters to the texts in the tiles: a locked tile sends the reader to the switch
  // "above" or to the conditions "below", which are the join helpers at the end.
  return (
    <PageFrame title="Config Options">
      <FormScroller contentContainerStyle={styles.page}>
        <ModValuesSwitch />
        <SectionHeader title="Config options" keepTitle size={19} />
        {allConfigOptions.map((option) => (
          <OptionTile key={option.key} option={option} />
        ))}
        <View>
          <SectionHeader title="Feedback helpers" keepTitle size={19} />
          <HelperRow
            label="Reset feedback flow"
            description="Resets everything so we can show feedback based on the above config"
            onPress={resetFeedback}
          />
          <HelperRow
            label="Reset feedback preferences"
            description="Changes the above options back to their default values"
            onPress={resetFeedbackOptions}
          />
        </View>
        <View>
          <SectionHeader title="Advanced helpers" keepTitle size={19} />
          <HelperRow
            label="Unset mod values"
            description="Opens a sheet where you can reset any custom config values to their assigned values. New app sessions will use the predefined mod values."
            leadsOn
            onPress={openUnsetSheet}
          />
          <JoinHelpers />
        </View>
      </FormScroller>
    </PageFrame>
  );
}

/**
 * Reads `modValuesEnabled` but writes `useModValuesPref`, and keeps no copy of its own between
 * them. The tiles lock themselves by the same `modValuesEnabled`, so the switch and the locks go
 * by one value.
 */
const ModValuesSwitch = () => (
  <SwitchRow
    label="Manually assign mod values"
    description="Enable this to allow customization of mod values. Disable to use whatever variants we're naturally assigned."
    isOn={useRefValue(modValuesEnabled)}
    onChange={(isOn) => void useModValuesPref.set(isOn)}
  />
);

const styles = StyleSheet.create({
  page: { padding: space.lg, paddingBottom: space.xxl, gap: space.lg },
});
