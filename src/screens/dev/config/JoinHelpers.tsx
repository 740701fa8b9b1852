/*
 * Offers three ways to decide which options count as active when the account was created: mark
 * them through `saveJoinOptions`, empty the list, or tick them one by one in a sheet. All of this
 * is about a stored list of option keys. The sheet's rows read their state back from the options,
 * not from the list, so a tick shows what the condition really comes to.
 */
import { StyleSheet, View } from 'react-native';
import { type AnyOption, allConfigOptions, joinOptions } from '@/services/config/options';
import { joinOptionsPref, saveJoinOptions } from '@/services/config/RemoteConfigService';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { ChoiceRow } from '@/ui/forms/inputs/ChoiceRow';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { HelperRow } from './HelperRow';

/** For options that only those get who joined while they existed. */
export function JoinHelpers() {
  // Without any option that has the "join" condition the list would have no bearing, so the whole
  // group is left out.
  if (!allConfigOptions.some(({ conditions }) => conditions.includes('join'))) return null;
  return (
    <View>
      <HelperRow
        label={'Set "join" values'}
        description="Marks every test as being active when this account was created."
        onPress={saveJoinOptions}
      />
      <HelperRow
        label={'Reset "join" values'}
        description={
          'Resets our stored "join" condition values, behaving as if no tests were active when this account was created.'
        }
        onPress={() => joinOptionsPref.set([])}
      />
      <HelperRow
        label={'Manually assign "join" values'}
        description="Choose which tests were active when this account was created."
        leadsOn
        onPress={() => showAppSheet('join-values', () => <JoinSheet />)}
      />
    </View>
  );
}

/**
 * Lists all options, whether or not they have the "join" condition.
 */
const JoinSheet = () => (
  <>
    <SheetTitleBar title={'Manually assign "join" values'} />
    <PagedScrollView>
      <View style={styles.list}>
        <AppText>
          Items with checks are marked as being active when this account was created.
        </AppText>
        {allConfigOptions.map((option) => (
          <JoinRow key={option.key} option={option} />
        ))}
      </View>
    </PagedScrollView>
  </>
);

function JoinRow({ option }: { option: AnyOption }) {
  // Checked means not excluded, the same property by which an option's tile locks itself.
  const isActive = useReactive(() => !option.isExcluded);
  const toggle = () => {
    // The key is taken out first in either case, so adding it can't make a duplicate. With "a" and
    // "b" stored, a tap on an active "b" leaves "a"; a tap on an inactive "c" stores "a", "b" and
    // "c".
    const others = joinOptions.peek().filter((key) => key !== option.key);
    void joinOptionsPref.set(isActive ? others : [...others, option.key]);
  };
  return <ChoiceRow role="checkbox" label={option.key} checked={isActive} onPress={toggle} />;
}

const styles = StyleSheet.create({ list: { padding: space.lg, gap: space.sm } });
