import { View } from 'react-native';
import { ChatAvatar } from '@/content/user/ChatAvatar';
import { UserAvatar } from '@/content/user/UserAvatar';
import { PresenceDot } from '@/content/user/UserBadges';
import { UserListTile } from '@/content/user/UserListTile';
import { AppButton } from '@/ui/button/AppButton';
import { AppTag } from '@/ui/tag/AppTag';
import { GuideRow, GuideSection } from './GuideSection';
import { framedUser, samplePicture, sampleUser } from './samples';

const picture = { img_avatar: samplePicture(200, 300, 300) };
const plain = sampleUser('Ada Okafor', picture);
const verified = sampleUser('Kit Marlowe', { ...picture, is_verified: true });
const partner = sampleUser('Studio Nine', { ...picture, is_creator: true, is_partner: true });
const faceless = sampleUser('Somebody With A Very Long Name Who Never Picked A Picture');
const broken = sampleUser('Lost Picture', { img_avatar: '/nowhere.png' });
const framed = framedUser('Ring Bearer', 320);
const people = { plain, verified, partner, faceless, broken, framed };

const nothing = () => {};

export function PeoplePage() {
  return (
    <>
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
      <GuideSection title="In chats">
        <GuideRow>
          <ChatAvatar user={plain} indicator="online" />
          <ChatAvatar user={verified} indicator="verified" />
          <ChatAvatar user={partner} indicator="verified" />
          <PresenceDot online />
          <PresenceDot online={false} />
        </GuideRow>
      </GuideSection>
      <GuideSection title="Rows">
        <View>
          <UserListTile user={framed} onTap={nothing} />
          <UserListTile
            user={faceless}
            onTap={nothing}
            trailing={<AppButton label="Follow" variant="outline" onPress={nothing} />}
          />
        </View>
      </GuideSection>
      <GuideSection title="Tags">
        <GuideRow>
          <AppTag text="Friend" />
          <AppTag text="Game Jam" icon="jams" />
          <AppTag text="Moderator" variant="highlight" bold />
          <AppTag text="Banned" variant="notice" bold />
          <AppTag text="Own colour" backgroundColor="#31d6ff" foregroundColor="#000000" />
        </GuideRow>
      </GuideSection>
    </>
  );
}
