/*
 * Opens a sheet with a row of emoji on top and, below it, the people who reacted with the chosen
 * one. Pressing a chip changes `chosen`, which selects the list to show; pressing the chosen chip
 * again scrolls that list to the top instead. Lists are kept by reaction id for as long as the
 * sheet is mounted, so going back to an emoji reuses its list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { ReactionCount, User } from '@/models';
import { reactedUsers } from '@/services/reactions/reactedUsers';
import type { ReactionTarget } from '@/services/reactions/toggleReaction';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { useScreenSize } from '@/ui/layout/screenSize';
import { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { PagedUserList } from '../user/PagedUserList';
import { ReactionChipsRow } from './ReactionChipsRow';

/**
 * Screens wider than this ask `reactedUsers` for 30, others for 20; a width of exactly 550 still
 * gets 20.
 */
const WIDE_PX = 550;

/** Shows who reacted with each emoji, beginning with the given one. */
export const openReactionDetails = (
  target: ReactionTarget,
  first?: ReactionCount,
): Promise<unknown> =>
  showAppSheet('reaction-details', () => <ReactionDetails target={target} first={first} />);

function ReactionDetails({ target, first }: { target: ReactionTarget; first?: ReactionCount }) {
  const { width } = useScreenSize();
  // Created once through the state initializer. A new map on each render would throw away the
  // lists already made.
  const [lists] = useState(() => new Map<number, PagedList<Ref<User>>>());
  const [scroll] = useState(() => new ScrollToTopController());
  // Falls back from the given reaction to the target's first one, then to null, which shows the
  // request to select one. It is a plain value taken at that moment, not a ref.
  const [chosen, choose] = useState(
    () => first ?? target.peek().reactionCounts.peek()[0]?.peek() ?? null,
  );
  // The width matters only when a list is first made; resizing later leaves existing lists as they
  // are.
  const listOf = ({ id }: ReactionCount) => {
    const list = lists.get(id) ?? reactedUsers(target, id, width > WIDE_PX ? 30 : 20);
    lists.set(id, list);
    return list;
  };
  return (
    <>
      <View style={styles.bar}>
        <ReactionChipsRow
          target={target}
          singleLine
          chosenId={chosen?.id ?? 0}
          emojiSize={24}
          textSize={16}
          onPress={(reaction) =>
            reaction.id === chosen?.id ? scroll.scrollToTop() : choose(reaction)
          }
        />
      </View>
      {chosen ? (
        <PagedUserList
          key={chosen.id}
          list={listOf(chosen)}
          controller={scroll}
          empty={<NoCommentsEmptyState message="We couldn't find anyone that reacted with this." />}
        >
          <AppText size={13} weight={700} color="fgMuted" style={styles.name}>
            {`:${chosen.prefix}${chosen.shortName}:`}
          </AppText>
        </PagedUserList>
      ) : (
        <NoCommentsEmptyState message="Please select a reaction to view." />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  bar: { paddingVertical: space.md, minHeight: 56 },
  name: { paddingHorizontal: space.md, paddingBottom: space.sm },
});
