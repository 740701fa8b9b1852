import { useEffect } from 'react';
import type { Brightness } from '@/core/color';
import { AppPageRoute } from '@/routes/AppRoute';
import { useRoute } from '@/routes/back';

/** Fits the system's bars to what the top of the page shows, or with null to the theme. */
export function useBarsOver(brightness: Brightness | null): void {
  const route = useRoute();
  useEffect(() => {
    if (!(route instanceof AppPageRoute)) return;
    route.topBrightness.set(brightness);
    return () => route.topBrightness.set(null);
  }, [route, brightness]);
}
