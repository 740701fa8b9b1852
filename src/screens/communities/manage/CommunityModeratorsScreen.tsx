/*
 * Lists a community's moderators in rows and opens the moderator page to invite a new one or edit
 * the one that was pressed. The list is fetched from the server and kept in state for as long as
 * the screen is mounted. The opened page reports back through two callbacks that change this same
 * list, so a save or a removal shows without another fetch. Rows watch their own refs and redraw
 * by themselves.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { UserListItem } from '@/content/user/UserListItem';
import { apiPath, apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Collaborator, type Community, type User } from '@/models';
import { openCommunityModeratorPage } from '@/pages/communities';
import { AppButton } from '@/ui/button/AppButton';
import { collaboratorRoleLabel } from '@/ui/forms/permissionInputs';
import { PagedListView } from '@/ui/lists/PagedListView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { AppTag } from '@/ui/tag/AppTag';
import { space } from '@/ui/theme/spacing';

/**
 * The request carries no page number, so a second page would bring the same entries again; `last:
 * 1` ends the paging after the first.
 */
const moderatorsOf = (community: Ref<Community>) =>
  new PagedList(
    pageNumbers(
      async () => {
        const path = apiPath`/web/dash/communities/collaborators/${community.peek().id}`;
        const { collaborators } = await apiRequest(path);
        return {
          items: Collaborator.registerListForResources(getPayloadList(collaborators)).peek(),
        };
      },
      { last: 1 },
    ),
    { keyOf: (moderator) => moderator.peek().id },
  );

/** The moderators of a community, and those who were invited. */
export function CommunityModeratorsScreen({ community }: { community: Ref<Community> }) {
  // The initializer function runs on the first render only. A list made anew on each render would
  // lose its entries and the changes made by the callbacks below.
  const [moderators] = useState(() => moderatorsOf(community));
  // Called without a collaborator by the add button, which makes the page an invitation, and with
  // one by a pressed row.
  const open = (collaborator?: Ref<Collaborator>) =>
    void openCommunityModeratorPage({
      community,
      collaborator,
      onSaved: (saved) => moderators.addFirst(saved),
      // Entries are matched by id, so the removal doesn't depend on getting the very same ref
      // back.
      onRemoved: (removed) => moderators.removeWhere((it) => it.peek().id === removed.peek().id),
    });
  return (
    <CommunityPageFrame
      community={community}
      title="Community Moderators"
      actions={
        <AppButton icon="add" accessibilityLabel="Invite a moderator" onPress={() => open()} />
      }
    >
      <PagedListView
        list={moderators}
        keyOf={(moderator) => moderator.peek().id}
        renderRow={(moderator) => (
          <ModeratorRow moderator={moderator} onPress={() => open(moderator)} />
        )}
        empty={<NoCommentsEmptyState message="You have no moderators for this community!" />}
      />
    </CommunityPageFrame>
  );
}

interface ModeratorRowProps {
  moderator: Ref<Collaborator>;
  onPress: () => void;
}

function ModeratorRow({ moderator, onPress }: ModeratorRowProps) {
  // Reading through `.value` inside the reactive callback makes the row follow changes to both the
  // collaborator and its user. A collaborator without an acceptance date counts as invited.
  const { user, role, isInvited } = useReactive(() => {
    const { user, role, acceptedOn } = moderator.value;
    // Passes on the ref of the user, not its value, but only once it holds one; the cast then
    // drops the empty case from the type.
    return { user: user.value && (user as Ref<User>), role, isInvited: !acceptedOn };
  });
  // A row can't be drawn without a user, so such a collaborator takes up no space in the list.
  if (!user) return null;
  const label = collaboratorRoleLabel(role);
  const tags = (
    <View style={styles.tags}>
      <AppTag text={label} />
      {isInvited && <AppTag text="Invited" variant="highlight" />}
    </View>
  );
  return (
    <UserListItem
      user={user}
      mark={tags}
      markLabel={isInvited ? `${label}, invited` : label}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({ tags: { alignItems: 'flex-end', gap: space.xs } });
