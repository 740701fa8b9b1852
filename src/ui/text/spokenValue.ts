import { Platform, type ViewProps } from 'react-native';
import { spokenAs } from './spokenAs';

/** How far something is; null while nobody knows. Phones say no percentage without its limits. */
export const spokenProgress = (name: string, percent: number | null): ViewProps => ({
  ...spokenAs('progressbar', name),
  ...(percent !== null && {
    'aria-valuemin': 0,
    'aria-valuemax': 100,
    'aria-valuenow': Math.round(percent),
  }),
});

/** The role of what people change without a finger on it. iPhones know no "slider". */
export const adjustable: ViewProps =
  Platform.OS === 'ios' ? { accessibilityRole: 'adjustable' } : { role: 'slider' };
