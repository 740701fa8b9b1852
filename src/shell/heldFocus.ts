import type { ComponentRef, RefObject } from 'react';
import type { View } from 'react-native';

export type ViewElement = ComponentRef<typeof View>;

/** Phones move the reading position themselves and keep covered pages out of it. */
export function useHeldFocus(_box: RefObject<ViewElement | null>, _isOnTop: boolean): void {}
export const usePaneFocus = useHeldFocus;
