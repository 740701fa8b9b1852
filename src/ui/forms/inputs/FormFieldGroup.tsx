import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

export const FormLabel = ({ children, size }: { children: string; size?: number }) => (
  <AppText variant="labelMedium" size={size} role="heading" aria-level={3}>
    {children}
  </AppText>
);

interface FormFieldGroupProps {
  label: string;
  help?: string;
  children: ReactNode;
}

/** An input, or a few that belong together, under a heading of their own. */
export const FormFieldGroup = ({ label, help, children }: FormFieldGroupProps) => (
  <View role="group" aria-label={label} style={styles.group}>
    <FormLabel size={14}>{label}</FormLabel>
    {help && (
      <AppText variant="bodySmall" color="fgMuted">
        {help}
      </AppText>
    )}
    {children}
  </View>
);

const styles = StyleSheet.create({ group: { gap: space.sm } });
