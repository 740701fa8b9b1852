import { type ReactNode, useMemo } from 'react';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

interface ClearOfBarsProps {
  top?: boolean;
  bottom?: boolean;
  children: ReactNode;
}

/** Around what the system's bars don't reach, because something else lies there: it needs no room for them. */
export function ClearOfBars({ top = false, bottom = false, children }: ClearOfBarsProps) {
  const insets = useSafeAreaInsets();
  const left = useMemo(
    () => ({ ...insets, ...(top && { top: 0 }), ...(bottom && { bottom: 0 }) }),
    [insets, top, bottom],
  );
  return <SafeAreaInsetsContext value={left}>{children}</SafeAreaInsetsContext>;
}
