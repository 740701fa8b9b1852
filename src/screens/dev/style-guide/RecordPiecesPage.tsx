/*
 * Shows the small parts that surround a record: search, follow buttons, names, tags, links, counts
 * and balances. Most of the data is fixed and built at module level from the shared people and
 * realms, with one more user and some linked accounts made here. Two pieces of state keep the
 * search field and the toggle working, while the follow buttons receive a record and no handler,
 * so what a tap does is up to them.
 */
import { useState } from 'react';
import { Balances } from '@/content/currency/Balances';
import { SocialLinksRow } from '@/content/links/SocialLinksRow';
import { RealmFollowButton } from '@/content/realm/RealmFollowButton';
import { ChargeCard } from '@/content/sticker/ChargeCard';
import { StickerMasterySection } from '@/content/sticker/StickerMasterySection';
import { AvatarRow } from '@/content/user/AvatarRow';
import { KnownFollowers } from '@/content/user/KnownFollowers';
import { UserFollowButton } from '@/content/user/UserFollowButton';
import { UsernameButton } from '@/content/user/UsernameButton';
import { UserTags } from '@/content/user/UserTags';
import { Ref } from '@/core/ref';
import { LinkedAccountModel } from '@/models';
import { ExplainedButton } from '@/ui/button/ExplainedButton';
import { ToggleButton } from '@/ui/button/ToggleButton';
import { GuidelinesNotice } from '@/ui/forms/GuidelinesNotice';
import { SearchField, SearchLink } from '@/ui/forms/inputs/SearchField';
import { EvenCells } from '@/ui/layout/EvenCells';
import { CountStat } from '@/ui/text/CountStat';
import { GuideRow, GuideSection } from './GuideSection';
import { people } from './people';
import { realms } from './places';
import { sampleUser } from './samples';

const nothing = () => {};
/**
 * Also passed to KnownFollowers with a count of 1234567, far above the length of this list, to
 * show a total that is larger than the users at hand.
 */
const everybody = Object.values(people);
/**
 * Pairs a short tag with a very long one, to show how UserTags copes with the width.
 */
const talkative = sampleUser('Talkative', {
  dogtags: [{ text: 'they/them' }, { text: 'somebody who has a lot to say about moths' }],
  follows_you: true,
});

/**
 * The index of map becomes the id: twitch gets 0, twitter 1 and facebook 2. The name is the same
 * for all, so the rows differ just by provider.
 */
const accounts = ['twitch', 'twitter', 'facebook'].map(
  (provider, id) => new Ref(LinkedAccountModel.fromJson({ id, provider, name: 'moths' })),
);

/** The small parts of record pages: counts, tags, links and the buttons beside them. */
export function RecordPiecesPage() {
  // The field is controlled: it shows this text, and typing has to come back through setText to
  // appear.
  const [text, setText] = useState('');
  // Drives both the label and the look of the toggle, so they can't disagree.
  const [isOn, setIsOn] = useState(false);
  // The toggle is async because its result is a promise, though the state is set at once. Counts
  // run from null, which is not the same as zero, over 1 to nine digits. The mastery values serve
  // as keys too; React turns them into strings, so null and 0 remain distinct as "null" and "0".
  return (
    <>
      <GuideSection title="Search">
        <SearchField value={text} onChangeText={setText} />
        <SearchLink onPress={nothing} />
      </GuideSection>
      <GuideSection title="Follow, or not">
        <EvenCells>
          <ToggleButton
            label={isOn ? 'On' : 'Off'}
            isOn={isOn}
            toggle={async () => setIsOn(!isOn)}
          />
          <UserFollowButton user={people.plain} location="userList" block />
          <ExplainedButton label="Not yet" obstacle="A tap tells why." onPress={nothing} />
        </EvenCells>
        <GuideRow>
          <RealmFollowButton realm={realms.pictured} source="realmFullCard" />
          <RealmFollowButton realm={realms.followed} source="realmFullCard" />
        </GuideRow>
      </GuideSection>
      <GuideSection title="About somebody">
        <UsernameButton user={people.faceless} />
        <UserTags user={talkative} />
        <SocialLinksRow owner={people.plain} accounts={accounts} />
        <EvenCells>
          <CountStat label="Following" count={null} />
          <CountStat label="Followers" count={1} onPress={nothing} />
          <CountStat label="Likes" count={123_456_789} />
        </EvenCells>
        <KnownFollowers users={everybody} count={1_234_567} />
        <KnownFollowers users={[]} count={0} />
        <AvatarRow users={everybody} size={32} step={20} />
      </GuideSection>
      <GuideSection title="What one has">
        <Balances />
        <ChargeCard />
        {[null, 0, 40, 100].map((mastery) => (
          <StickerMasterySection key={mastery} mastery={mastery} />
        ))}
      </GuideSection>
      <GuideSection title="Before one writes">
        <GuidelinesNotice />
      </GuideSection>
    </>
  );
}
