import type { ReactNode } from 'react';
import type { Ref } from '@/core/ref';
import type { Theme } from '@/models/theme';

export interface LiveThemeProps {
  /** The app's own theme stands in while it holds none. */
  themeRef: Ref<Theme | null>;
  children: ReactNode;
}
