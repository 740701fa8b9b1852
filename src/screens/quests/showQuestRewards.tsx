/*
 * Plays the ceremony for a quest that was taken on or whose rewards were collected, in an overlay
 * above the current page. showQuestRewards pushes the route and waits for it, while the overlay
 * makes one RewardsShow, starts it after mount and draws the titles with either the backpack or
 * the quest's emblem. The show works as the clock: its stages set refs such as isHere, isLeaving
 * and isOpen, and the components turn these into styles that Reanimated moves between. The route
 * closes at the end of the sequence or at a tap, and unmounting ends whatever is left of the show.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { cubicBezier } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { QuestPicture } from '@/content/quest/QuestPicture';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { QuestRewardType } from '@/models/quest';
import { vibrate } from '@/platform/haptics';
import { ModalRoute } from '@/routes/AppRoute';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';
import type { QuestAction } from '@/services/quests/actOnQuest';
import type { QuestRewardEntry } from '@/services/quests/questRewards';
import { illustrations } from '@/ui/assets/illustrations';
import { Barrier } from '@/ui/dialogs/ModalSurroundings';
import { formatCount } from '@/ui/format/counts';
import { BundledImage } from '@/ui/image/BundledImage';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useReducedMotion } from '@/ui/motion/motion';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { TightTexts } from '@/ui/text/textGrowth';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { ToastLayer } from '@/ui/toast/ToastLayer';
import { RewardPicture } from './RewardPicture';
import { BUMP_MS, CURTAIN_MS, RewardsShow, spreadFor } from './RewardsShow';

/**
 * Coming in starts fast and settles slowly; going out starts slowly and speeds up.
 */
const comeIn = cubicBezier(0.19, 1, 0.22, 1);
const goOut = cubicBezier(0.78, 0, 0.81, 0);

/**
 * An empty list of rewards is a valid celebration and brings the emblem instead of the backpack.
 * Of the action it matters here just whether it is 'accept', which adds the title of the quest.
 */
interface Celebration {
  quest: Ref<QuestModel>;
  rewards: readonly QuestRewardEntry[];
  action: QuestAction;
}

/** Celebrates what a quest brought; a tap ends it. Resolves when it is over. */
export async function showQuestRewards(celebration: Celebration): Promise<void> {
  // The close callback names the route that is still being made here, which works because it is
  // read when the callback runs, after the assignment. The theme is dark whatever the app uses,
  // since the page paints its own nearly black ground.
  const route = new ModalRoute({ kind: 'overlay', duration: 250 }, () => (
    <AppThemeBuilder brightness="dark">
      <QuestRewardsOverlay {...celebration} onClose={() => closeRoute(route)} />
    </AppThemeBuilder>
  ));
  await pushBuiltRoute(route);
}

function QuestRewardsOverlay({
  quest,
  rewards,
  action,
  onClose,
}: Celebration & { onClose: () => void }) {
  const screen = useScreenSize();
  // Made once, so that redraws don't restart the ceremony. The spread is therefore taken from the
  // screen size at the first render and stays the same if the screen turns.
  const [show] = useState(
    () =>
      new RewardsShow(rewards, {
        // This 64 is also the boxSize RewardsShow gives its stack and the side of the opening
        // style, so the three should change together.
        draw: (reward) => <RewardPicture reward={reward} size={64} />,
        spread: spreadFor(screen),
        onTick: vibrate,
        onClose,
      }),
  );
  // The cleanup stops the sequence and clears the flights, so no stage goes on after a tap has
  // closed the route. end is an arrow property of the show and can be handed over without its
  // object.
  useEffect(() => {
    show.start();
    return show.end;
  }, [show]);
  // The Barrier comes last and so lies above the titles and pictures. A tap on it closes the route
  // at once, without going through the show's leaving stage.
  return (
    <View style={styles.page}>
      <Titles show={show} rewards={rewards} quest={action === 'accept' ? quest : null} />
      {rewards.length > 0 ? <Backpack show={show} /> : <Emblem show={show} quest={quest} />}
      <Barrier onTap={onClose} />
    </View>
  );
}

interface TitlesProps {
  show: RewardsShow;
  rewards: readonly QuestRewardEntry[];
  /** The one that has just begun. */
  quest: Ref<QuestModel> | null;
}

function Titles({ show, rewards, quest }: TitlesProps) {
  const { top } = useSafeAreaInsets();
  // Undefined means that no quest was handed over, which is the case whenever the action is not
  // 'accept'. An empty title would still count as a quest.
  const title = useReactive(() => quest?.value.title);
  // What is drawn in pieces is joined into one sentence for speech, and filter drops the parts
  // that don't apply. Taking on a quest without rewards gives "Quest Started" and its title;
  // collecting begins at "Your Rewards".
  useSpokenText(
    [
      title !== undefined && `Quest Started ${title}`,
      rewards.length > 0 && 'Your Rewards',
      ...rewards.map((reward) => `${formatCount(reward.amount)}x ${nameOf(reward)}`),
    ]
      .filter(Boolean)
      .join(' '),
  );
  return (
    <Curtain show={show} style={[styles.titles, { top: top + space.xl }]}>
      {title !== undefined && (
        <>
          <Caption text="Quest Started" />
          <Line text={title} />
        </>
      )}
      {rewards.length > 0 && (
        <>
          <Caption text="Your Rewards" />
          {rewards.map((reward) => (
            <View key={reward.key} style={styles.reward}>
              <View>
                <Line text={`${formatCount(reward.amount)}x`} />
              </View>
              <RewardPicture reward={reward} size={38} />
              <Line text={nameOf(reward)} />
            </View>
          ))}
        </>
      )}
    </Curtain>
  );
}

const kindLabels: Partial<Record<QuestRewardType, string>> = {
  [QuestRewardType.sticker]: 'Sticker',
  [QuestRewardType.randomSticker]: 'Sticker',
  [QuestRewardType.siteTrophy]: 'Trophy',
  [QuestRewardType.background]: 'Background',
  [QuestRewardType.userCharge]: 'Charge',
  [QuestRewardType.coin]: 'Coin',
  [QuestRewardType.stickerPack]: 'Sticker Pack',
  [QuestRewardType.avatarFrame]: 'Avatar Frame',
};

/**
 * The label of the kind wins over the reward's own name, so a sticker with a name still reads
 * "Sticker". Kinds without a label, such as custom, show their name.
 */
const nameOf = ({ type, name }: QuestRewardEntry) => kindLabels[type] ?? name;

const Caption = ({ text }: { text: string }) => (
  <AppText size={13} align="center" style={onPicture.shadow}>
    {text}
  </AppText>
);

/** As large as there is room for, whatever size people chose for their letters. */
const Line = ({ text }: { text: string }) => (
  <TightTexts>
    <AppText
      variant="titleSmall"
      size={text.length > 24 ? 26 : 38}
      align="center"
      numberOfLines={2}
      style={[onPicture.shadow, styles.line]}
    >
      {text}
    </AppText>
  </TightTexts>
);

/** Drops in, and leaves the way it came. */
function Curtain({
  show,
  style,
  children,
}: {
  show: RewardsShow;
  style: object;
  children: ReactNode;
}) {
  // With reduced motion the scale stays at 1, while the slide of 40 and the fade remain.
  const isStill = useReducedMotion();
  // isShown is false both before the arrival and during the departure, so isLeaving is read by
  // itself to choose the curve.
  const isLeaving = useRefValue(show.isLeaving);
  // The show never sets isHere back to false; the departure comes from isLeaving alone.
  const isShown = useReactive(() => show.isHere.value && !show.isLeaving.value);
  return (
    <Animated.View
      style={[
        style,
        {
          opacity: isShown ? 1 : 0,
          transform: [{ translateY: isShown ? 40 : 0 }, { scale: isShown || isStill ? 1 : 0.2 }],
          transitionProperty: ['opacity', 'transform'],
          transitionDuration: CURTAIN_MS,
          transitionTimingFunction: isLeaving ? goOut : comeIn,
        },
      ]}
    >
      {children}
    </Animated.View>
  );
}

function Backpack({ show }: { show: RewardsShow }) {
  const { width } = useScreenSize();
  const size = Math.min(width, 400);
  const isLeaving = useRefValue(show.isLeaving);
  const isShown = useReactive(() => show.isHere.value && !show.isLeaving.value);
  // Its bottom lies 102 below the page's edge, where the page cuts it off. At a size of 360, 258
  // remain in sight; moved down by its full size, its top is 102 below the edge and nothing shows.
  // The flights are drawn after the picture, so they pass in front of it, and outside Bumped, so
  // its dips don't shift them.
  return (
    <Animated.View
      style={[
        styles.backpack,
        {
          width: size,
          height: size,
          transform: [{ translateY: isShown ? 0 : size }],
          transitionProperty: 'transform',
          transitionDuration: CURTAIN_MS,
          transitionTimingFunction: isLeaving ? goOut : comeIn,
        },
      ]}
    >
      <Bumped show={show}>
        <BackpackPicture show={show} size={size} />
      </Bumped>
      <View style={styles.flights}>
        <ToastLayer stack={show.stack}>
          <View style={styles.opening} />
        </ToastLayer>
      </View>
    </Animated.View>
  );
}

/** Moves down a little for each reward that flies out, without drawing anything else again. */
function Bumped({ show, children }: { show: RewardsShow; children: ReactNode }) {
  // This is the one component that reads isBumped. Its children were made by Backpack and stay the
  // same elements, so React has no need to render them again. The show takes the bump back after
  // BUMP_MS, just as long as the way down takes, so the dip is complete before it rises.
  const isBumped = useRefValue(show.isBumped);
  return (
    <Animated.View
      style={{
        transform: [{ translateY: isBumped ? 20 : 0 }],
        transitionProperty: 'transform',
        transitionDuration: BUMP_MS,
      }}
    >
      {children}
    </Animated.View>
  );
}

/**
 * Both pictures are mounted from the start, and opening merely fades the second in above the
 * first, which stays visible beneath it during the 100 milliseconds.
 */
function BackpackPicture({ show, size }: { show: RewardsShow; size: number }) {
  const isOpen = useRefValue(show.isOpen);
  const picture = { width: size, height: size };
  return (
    <>
      <BundledImage source={illustrations.backpackClosed.source} style={picture} />
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          { opacity: isOpen ? 1 : 0, transitionProperty: 'opacity', transitionDuration: 100 },
        ]}
      >
        <BundledImage source={illustrations.backpackOpen.source} style={picture} />
      </Animated.View>
    </>
  );
}

/** Stands in for the rewards of a quest that has only begun. */
function Emblem({ show, quest }: { show: RewardsShow; quest: Ref<QuestModel> }) {
  const { width } = useScreenSize();
  const isStill = useReducedMotion();
  // Gives a back-and-forth animation without end, or null with reduced motion, which leaves the
  // picture at rest.
  const wobble = (from: object, to: object, duration: number) =>
    isStill
      ? null
      : {
          animationName: { from: { transform: [from] }, to: { transform: [to] } },
          animationDuration: duration,
          animationIterationCount: 'infinite' as const,
          animationDirection: 'alternate' as const,
          animationTimingFunction: 'ease-in-out' as const,
        };
  // Turning and pulsing sit on two nested views, because each animates transform and on a single
  // view one would replace the other. Their full swings of 2000 and 1380 milliseconds coincide
  // just every 138 seconds, so the movement hardly seems to repeat. The picture takes 0.6 of the
  // width up to 300: a width of 360 gives 216.
  return (
    <Curtain show={show} style={styles.emblem}>
      <Animated.View style={wobble({ rotate: '-10deg' }, { rotate: '10deg' }, 1000)}>
        <Animated.View style={wobble({ scale: 1.1 }, { scale: 0.9 }, 690)}>
          <QuestPicture quest={quest} size={Math.min(300, width * 0.6)} isBadged={false} />
        </Animated.View>
      </Animated.View>
    </Curtain>
  );
}

/**
 * The transformOrigin of the titles makes them grow downwards from their top edge instead of from
 * their middle.
 */
const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: 'rgba(0, 0, 0, 0.867)',
  },
  titles: {
    position: 'absolute',
    left: space.lg,
    right: space.lg,
    alignItems: 'center',
    gap: space.sm,
    transformOrigin: 'top',
  },
  reward: { flexDirection: 'row', alignItems: 'center', gap: space.sm, maxWidth: '100%' },
  line: { flexShrink: 1, lineHeight: 42 },
  backpack: { position: 'absolute', bottom: -102 },
  flights: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  opening: { width: 64, height: 64, marginBottom: 64 },
  emblem: { alignItems: 'center' },
});
