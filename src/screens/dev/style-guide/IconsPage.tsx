/*
 * Shows the icon set as a grid of four columns that a text field narrows. The names are read from
 * the glyph table once, when the module loads, and each change of the filter renders the grid
 * again from that list. IconsScreen wraps the same page in a frame for opening it alone.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SearchField } from '@/ui/forms/inputs/SearchField';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { glyphs } from '@/ui/icons/glyphs';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { GuideScreen, GuideSection } from './GuideSection';

const names = (Object.keys(glyphs) as IconName[]).sort();

export const IconsScreen = () => (
  <GuideScreen title="Veskicons">
    <IconsPage />
  </GuideScreen>
);

export function IconsPage() {
  const [filter, setFilter] = useState('');
  // Only the typed text is lowered, so "Arrow" finds "arrow-right". While nothing is typed each
  // name matches and the whole set is shown.
  const shown = names.filter((name) => name.includes(filter.toLowerCase()));
  return (
    <GuideSection title="Veskicons">
      <SearchField hint="Filter..." value={filter} onChangeText={setFilter} />
      <View style={styles.grid}>
        {shown.map((name) => (
          <View key={name} style={styles.cell}>
            <AppIcon name={name} size={32} />
            <AppText variant="bodySmall" color="fgMuted" align="center">
              {name}
            </AppText>
          </View>
        ))}
      </View>
    </GuideSection>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.lg },
  cell: { width: '25%', alignItems: 'center', gap: space.xs, paddingHorizontal: space.xxs },
});
