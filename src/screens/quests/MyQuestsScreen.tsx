import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { QuestCard } from '@/content/quest/QuestCard';
import { QuestTimeLeftLabel } from '@/content/quest/QuestTimeLeftLabel';
import { ErrorController } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { QuestService } from '@/services/quests/QuestService';
import { groupQuests, type QuestChunk } from '@/services/quests/questSections';
import { illustrations } from '@/ui/assets/illustrations';
import { PaddedColumn } from '@/ui/layout/AppPadding';
import { PageFrame } from '@/ui/layout/PageFrame';
import { usePageTitle } from '@/ui/layout/usePageTitle';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridLayout } from '@/ui/lists/GridLayout';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

const TITLE = 'My Quests';

/** Reads the quests for the page. What is on it stays there when that fails. */
class QuestList {
  readonly errors = new ErrorController(() => this.load());
  readonly scrolling = new ScrollToTopController();

  readonly load = async (): Promise<void> => {
    const service = QuestService.instance;
    try {
      await service.fetchQuests();
    } catch (error) {
      this.errors.setUnlessLoaded(error, service.isLoaded.peek(), { alreadyReported: true });
    }
  };

  /** The daily quests have ended, and there are others. */
  readonly renewDaily = (): void => {
    QuestService.instance.isDailyBusy.set(true);
    this.scrolling.scrollToTopAndRefresh();
  };
}

/** The user's quests: offered, active and done. */
export function MyQuestsScreen() {
  usePageTitle(TITLE);
  const [list] = useState(() => new QuestList());
  useEffect(() => {
    if (QuestService.instance.isLoaded.peek()) list.scrolling.scrollToTopAndRefresh();
    else void list.load();
  }, [list]);
  return (
    <PageFrame
      title={
        <Tappable role="heading" pressColor="none" onPress={list.scrolling.scrollToTop}>
          <AppText variant="titleLarge" numberOfLines={1}>
            {TITLE}
          </AppText>
        </Tappable>
      }
    >
      <LoadStateBuilder
        asPage={false}
        controller={list.errors}
        builder={() => <Content list={list} />}
      />
    </PageFrame>
  );
}

function Content({ list }: { list: QuestList }) {
  const service = QuestService.instance;
  const isLoaded = useRefValue(service.isLoaded);
  const daily = useReactive(() => service.dailyQuests);
  const chunks = useReactive(() => groupQuests(service));
  return (
    <PagedScrollView controller={list.scrolling} isLoading={!isLoaded} onRefresh={list.load}>
      {daily.length + chunks.length === 0 ? (
        <EmptyState
          illustration={illustrations.noCommentsSmall}
          message="You have no quests. Check for more later!"
          scrollable={false}
        />
      ) : (
        <PaddedColumn style={styles.column}>
          {daily.length > 0 && <DailyQuests quests={daily} onRenew={list.renewDaily} />}
          {chunks.map((chunk) => (
            <Section key={chunk.type} {...chunk} />
          ))}
        </PaddedColumn>
      )}
    </PagedScrollView>
  );
}

const Section = ({ type, quests }: QuestChunk) => (
  <View style={styles.section}>
    <SectionHeader title={type} size={19} />
    {quests.map((quest) => (
      <QuestCard key={quest.peek().id} quest={quest} />
    ))}
  </View>
);

interface DailyQuestsProps {
  quests: Ref<QuestModel>[];
  onRenew: () => void;
}

function DailyQuests({ quests, onRenew }: DailyQuestsProps) {
  const isBusy = useRefValue(QuestService.instance.isDailyBusy);
  const isWide = useIsWideLayout();
  return (
    <View style={styles.section}>
      <SectionHeader
        title="Daily Quests"
        size={19}
        trailing={<DailyTimeLeft quests={quests} onRenew={onRenew} />}
      />
      <View aria-busy={isBusy} style={isBusy && styles.busy}>
        <GridLayout
          items={quests}
          keyOf={(quest) => quest.peek().id}
          columns={isWide ? 4 : Math.min(Math.max(quests.length, 2), 3)}
          columnSpacing={space.sm}
          rowSpacing={space.sm}
          renderItem={(quest) => <QuestCard quest={quest} isDailyTile />}
        />
      </View>
    </View>
  );
}

/** Until the first of them ends. */
function DailyTimeLeft({ quests, onRenew }: DailyQuestsProps) {
  const first = useReactive(() =>
    Math.min(...quests.map((quest) => quest.value.endsOn?.getTime() ?? Number.POSITIVE_INFINITY)),
  );
  if (!Number.isFinite(first)) return null;
  return (
    <QuestTimeLeftLabel
      endsOn={new Date(first)}
      tooltipTrigger="tap"
      endedBuilder={(look) => (
        <Tappable onPress={onRenew} hitSlop={space.md}>
          <AppText {...look} color="link">
            Refresh
          </AppText>
        </Tappable>
      )}
    />
  );
}

const styles = StyleSheet.create({
  column: { gap: space.xl },
  section: { gap: space.md },
  busy: { opacity: 0.4, pointerEvents: 'none' },
});
