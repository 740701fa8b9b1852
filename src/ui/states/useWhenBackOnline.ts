import { useEffect, useRef } from 'react';
import { ConnectivityService } from '@/services/device/ConnectivityService';

/** Goes on with what the lost connection kept back. */
export function useWhenBackOnline(goOn: () => unknown): void {
  const latest = useRef(goOn);
  latest.current = goOn;
  useEffect(() => ConnectivityService.instance.whenBackOnline(() => latest.current()), []);
}
