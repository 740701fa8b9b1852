import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

interface GuideSectionProps {
  title: string;
  note?: string;
  children: ReactNode;
}

export function GuideSection({ title, note, children }: GuideSectionProps) {
  return (
    <View style={styles.section}>
      <View>
        <AppText variant="titleLarge" role="heading">
          {title}
        </AppText>
        {note && <AppText color="fgMuted">{note}</AppText>}
      </View>
      {children}
    </View>
  );
}

/** Things side by side, wrapping as buttons of a form do. */
export const GuideRow = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>{children}</View>
);

const styles = StyleSheet.create({
  section: { gap: space.md },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.sm,
    rowGap: space.xs,
  },
});
