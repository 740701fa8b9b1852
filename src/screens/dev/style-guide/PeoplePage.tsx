/*
 * Lays out the components that present users, from list rows and avatars to profile and chat
 * parts. Most sections draw on one small set of sample users, so the same person can be compared
 * across components. The samples are made when the module loads, and the page keeps no state of
 * its own: it only passes them on as props.
 */
import { View } from 'react-native';
import { ChatListTile } from '@/content/chat/ChatListTile';
import { ArtCredit } from '@/content/user/ArtCredit';
import { AvatarHeaderBanner } from '@/content/user/AvatarHeaderBanner';
import { ChatAvatar } from '@/content/user/ChatAvatar';
import { InviterHeader } from '@/content/user/InviterHeader';
import { KnownFollowersRow } from '@/content/user/KnownFollowersRow';
import { LevelTag } from '@/content/user/LevelTag';
import { PresenceDot } from '@/content/user/PresenceDot';
import { ProfileBioSection } from '@/content/user/ProfileBioSection';
import { SupporterEntry } from '@/content/user/SupporterEntry';
import { UserAvatar } from '@/content/user/UserAvatar';
import { UserCounts } from '@/content/user/UserCounts';
import { UserListItem } from '@/content/user/UserListItem';
import { UserNames } from '@/content/user/UserNames';
import { UserOwnedTitle } from '@/content/user/UserOwnedTitle';
import { UserShopCard } from '@/content/user/UserShopCard';
import { AppIcon } from '@/ui/icons/AppIcon';
import { type Shortcut, ShortcutGrid } from '@/ui/lists/ShortcutGrid';
import { AppTag } from '@/ui/tag/AppTag';
import { documentOf, paragraph } from './contentSamples';
import { GuideRow, GuideSection } from './GuideSection';
import { people } from './people';
import { sampleUser } from './samples';

/**
 * Named samples for the places where a certain kind of user matters. The avatar sections go
 * through the whole of people instead, so a user added there appears at each size without a change
 * here.
 */
const { plain, verified, partner, faceless, framed } = people;
/**
 * Keeps the order in which people lists its entries. The slices below take the first two and the
 * first four, so reordering people changes who appears in those rows.
 */
const everybody = Object.values(people);

/**
 * Given where a component takes a press handler; pressing one of these samples changes nothing.
 */
const nothing = () => {};
/**
 * The counts differ in length to show how each is written: a single one, 9999 just below ten
 * thousand, and a number of nine digits. The same user also has a bio, and is shown next to plain
 * in the bio section.
 */
const famous = sampleUser('Famous', {
  following_count: 1,
  follower_count: 123_456_789,
  like_count: 9999,
  bio_content: documentOf([paragraph('I draw moths. Sometimes they draw back.')]),
});

/**
 * The keys must differ within the grid. The entries cover a badge of zero, a badge with a number,
 * and a count of seven digits in place of a badge.
 */
const shortcuts: Shortcut[] = [
  { key: 'a', label: 'Backpack', icon: 'backpack', badge: 0, onPress: nothing },
  { key: 'b', label: 'Quests', icon: 'quest-log', badge: 5, onPress: nothing },
  { key: 'c', label: 'Trophies', icon: 'trophy', count: 1_234_567, onPress: nothing },
];

/**
 * The count of KnownFollowersRow is passed apart from its users and need not equal their number:
 * one row has at most four users and a count of 12,345,678, and the last has no users and a count
 * of 0. In the avatar sections the framed user comes once more at the end with shrinkInsideFrame,
 * for comparison with the plain use in the same row. The second chat tile has no user and gets an
 * icon and a title instead.
 */
export function PeoplePage() {
  return (
    <>
      <GuideSection title="Rows">
        <View>
          <UserListItem user={framed} showFollow />
          <UserListItem user={partner} />
          <UserListItem user={faceless} showFollow />
        </View>
      </GuideSection>
      <GuideSection title="Titles of their pages">
        <UserNames user={faceless} />
        <UserOwnedTitle user={framed} title="Games" />
        <UserOwnedTitle user={faceless} title="Communities" />
      </GuideSection>
      <GuideSection title="Whom one knows">
        <KnownFollowersRow users={everybody.slice(0, 2)} count={2} />
        <KnownFollowersRow users={everybody.slice(0, 4)} count={12_345_678} />
        <KnownFollowersRow users={[plain]} count={1} type="quest" avatarSize={20} />
        <KnownFollowersRow users={everybody} hideText spread centered />
        <KnownFollowersRow users={[]} count={0} />
      </GuideSection>
      <GuideSection title="Invitations">
        <InviterHeader user={verified} purpose="join" />
        <InviterHeader user={faceless} purpose="follow" />
      </GuideSection>
      <GuideSection title="Shops">
        <UserShopCard user={plain} location="profile" />
        <UserShopCard user={partner} location="profile" />
        <UserShopCard user={faceless} location="profile" />
      </GuideSection>
      <GuideSection title="Supporters">
        <SupporterEntry user={framed} value={1_234_567} />
        <SupporterEntry user={partner} value={9999} compact />
        <SupporterEntry user={faceless} value={12} compact />
      </GuideSection>
      <GuideSection title="Credits and levels">
        <ArtCredit artist={verified} />
        <ArtCredit artist={faceless} />
        <GuideRow>
          <LevelTag label="Creator" level={12} highlighted />
          <LevelTag label="Level" level={1234} />
        </GuideRow>
      </GuideSection>
      {[20, 48, 72].map((size) => (
        <GuideSection key={size} title={`Avatars at ${size}`}>
          <GuideRow>
            {Object.entries(people).map(([name, user]) => (
              <UserAvatar key={name} user={user} size={size} onPress={nothing} />
            ))}
            <UserAvatar user={framed} size={size} shrinkInsideFrame />
          </GuideRow>
        </GuideSection>
      ))}
      <GuideSection title="On a profile">
        <AvatarHeaderBanner user={partner} avatarSize={100} />
        <UserCounts user={famous} />
        <ShortcutGrid shortcuts={shortcuts} />
        <ProfileBioSection user={famous} />
        <ProfileBioSection user={plain} />
      </GuideSection>
      <GuideSection title="In chats">
        <View>
          <ChatListTile
            user={framed}
            title="Ring Bearer"
            subtitle="@ringbearer"
            onPress={nothing}
          />
          <ChatListTile
            leading={<AppIcon name="friends" size={24} />}
            title={faceless.peek().displayName}
            trailing={<AppTag text="12" variant="notice" bold />}
            onPress={nothing}
          />
        </View>
        <GuideRow>
          <ChatAvatar user={plain} indicator="online" />
          <ChatAvatar user={verified} indicator="verified" />
          <ChatAvatar user={partner} indicator="verified" />
          <PresenceDot online />
          <PresenceDot online={false} />
        </GuideRow>
      </GuideSection>
      <GuideSection title="Tags">
        <GuideRow>
          <AppTag text="Friend" />
          <AppTag text="Game Jam" icon="jams" />
          <AppTag text="Moderator" variant="highlight" bold />
          <AppTag text="Banned" variant="notice" bold />
          <AppTag text="Own color" backgroundColor="#31d6ff" foregroundColor="#000000" />
        </GuideRow>
      </GuideSection>
    </>
  );
}
