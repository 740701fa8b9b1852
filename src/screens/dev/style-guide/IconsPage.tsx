import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { glyphs } from '@/ui/icons/glyphs';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { textStyleOf } from '@/ui/theme/typography';
import { GuideScreen, GuideSection } from './GuideSection';

const names = (Object.keys(glyphs) as IconName[]).sort();

export const IconsScreen = () => (
  <GuideScreen title="Veskicons">
    <IconsPage />
  </GuideScreen>
);

export function IconsPage() {
  const [filter, setFilter] = useState('');
  const shown = names.filter((name) => name.includes(filter.toLowerCase()));
  return (
    <GuideSection title="Veskicons">
      <FilterField value={filter} onChange={setFilter} />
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

function FilterField({ value, onChange }: { value: string; onChange: (text: string) => void }) {
  const palette = usePalette();
  return (
    <TextInput
      role="searchbox"
      aria-label="Filter"
      placeholder="Filter..."
      placeholderTextColor={palette.fgMuted}
      value={value}
      onChangeText={onChange}
      style={[
        textStyleOf('bodyLarge'),
        styles.filter,
        { color: palette.foreground, backgroundColor: palette.surface },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  filter: { height: 44, paddingHorizontal: space.md, borderRadius: radius.md },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.lg },
  cell: { width: '25%', alignItems: 'center', gap: space.xs, paddingHorizontal: space.xxs },
});
