/*
 * Opens a sheet about one user, wrapped in that user's theme. It draws at once what the ref
 * already holds, while a `UserCard` fetches the user together with the friendship. The card's
 * state then steers the foot of the sheet: an error takes the place of the actions, a user who has
 * blocked the viewer gets a notice instead, and otherwise the follow and friend buttons wait for
 * the load. Each way to the profile closes the sheet first.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ErrorController } from '@/core/errors';
import { Ref } from '@/core/ref';
import type { User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { openUserProfile } from '@/pages/profiles';
import { openProfileSettingsPage } from '@/pages/settings';
import { useCloser } from '@/routes/back';
import { fetchUserWithFriendship } from '@/services/profiles/fetchUser';
import { AppButton } from '@/ui/button/AppButton';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { AvatarOnEdge } from './AvatarHeaderBanner';
import { BlockedYouNotice } from './BlockedYouNotice';
import { buildFriendActions } from './friendActions';
import { UserCounts } from './UserCounts';
import { UserFollowButton } from './UserFollowButton';
import { UserHeaderPicture } from './UserHeaderPicture';
import { UserMenuButton } from './UserMenuButton';
import { UsernameButton } from './UsernameButton';
import { UserTags } from './UserTags';
import { UserThemed } from './UserThemed';
import type { UserSheetOptions } from './userSheet';

export async function openUserSheet(user: Ref<User>, options?: UserSheetOptions): Promise<void> {
  // The id makes the name differ from user to user: user 42 gets "UserSheet-42".
  await showScrollableSheet(`UserSheet-${user.peek().id}`, () => <UserSheet user={user} />, {
    ...options,
    // Set after the spread options, and put around the whole sheet, so its frame takes on the
    // user's theme as well as its content.
    around: (sheet) => <UserThemed user={user}>{sheet}</UserThemed>,
  });
}

/**
 * The loading state of one open sheet. It keeps no copy of the user: the widgets go on reading the
 * shared ref.
 */
class UserCard {
  readonly isLoaded = new Ref(false);
  /**
   * The arrow function keeps `this` bound to the card and reads `user` only when it is called,
   * which is after the constructor has set it.
   */
  readonly errors = new ErrorController(() => this.load());

  constructor(private readonly user: Ref<User>) {}

  async load(): Promise<void> {
    // A failure ends up in `errors` and isn't thrown on, which is why the effect below can drop
    // the promise. `isLoaded` stays false then.
    try {
      await fetchUserWithFriendship(this.user);
      this.isLoaded.set(true);
    } catch (error) {
      this.errors.setFromError(error);
    }
  }
}

/** A sheet with a user's names, tags, counts and buttons. */
function UserSheet({ user }: { user: Ref<User> }) {
  // The initializer runs once, so redraws keep the same card, and the effect that depends on it
  // doesn't load again with each of them.
  const [card] = useState(() => new UserCard(user));
  useEffect(() => void card.load(), [card]);
  const close = useCloser();
  const issue = useRefValue(card.errors.issue);
  const { displayName, blockedYou } = useReactive(() => user.value);
  // Shared by the header picture, the avatar and the "View profile" button. It closes the sheet
  // before it opens the page, so the sheet isn't left lying over the profile. `allowSelf` is
  // needed because the sheet can also show the signed-in user.
  const openProfile = () => {
    close();
    void openUserProfile({ user, allowSelf: true });
  };
  return (
    <ScrollView style={styles.sheet} contentContainerStyle={styles.content}>
      <View>
        <Tappable aria-label={`${displayName}'s profile`} onPress={openProfile}>
          <UserHeaderPicture user={user}>
            <View style={styles.shade} />
          </UserHeaderPicture>
        </Tappable>
        <AppThemeBuilder brightness="dark">
          <View style={styles.menu}>
            <UserMenuButton user={user} />
          </View>
        </AppThemeBuilder>
        <AvatarOnEdge user={user} avatarSize={88} onAvatarPress={openProfile} />
      </View>
      <View style={styles.names}>
        <AppText variant="titleLarge" size={22} align="center" role="heading" numberOfLines={2}>
          {displayName}
        </AppText>
        <UsernameButton user={user} />
      </View>
      <UserTags user={user} />
      <UserCounts user={user} />
      <View style={styles.foot}>
        {issue && <ApiErrorView controller={card.errors} issue={issue} shrink />}
        {!issue &&
          (blockedYou ? <BlockedYouNotice /> : <Actions {...{ user, card, openProfile }} />)}
      </View>
    </ScrollView>
  );
}

interface ActionsProps {
  user: Ref<User>;
  /**
   * Loaded by `UserSheet`; here only its `isLoaded` is read.
   */
  card: UserCard;
  openProfile: () => void;
}

function Actions({ user, card, openProfile }: ActionsProps) {
  // Until the load is done, the follow button is disabled and the friend button is left out.
  // `buildFriendActions` takes a missing friendship to mean that there is none, so drawn too early
  // it could offer a request to somebody who is a friend already.
  const { isOwn, isLoaded } = useReactive(() => ({
    isOwn: isCurrentUser(user.value),
    isLoaded: card.isLoaded.value,
  }));
  return (
    <View style={styles.actions}>
      <View style={styles.wide}>
        {isOwn ? (
          <AppButton
            label="Edit Profile"
            capitalize={false}
            variant="outline"
            block
            onPress={() => void openProfileSettingsPage()}
          />
        ) : (
          <UserFollowButton user={user} location="feedUserSheet" block disabled={!isLoaded} />
        )}
      </View>
      <View style={styles.wide}>
        <AppButton label="View profile" variant="outline" block onPress={openProfile} />
      </View>
      {isLoaded && <FriendButton user={user} />}
    </View>
  );
}

/** The one thing to do next, or a choice of two. */
function FriendButton({ user }: { user: Ref<User> }) {
  // Built inside the reactive builder, so the button changes its icon and label as the friendship
  // changes, such as after a request is sent.
  const actions = useReactive(() => buildFriendActions(user));
  // The first entry lends the button its icon. A received request gives two entries, accept and
  // reject, so the button shows the accept icon under a label that covers both. Even a single
  // entry is opened as a sheet and not run directly.
  const [first] = actions;
  if (!first) return null;
  return (
    <AppButton
      icon={first.icon}
      iconSize={18}
      shape="rectangle"
      variant="outline"
      accessibilityLabel={actions.length === 1 ? first.label : 'Respond to Friend Request'}
      onPress={() => void showActionItemsSheet(closingFirst(actions))}
    />
  );
}

/**
 * The sheet is only as tall as its content and may shrink below that, which is when it scrolls.
 * The menu floats over the header picture at the top right.
 */
const styles = StyleSheet.create({
  sheet: { flexGrow: 0, flexShrink: 1 },
  content: { gap: space.md, paddingBottom: space.lg },
  shade: {
    ...StyleSheet.absoluteFill,
    backgroundImage: 'linear-gradient(rgba(0,0,0,0.4), transparent 60%)',
    pointerEvents: 'none',
  } as object,
  menu: { position: 'absolute', top: space.sm, right: space.sm },
  names: { gap: space.xxs, paddingHorizontal: space.lg },
  foot: { paddingHorizontal: space.lg },
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  wide: { flex: 1 },
});
