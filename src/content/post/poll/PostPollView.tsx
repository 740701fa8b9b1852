import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { withAlpha } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { EmberlitPost, Poll, PollItem } from '@/models';
import { useRoute } from '@/routes/back';
import { closeRoute } from '@/routes/pushRoute';
import { formatCount } from '@/ui/format/counts';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { Tappable } from '@/ui/touch/Tappable';
import { PollVoting } from './PollVoting';

interface PostPollViewProps {
  post: Ref<EmberlitPost>;
  poll: Ref<Poll>;
}

/** The choices of a poll: to vote for while it runs, with their votes for whoever may see them. */
export function PostPollView({ post, poll }: PostPollViewProps) {
  const route = useRoute();
  const [voting] = useState(() => new PollVoting(post, poll, () => closeRoute(route)));
  useEffect(() => voting.start(), [voting]);
  const { items, total, isPrivate, showsResults } = useReactive(() => {
    const { items, voteCount, isPrivate } = poll.value;
    return {
      items: items.value,
      total: voteCount,
      isPrivate,
      showsResults: voting.showsResults,
    };
  });
  const isSending = useRefValue(voting.form.submitting);
  // The site counts nothing for those who aren't to know, and "0%" would be a lie.
  const isSecret = useReactive(
    () => isPrivate && total > 0 && items.every((item) => item.value.voteCount === 0),
  );
  return (
    <View style={styles.poll}>
      <View style={styles.options}>
        {items.map((item) => (
          <PollOption
            key={item.peek().id}
            item={item}
            total={total}
            showsShare={showsResults && !isSecret}
            onVote={showsResults ? undefined : () => voting.vote(item.peek().id)}
          />
        ))}
        {isPrivate && (
          <AppText color="fgMuted" style={styles.note}>
            The results of this poll are private.
          </AppText>
        )}
        {isSending && (
          <View style={styles.sending}>
            <CircleProgress color="accent" />
          </View>
        )}
      </View>
      <PollState voting={voting} poll={poll} />
    </View>
  );
}

interface PollOptionProps {
  item: Ref<PollItem>;
  total: number;
  showsShare: boolean;
  onVote?: () => void;
}

function PollOption({ item, total, showsShare, onVote }: PollOptionProps) {
  const { accent, muted } = usePalette();
  const { text, voteCount, isVoted } = useRefValue(item);
  const share = voteCount / Math.max(total, 1);
  const percent = `${Math.round(share * 100)}%`;
  const weight = isVoted ? 800 : 400;
  const name = [text, showsShare && percent, isVoted && 'your vote'].filter(Boolean).join(', ');
  return (
    <Tappable
      role={onVote ? 'button' : 'listitem'}
      aria-label={name}
      disabled={!onVote}
      onPress={onVote}
      style={[styles.option, { borderColor: isVoted ? accent : muted }]}
    >
      {showsShare && (
        <View
          style={[
            styles.share,
            { width: `${Math.max(share, 0.01) * 100}%`, backgroundColor: withAlpha(accent, 0.2) },
          ]}
        />
      )}
      <View style={styles.line}>
        <AppText size={15} weight={weight} numberOfLines={4} style={styles.text}>
          {text}
        </AppText>
        {showsShare && (
          <AppText weight={weight} align="right" style={styles.percent}>
            {percent}
          </AppText>
        )}
      </View>
    </Tappable>
  );
}

function PollState({ voting, poll }: { voting: PollVoting; poll: Ref<Poll> }) {
  const isRunning = useRefValue(voting.isRunning);
  const { voteCount, endTime } = useRefValue(poll);
  return (
    <View style={styles.state}>
      <AppText variant="bodySmall" color="fgMuted">{`${formatCount(voteCount)} votes`}</AppText>
      <AppText variant="bodySmall" color="fgMuted">
        •
      </AppText>
      {isRunning && endTime ? (
        <RelativeTimeText date={endTime} allowFuture variant="bodySmall" color="fgMuted" />
      ) : (
        <AppText variant="bodySmall" color="fgMuted">
          {endTime ? 'Voting finished' : 'Draft poll'}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  poll: { gap: space.sm },
  options: { gap: space.sm, paddingHorizontal: space.md },
  option: { borderRadius: radius.sm, borderWidth: 1.5, overflow: 'hidden' },
  share: { position: 'absolute', left: 0, top: 0, bottom: 0 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 44,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
  text: { flex: 1 },
  percent: { width: 40, opacity: 0.87 },
  note: { padding: space.md },
  sending: {
    ...StyleSheet.absoluteFill,
    marginHorizontal: space.md,
    borderRadius: radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
  },
  state: { flexDirection: 'row', gap: space.md, paddingHorizontal: space.md },
});
