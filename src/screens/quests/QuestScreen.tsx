/*
 * Shows one quest as a scrolling page with an action bar beneath it. A single QuestDetails, made
 * from the target on the first render, holds the errors, the friends and the ref to the quest.
 * Loading starts after mount and again on each pull to refresh; until the quest ref is there, the
 * scroll view counts as loading and neither the sections nor the bar are drawn. The sections then
 * read the quest through that ref themselves, so a change inside it reaches them without passing
 * through the screen.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { parseContent } from '@/content/document/ContentDocument';
import { QuestProgressBar } from '@/content/quest/QuestProgressBar';
import { QuestTimeLeftLabel } from '@/content/quest/QuestTimeLeftLabel';
import { KnownFollowers } from '@/content/user/KnownFollowers';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import type { QuestTarget } from '@/pages/quests';
import { QuestDetails } from '@/services/quests/QuestDetails';
import { illustrations } from '@/ui/assets/illustrations';
import { AppImage } from '@/ui/image/AppImage';
import { PaddedColumn } from '@/ui/layout/AppPadding';
import { ClearOfBars } from '@/ui/layout/ClearOfBars';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useScreenSize } from '@/ui/layout/screenSize';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { useIsAhead } from '@/ui/time/liveTime';
import { useOnReturn } from '@/ui/visibility/useOnReturn';
import { QuestActionBar } from './QuestActionBar';
import { QuestObjectiveRow } from './QuestObjectiveRow';
import { QuestRewardsGrid } from './QuestRewardsGrid';

/** One quest: what to do, how far it is, and what that brings. */
export function QuestScreen(target: QuestTarget) {
  // The initializer runs once per mount, so a later render with another target keeps the first
  // details. Another quest needs a fresh mount of the screen.
  const [details] = useState(() => new QuestDetails(target));
  const [scrolling] = useState(() => new ScrollToTopController());
  // React takes what an effect returns for its cleanup, so void drops the promise of load.
  useEffect(() => void details.load(), [details]);
  useOnReturn(scrolling.scrollToTopAndRefresh);
  // details.quest is a ref that holds another ref. This reads the outer one and tells whether
  // there is a quest yet; changes within the quest are left to the components below.
  const quest = useRefValue(details.quest);
  return (
    <PageFrame title="Quest Details">
      <LoadStateBuilder
        asPage={false}
        controller={details.errors}
        builder={() => (
          <>
            <ClearOfBars bottom>
              <PagedScrollView
                controller={scrolling}
                isLoading={!quest}
                onRefresh={() => details.load()}
                bottomSpacing={space.xl}
              >
                {quest && <Quest quest={quest} details={details} />}
              </PagedScrollView>
            </ClearOfBars>
            {quest && <Foot quest={quest} />}
          </>
        )}
      />
    </PageFrame>
  );
}

/** The bar with what can be done, where there is something. */
function Foot({ quest }: { quest: Ref<QuestModel> }) {
  const { bottom } = useSafeAreaInsets();
  // An offer may end while it is looked at.
  useIsAhead(useReactive(() => quest.value.endsOn));
  // Either reason is enough: a quest that can no longer be accepted keeps its bar while rewards
  // wait to be claimed. With neither, a blank view as tall as the bottom inset takes the bar's
  // place.
  const canAct = useReactive(() => quest.value.canAccept || quest.value.hasUnclaimedRewards);
  return canAct ? <QuestActionBar quest={quest} /> : <View style={{ height: bottom }} />;
}

interface QuestProps {
  quest: Ref<QuestModel>;
  details: QuestDetails;
}

function Quest({ quest, details }: QuestProps) {
  const screen = useScreenSize();
  // The header is a ref inside the quest's own ref. Both are read within the callback, so
  // replacing the header or changing its address is noticed.
  const header = useReactive(() => quest.value.header.value.mediaserverUrl);
  // The picture keeps a shape of 16 to 7 until it would be taller than 160: a screen 360 wide
  // gives 157.5, one 400 wide would give 175 and is held at 160.
  return (
    <>
      <View style={{ height: Math.min((screen.width * 7) / 16, 160) }}>
        <AppImage url={header} fallback={null} />
      </View>
      <PaddedColumn style={styles.column}>
        <Names quest={quest} />
        <Description quest={quest} />
        <Progress quest={quest} />
        <Friends details={details} />
        <Objectives quest={quest} hasLoaded={details.hasLoaded} />
        <QuestRewardsGrid quest={quest} />
      </PaddedColumn>
    </>
  );
}

function Names({ quest }: { quest: Ref<QuestModel> }) {
  const { title, seriesDisplayName, endsOn, currentStage, totalStages } = useRefValue(quest);
  // The time label appears when there is an end or the quest has expired. An expired quest hands
  // over new Date(0), a moment long past, whatever its endsOn says, so the label also works for
  // one that expired without an end date. The stage line further down needs more than one stage,
  // as "Stage 1/1" would tell nothing.
  const isExpired = useReactive(() => quest.value.isExpired);
  return (
    <View style={styles.names}>
      {seriesDisplayName !== '' && (
        <AppText variant="labelSmall" color="fgMuted" align="center">
          {seriesDisplayName}
        </AppText>
      )}
      <AppText variant="titleLarge" size={24} align="center" role="heading">
        {title}
      </AppText>
      {(endsOn || isExpired) && (
        <QuestTimeLeftLabel
          endsOn={isExpired || !endsOn ? new Date(0) : endsOn}
          tooltipTrigger="longPress"
        />
      )}
      {totalStages > 1 && (
        <AppText size={13} weight={700} align="center">
          {`Stage ${currentStage}/${totalStages}`}
        </AppText>
      )}
    </View>
  );
}

function Description({ quest }: { quest: Ref<QuestModel> }) {
  const { description, descriptionContent } = useRefValue(quest);
  // Rich content goes before the plain description. Where it can't be parsed or holds nothing, the
  // plain text takes over.
  if (parseContent(descriptionContent)?.hasContent)
    return <ContentViewer content={descriptionContent} />;
  // Null instead of an empty text, which would still take up a gap in the column.
  return description === '' ? null : <AppText align="center">{description}</AppText>;
}

function Progress({ quest }: { quest: Ref<QuestModel> }) {
  const { progressPercent, isComplete } = useReactive(() => {
    const { progressPercent, isComplete } = quest.value;
    return { progressPercent, isComplete };
  });
  // The check follows isComplete and not the percentage, so reaching 100 does not bring it by
  // itself.
  return <QuestProgressBar current={progressPercent} max={100} showCheck={isComplete} />;
}

function Friends({ details }: { details: QuestDetails }) {
  const friends = useRefValue(details.participatingFriends);
  const count = useRefValue(details.participatingFriendCount);
  // An empty list goes on as null, while the count comes from its own ref and is passed along even
  // then.
  return <KnownFollowers type="quest" users={friends.length > 0 ? friends : null} count={count} />;
}

interface ObjectivesProps {
  quest: Ref<QuestModel>;
  hasLoaded: Ref<boolean>;
}

function Objectives({ quest, hasLoaded }: ObjectivesProps) {
  const isLoaded = useRefValue(hasLoaded);
  // Sorting works in place, so the list is copied first; otherwise the array inside the ref would
  // be reordered. Each objective's value is read in the callback, so a changed sort moves its row
  // too. Equal sorts keep the order they came in.
  const objectives = useReactive(() =>
    [...quest.value.objectives.value].sort((a, b) => a.value.sort - b.value.sort),
  );
  // An empty list means two things. Before hasLoaded is true the objectives may still come, so the
  // mascot waits; afterwards there are none. Objectives that are already known are shown without
  // waiting for the load.
  if (objectives.length === 0) {
    if (!isLoaded) return <LoadingMascot />;
    return (
      <EmptyState
        illustration={illustrations.noCommentsSmall}
        message="We couldn't find any objectives for this quest"
        scrollable={false}
      />
    );
  }
  // The row keys join sort and title, so that pair has to be unique within a quest.
  return (
    <View style={styles.section}>
      <SectionHeader title="Objectives" size={19} />
      {objectives.map((objective) => (
        <QuestObjectiveRow
          key={`${objective.peek().sort} ${objective.peek().title}`}
          objective={objective}
          quest={quest}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.lg },
  names: { alignItems: 'center', gap: space.xs },
  section: { gap: space.md },
});
