/*
 * The entry page for running a community: it lists the management pages the user's permissions
 * allow and offers a way out. OwnPart loads the user's collaboration, which decides between two
 * exits: a collaborator can leave, and the owner can remove the whole community. Until that is
 * known there is no menu and the list shows as loading. Both exits ask for confirmation first, and
 * their errors end up in offerWayOut.
 */
import { useEffect, useState } from 'react';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { apiPath, apiRequest } from '@/core/api';
import { ErrorController, showErrorGrowl } from '@/core/errors';
import { Ref } from '@/core/ref';
import { Collaborator, type Community } from '@/models';
import { type CollaboratorPermission, hasPermissions } from '@/models/permissions';
import {
  openCommunityAuditPage,
  openCommunityBlocksPage,
  openCommunityChannelsPage,
  openCommunityDetailsEditPage,
  openCommunityModeratorsPage,
} from '@/pages/communities';
import { useCloser, useIsOpen } from '@/routes/back';
import { popToRootRoute } from '@/routes/pushRoute';
import { leaveCollaboration } from '@/services/collaborators/collaboration';
import { removeCommunity } from '@/services/communities/userCommunities';
import { CbarService } from '@/services/shell/CbarService';
import { currentShellStore } from '@/services/shell/ShellStore';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import type { IconName } from '@/ui/icons/AppIcon';
import { ListRow } from '@/ui/lists/ListRow';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';

/**
 * The label serves as the row's key as well as its text, so no two entries may share one.
 */
interface ManagedPage {
  label: string;
  icon: IconName;
  /** One of them is enough. */
  needs: CollaboratorPermission[];
  /**
   * The result is ignored by the row that calls it, so any of the page openers fits, whatever it
   * returns.
   */
  open: (community: Ref<Community>) => unknown;
}

/**
 * The rows appear in this order. A collaborator who has nothing but community-competitions, for
 * example, passes the filter for Channels and sees that one row.
 */
const managedPages: ManagedPage[] = [
  {
    label: 'Details',
    icon: 'edit',
    needs: ['community-details'],
    open: openCommunityDetailsEditPage,
  },
  {
    label: 'Channels',
    icon: 'number-sign',
    needs: ['community-channels', 'community-competitions'],
    open: openCommunityChannelsPage,
  },
  {
    label: 'Moderators',
    icon: 'users',
    needs: ['community-moderators'],
    open: openCommunityModeratorsPage,
  },
  {
    label: 'Blocked Users',
    icon: 'lock',
    needs: ['community-blocks'],
    open: openCommunityBlocksPage,
  },
  {
    label: 'Audit Log',
    icon: 'details',
    needs: ['community-activity'],
    open: openCommunityAuditPage,
  },
];

/** How the signed-in user takes part in running a community. */
class OwnPart {
  /** Null for the owner; nothing until it is known. */
  readonly collaboration = new Ref<Ref<Collaborator> | null | undefined>(undefined);
  /**
   * Calls load through an arrow function because fields are set from top to bottom: load is still
   * undefined at this point, and passing this.load directly would hand over nothing to retry with.
   */
  readonly errors = new ErrorController(() => this.load());

  constructor(readonly community: Ref<Community>) {}

  /**
   * An arrow property and not a method, because ManagedPages takes load out of the object and
   * passes it on as onRefresh. A plain method would lose its this there.
   */
  readonly load = async (): Promise<void> => {
    try {
      const { id } = this.community.peek();
      const { collaboration } = await apiRequest(apiPath`/web/dash/communities/${id}`);
      // Setting any result, null included, ends the loading state, since only undefined stands for
      // not yet known.
      this.collaboration.set(Collaborator.registerNullableForResource(collaboration));
    } catch (error) {
      // The second argument says whether an earlier load has succeeded. It compares with undefined
      // so that the owner's null counts as loaded too, and a failed refresh is told apart from a
      // failed first load.
      this.errors.setUnlessLoaded(error, this.collaboration.peek() !== undefined);
    }
  };
}

/** Leads to all that somebody may do for their community. */
export function CommunityManageScreen({ community }: { community: Ref<Community> }) {
  // Made once per mounted screen. A new OwnPart on each render would start again from unknown and
  // set off the effect below every time.
  const [part] = useState(() => new OwnPart(community));
  useEffect(() => void part.load(), [part]);
  const collaboration = useRefValue(part.collaboration);
  const close = useCloser();
  const isOpen = useIsOpen();
  // Stays undefined or null when there is no collaboration. The menu is hidden for undefined, so a
  // missing way at the button means null, the owner, and the fallback there is remove. The page
  // closes only if leave resolves to true, so declining keeps it open.
  const way =
    collaboration && (() => leave(community, collaboration.peek()).then((left) => left && close()));
  return (
    <CommunityPageFrame
      community={community}
      title="Edit Community"
      actions={
        collaboration !== undefined && (
          <MoreOptionsButton
            onPress={() =>
              offerWayOut(way ? 'Leave' : 'Remove', way ?? (() => remove(community, isOpen)))
            }
          />
        )
      }
    >
      <LoadStateBuilder
        asPage={false}
        controller={part.errors}
        builder={() => <ManagedPages part={part} />}
      />
    </CommunityPageFrame>
  );
}

function ManagedPages({ part: { community, collaboration, load } }: { part: OwnPart }) {
  // Loading depends on the collaboration, but the rows are filtered by the permissions on the
  // community itself. Both are read through value, so the list follows either one.
  const { pages, isLoading } = useReactive(() => ({
    isLoading: collaboration.value === undefined,
    pages: managedPages.filter(({ needs }) =>
      hasPermissions(community.value, { required: needs, any: true }),
    ),
  }));
  return (
    <PagedScrollView isLoading={isLoading} onRefresh={load}>
      {pages.map(({ label, icon, open }) => (
        <ListRow
          key={label}
          {...{ label, icon }}
          showChevron
          onPress={() => void open(community)}
        />
      ))}
    </PagedScrollView>
  );
}

/**
 * Takes the action as a function, so nothing starts until the item in the sheet is tapped.
 */
const offerWayOut = (what: 'Leave' | 'Remove', act: () => Promise<unknown>) =>
  void showActionItemsSheet(
    closingFirst([
      {
        label: `${what} Community`,
        icon: what === 'Leave' ? 'logout' : 'trash-can',
        // leave and remove let a failed request throw, and this is where it is caught. Without it
        // the rejection would go unhandled and the user would see nothing.
        onTap: () => void act().catch((error) => showErrorGrowl(error)),
      },
    ]),
  );

/**
 * Resolves to false when the user declines and to true after leaving, which the caller uses to
 * decide whether to close the page. The name is read up front, so the question and the closing
 * message show the same one.
 */
async function leave(community: Ref<Community>, collaboration: Collaborator): Promise<boolean> {
  const { name } = community.peek();
  const isSure = await showConfirmDialog({
    title: `Are you sure you want to leave ${name}?`,
    message:
      'You are currently a collaborator on this community. Leaving the community will revoke all of your moderation permissions.',
  });
  if (!isSure) return false;
  await leaveCollaboration(collaboration, community);
  showGrowlSnackbar('success', { message: `You have left the community ${name}` });
  return true;
}

/**
 * Needs no result, unlike leave, because it does its own navigation at the end.
 */
async function remove(community: Ref<Community>, isOpen: () => boolean): Promise<void> {
  const isSure = await showConfirmDialog({
    title: 'Are you sure you want to permanently remove your community?',
    message: 'Removing your community will remove it from the site completely. This is permanent!',
  });
  if (!isSure) return;
  await removeCommunity(community);
  showGrowlSnackbar('success', { message: 'Your community has been removed.' });
  // The removal may finish after the user has gone elsewhere. The message is still shown, but the
  // page they are on is left alone.
  if (!isOpen()) return;
  popToRootRoute();
  // Popping to the root is not enough by itself, as the root may be showing another tab. The shell
  // store can be absent, in which case these two settings are skipped and the reset below still
  // runs.
  const shell = currentShellStore.peek();
  shell?.selectedTab.set('home');
  // The way here may have begun in the own menu.
  shell?.profileMenuOpen.set(false);
  CbarService.instance.reset();
}
