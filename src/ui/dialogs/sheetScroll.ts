import { createContext, useContext } from 'react';
import { Ref } from '@/core/ref';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';

/** Whether the scrollers of a sheet may scroll: until it is open, a drag makes it grow instead. */
export const SheetScrollContext = createContext(new Ref(true));

export const useMayScroll = (): boolean => useRefValue(useContext(SheetScrollContext));
