/*
 * Shows headers, strips, two-line titles, notices and date dividers with fixed content, one group
 * per section. It keeps no state, and its taps do nothing. Variants stand directly below one
 * another, and one overlong title returns in several of them, so that differences in wrapping and
 * cutting off are easy to see.
 */
import { View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import { AppButton } from '@/ui/button/AppButton';
import { DateDivider } from '@/ui/sections/DateDivider';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { SectionHeaderStrip } from '@/ui/sections/SectionHeaderStrip';
import { AppText } from '@/ui/text/AppText';
import { OverlineTitle } from '@/ui/text/OverlineTitle';
import { GuideSection } from './GuideSection';
import { people } from './people';

const nothing = () => {};
/**
 * Used in a header with keepTitle, in a strip beside an avatar and in an OverlineTitle, so a
 * change of its length affects all three.
 */
const longTitle = 'A title that somebody wrote who had far more to say than fits';

/**
 * Months count from zero in the Date constructor, so 11 is December: the dividers show the 24th
 * and 25th of December 2026, in local time. The highlighted one sits on a colored box, to be
 * judged against a background other than the page's. Of the notices, just the middle one has a
 * label and a handler; the others show the card as plain text.
 */
export const SectionsPage = () => (
  <>
    <GuideSection title="Headers of sections">
      <SectionHeader title="Moderators" />
      <SectionHeader title="My communities" onShowAll={nothing} />
      <SectionHeader title={longTitle} keepTitle onShowAll={nothing} />
      <SectionHeader
        title="Daily Quests"
        size={19}
        trailing={<AppText color="fgMuted">12h left</AppText>}
      />
    </GuideSection>
    <GuideSection title="Strips of a long page">
      <SectionHeaderStrip title="Realms" icon="world" />
      <SectionHeaderStrip
        title={longTitle}
        leading={<UserAvatar user={people.verified} size={24} />}
      />
    </GuideSection>
    <GuideSection title="Titles in two lines">
      <OverlineTitle
        leading={<UserAvatar user={people.framed} size={36} shrinkInsideFrame />}
        overline="Gift from"
        title="Ring Bearer"
        trailing={<AppButton icon="remove" accessibilityLabel="Close" onPress={nothing} />}
      />
      <OverlineTitle overline="Search results" title={longTitle} />
      <OverlineTitle
        centered
        leading={<UserAvatar user={people.plain} size={36} />}
        overline="Gifting to"
        overlineSize={9}
        title="@adaokafor"
        titleSize={15}
      />
    </GuideSection>
    <GuideSection title="Notices">
      <NoticeCard>
        <AppText>Please follow the guidelines of Quorvel.</AppText>
      </NoticeCard>
      <NoticeCard color="notice" label="Read more" onPress={nothing}>
        <AppText weight={700}>You can't post here, since a moderator blocked you.</AppText>
      </NoticeCard>
      <NoticeCard color="accent">
        <AppText>On the color of the theme</AppText>
      </NoticeCard>
    </GuideSection>
    <GuideSection title="Days">
      <DateDivider date={new Date(2026, 11, 24)} />
      <View style={{ padding: 12, backgroundColor: '#2a9d8f' }}>
        <DateDivider date={new Date(2026, 11, 25)} highlighted />
      </View>
    </GuideSection>
  </>
);
