/*
 * Lets people be picked from a list and puts them into a chat group. The form's `users` field is
 * the one place that holds the choice: the rows and the strip of chips both read it and change it
 * through `toggled`. For an existing group the form first loads who may be invited and narrows the
 * list by that. Submitting goes through `addPeople`, which either adds to the group's channel or
 * makes a new group, whose room opens once this page has closed.
 */
import { memo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { ChatAvatar } from '@/content/user/ChatAvatar';
import { apiPath } from '@/core/api';
import { getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import type { ChatRoomModel, ChatUserModel } from '@/models';
import { openChatRoom } from '@/pages/chat';
import { PhoenixException } from '@/realtime/phoenix/errors';
import { useCloser } from '@/routes/back';
import { currentChatClient } from '@/services/chat/ChatClient';
import { addChatGroup } from '@/services/chat/chatGroups';
import { illustrations } from '@/ui/assets/illustrations';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import type { FormField } from '@/ui/forms/FormField';
import { ChoiceRow } from '@/ui/forms/inputs/ChoiceRow';
import { useForm } from '@/ui/forms/useForm';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { AppIcon } from '@/ui/icons/AppIcon';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { PageFrame } from '@/ui/layout/PageFrame';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { EmptyState } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/**
 * A person is compared by this `Ref` itself and not by id, in `Set`, `includes` and `toggled`
 * alike. Two refs for one id would count as two people.
 */
type User = Ref<ChatUserModel>;
type UsersField = FormField<User[]>;

interface ChatGroupEditorScreenProps {
  /**
   * Either a group that gets more members, or a chat that isn't one, from which a new group is
   * started.
   */
  room: Ref<ChatRoomModel>;
  candidates: readonly User[];
  initialSelection?: readonly User[];
}

/** Picks friends for a new group, or more of them for one that is there. */
export function ChatGroupEditorScreen(props: ChatGroupEditorScreenProps) {
  const { room, candidates, initialSelection = [] } = props;
  const { isGroup, id } = room.peek();
  const close = useCloser();
  const foot = usePageFoot();
  const { form, users, offered } = useForm(() => {
    // The set drops repeats and keeps the first place of each, so those already selected lead the
    // list: a selection of [b] with candidates [a, b] gives [b, a].
    const offered = new Ref([...new Set([...initialSelection, ...candidates])]);
    // Taken when the form is set up, so it holds the groups from before the new one is made.
    // Without a client the set is empty.
    const groupsBefore = new Set(currentChatClient.peek()?.groups.peek());
    const form = new AppForm({
      confirmDiscard: false,
      loadUrl: isGroup ? apiPath`/web/chat/rooms/invitable-users/${id}` : undefined,
      // The answer only takes people away. Somebody invitable who wasn't among the offered ones
      // doesn't appear, and the order stays.
      onLoad: ({ user_ids }) => {
        if (!isGroup) return;
        const invitable = getPayloadList(user_ids, payloadTypes.int);
        offered.set(offered.peek().filter((user) => invitable.includes(user.peek().id)));
      },
      onSubmit: async () => {
        const created = await addPeople(room.peek(), users.value.peek() ?? [], groupsBefore);
        // `close()` comes first in the condition, so the page is closed after adding to a group
        // too, where `created` is null. A new room opens only if closing succeeded.
        if (close() && created !== null) void openChatRoom(created);
      },
    });
    // An empty list and a missing one are both refused by the validator, for which null means that
    // all is well.
    const users = form.field<User[]>('users', {
      initialValue: [],
      optional: true,
      validators: [(list) => (list?.length ? null : 'Please select at least one user.')],
    });
    // A copy, so the field never holds the array that came in with the props.
    users.setValue([...initialSelection]);
    return { form, users, offered };
  });
  return (
    <PageFrame title="Add users to group">
      <AppFormScaffold form={form}>
        <Candidates offered={offered} field={users} />
        <View {...foot} style={styles.foot}>
          <Chosen field={users} />
          <AppFormSubmitButton
            form={form}
            label={isGroup ? 'Add to Group' : 'Create Group'}
            block
            showWhenClean
          />
          <BottomRoom />
        </View>
      </AppFormScaffold>
    </PageFrame>
  );
}

/** Gives the id of a group that was made for it. */
async function addPeople(
  room: ChatRoomModel,
  users: readonly User[],
  groupsBefore: ReadonlySet<Ref<ChatRoomModel>>,
): Promise<number | null> {
  // Read at the time of submitting, since the client and its channels may have changed while
  // people were being picked.
  const client = currentChatClient.peek();
  // Just the picked users. Whoever else is in a chat that isn't a group gets added only if they
  // are picked here too.
  const ids = users.map((user) => user.peek().id);
  if (room.isGroup) {
    const channel = client?.roomChannels.peek().get(room.id);
    // No channel means no live connection to this room. Throwing makes the submit fail, where
    // returning null would pass for success and close the page.
    if (!channel) throw new PhoenixException();
    await channel.addMembers(ids);
    return null;
  }
  if (!client?.userChannel) throw new PhoenixException();
  // The earlier groups go along with the request, and what comes back is the new group's ref, from
  // which the caller needs only the id.
  const group = await addChatGroup(client, client.userChannel, ids, groupsBefore);
  return group.peek().id;
}

/**
 * Makes a new list and leaves the given one as it is. Removing keeps the order of the rest, and
 * adding goes to the end: [a, b] without a is [b], and with a tapped again it is [b, a].
 */
const toggled = (list: readonly User[], user: User) =>
  list.includes(user) ? list.filter((other) => other !== user) : [...list, user];

function Candidates({ offered, field }: { offered: Ref<User[]>; field: UsersField }) {
  const users = useRefValue(offered);
  // Reached when nobody was offered from the start, or when the loaded ids left nobody over.
  if (users.length === 0) {
    return (
      <EmptyState
        illustration={illustrations.noCommentsSmall}
        message="All of your friends are already here."
      />
    );
  }
  return (
    <FlatList
      data={users}
      keyExtractor={(user) => String(user.peek().id)}
      contentContainerStyle={styles.list}
      renderItem={({ item }) => <Candidate user={item} field={field} />}
    />
  );
}

interface CandidateProps {
  user: User;
  field: UsersField;
}

const Candidate = memo(({ user, field }: CandidateProps) => {
  const { displayName, handle } = useReactive(() => user.value);
  // Narrows the whole choice to one boolean for this row. A field without a value counts as not
  // chosen.
  const isChosen = useComputed(() => field.value.value?.includes(user) === true);
  return (
    <View style={styles.candidate}>
      <ChatAvatar user={user} indicator="online" />
      <View style={styles.fill}>
        <ChoiceRow
          role="checkbox"
          label={displayName}
          description={handle}
          checked={isChosen}
          onPress={() => field.edit(toggled(field.value.peek() ?? [], user))}
        />
      </View>
    </View>
  );
});

/** The users picked for the group; a tap takes somebody out again. */
function Chosen({ field }: { field: UsersField }) {
  const { surface } = usePalette();
  const chosen = useRefValue(field.value) ?? [];
  // Without anybody chosen the strip is gone altogether, so the foot doesn't keep its height of 36
  // free.
  if (chosen.length === 0) return null;
  return (
    <ScrollRow style={styles.strip} contentContainerStyle={styles.chips}>
      {chosen.map((user) => (
        <Tappable
          key={user.peek().id}
          aria-label={`Remove ${user.peek().handle}`}
          onPress={() => field.edit(toggled(chosen, user))}
          style={[styles.chip, { backgroundColor: surface }]}
        >
          <ChatAvatar user={user} size={24} />
          <AppText size={13}>{user.peek().handle}</AppText>
          <AppIcon name="remove" size={12} color="fgMuted" />
        </Tappable>
      ))}
    </ScrollRow>
  );
}

/**
 * `strip` and `chip` share the height of 36 and should change together. `flexGrow: 0` is needed
 * because a scroll view would otherwise grow into free room.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  list: { paddingHorizontal: space.md },
  candidate: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  foot: { gap: space.sm, padding: space.md, paddingBottom: space.sm },
  strip: { flexGrow: 0, height: 36 },
  chips: { gap: space.sm },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    height: 36,
    paddingHorizontal: space.sm,
    borderRadius: radius.pill,
  },
});
