/*
 * Puts a page frame inside the theme of a community, so that the title, the actions and the
 * content take its colors.
 */
import type { ReactNode } from 'react';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';

interface CommunityPageFrameProps {
  community: Ref<Community>;
  title: ReactNode;
  actions?: ReactNode;
  children: ReactNode;
}

/** A page that belongs to a community, in its colors. */
export function CommunityPageFrame({ community, ...frame }: CommunityPageFrameProps) {
  // Read reactively, so an open page changes its colors when the community gets another theme.
  const theme = useReactive(() => community.value.theme);
  return (
    <AppThemeBuilder themeRef={theme}>
      <PageFrame {...frame} />
    </AppThemeBuilder>
  );
}
