import type { ReactNode } from 'react';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';

/** Shows what belongs to a user in the theme that they chose. */
export function UserThemed({ user, children }: { user: Ref<User>; children: ReactNode }) {
  const theme = useReactive(() => user.value.theme);
  return <AppThemeBuilder themeRef={theme}>{children}</AppThemeBuilder>;
}
