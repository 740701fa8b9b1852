import { RefreshControl, type RefreshControlProps } from 'react-native';
import { usePalette } from '@/ui/theme/AppThemeScope';

/** The pull-down indicator of a scroller, given to it as its `refreshControl`. */
export function PullToRefresh(props: RefreshControlProps) {
  const { accent, surface } = usePalette();
  return (
    <RefreshControl
      {...props}
      tintColor={accent}
      colors={[accent]}
      progressBackgroundColor={surface}
    />
  );
}
