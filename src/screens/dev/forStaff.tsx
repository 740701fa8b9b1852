import type { ComponentType } from 'react';
import { isStaffUser } from '@/models/currentUser';
import { illustrations } from '@/ui/assets/illustrations';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';

/** Anybody can type the address of a developer's page; whoever isn't staff finds nothing there. */
export const forStaff =
  <Props extends object>(Page: ComponentType<Props>): ComponentType<Props> =>
  (props) =>
    useReactive(() => isStaffUser({ allow: true })) ? <Page {...props} /> : <NothingHere />;

const NothingHere = () => (
  <PageFrame>
    <EmptyState
      illustration={illustrations.extremeSadness}
      message="We couldn't find what you were looking for."
    />
  </PageFrame>
);
