/*
 * Gathers the parts that move or react to a tap, grouped by use. MotionPage keeps the state that
 * the interactive samples need, such as the selected page and the chosen preset. Toasts take
 * another path: throwHeart adds to a stack at module level, and the ToastLayer around the like
 * button is given that same stack.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { NewPostButton } from '@/content/post/NewPostButton';
import { ChargedCountBadge } from '@/content/sticker/ChargedCountBadge';
import { ChargeOrb } from '@/content/sticker/ChargeOrb';
import { UserAvatar } from '@/content/user/UserAvatar';
import { AppButton } from '@/ui/button/AppButton';
import { CountIconButton } from '@/ui/button/CountIconButton';
import { IconLabelButton } from '@/ui/button/IconLabelButton';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { AppIcon } from '@/ui/icons/AppIcon';
import { DisabledDim } from '@/ui/layout/DisabledDim';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { NudgeFadeIn } from '@/ui/motion/NudgeFadeIn';
import { SelectionBorder } from '@/ui/motion/SelectionBorder';
import { OverlayEdge } from '@/ui/overlay/OverlayEdge';
import { Exclamation } from '@/ui/sprite/Exclamation';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { ContentSkeleton } from '@/ui/states/ContentSkeleton';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { ThemeSwatch } from '@/ui/theme/ThemeSwatch';
import { ToastLayer } from '@/ui/toast/ToastLayer';
import { ToastStack } from '@/ui/toast/ToastStack';
import { GuideRow, GuideSection } from './GuideSection';
import { framedUser } from './samples';

/**
 * Lives outside the component so that throwHeart and the ToastLayer share one stack, whatever is
 * rendered again. Two mounted copies of the page would share it too.
 */
const hearts = new ToastStack();
/**
 * Made once at load, so the avatar gets the same user on each render.
 */
const friend = framedUser('Ring Bearer', 320);
/**
 * The names are React keys and also the values kept in the preset state. The last entry has null
 * in place of a color, so ThemeSwatch is shown without one as well.
 */
const presets = { Default: '#ccff00', Sky: '#7fd4ff', '': null } as const;

/**
 * Called by the like, comment and options buttons alike. Only the like button is wrapped in the
 * layer for this stack, so a heart thrown by one of the others goes to that layer too.
 */
const throwHeart = () =>
  hearts.show(<AppIcon name="heart-filled" size={24} color="#f11a5c" />, { baseAngle: -22.5 });

/**
 * The state values are independent of each other: a press in one section leaves the samples of the
 * others as they are.
 */
export function MotionPage() {
  const { fgQuarter, accent, surface } = usePalette();
  // Runs from 0 to 4 and starts at the second page. Next takes the remainder by 5, so page 4 is
  // followed by 0; that 5 has to match the count given to SelectionBorder, or the selection would
  // skip pages or leave the range.
  const [page, setPage] = useState(1);
  // Counts the presses and serves as the key of NudgeFadeIn. A new key makes React unmount the old
  // element and mount a fresh one, so each press starts it anew; with a constant key the second
  // press would only render it again. At 0 nothing is mounted.
  const [nudges, setNudges] = useState(0);
  // Drives both the label of the button and the shown prop of NewPostButton. That button stays
  // mounted while hidden, which leaves it able to animate its own leaving.
  const [canPost, setCanPost] = useState(true);
  // Holds the name and not the color, because the swatches compare names. Two presets of the same
  // color would therefore still be told apart.
  const [preset, setPreset] = useState<string>('Sky');
  return (
    <>
      <GuideSection title="Waiting">
        <GuideRow>
          <LoadingMascot />
          <LoadingMascot animated={false} />
          <CircleProgress />
        </GuideRow>
        <ContentSkeleton />
      </GuideSection>
      <GuideSection title="Charge">
        <View style={styles.charge}>
          <ShockEffect kind="square" size={60}>
            <View style={[styles.sticker, { backgroundColor: surface }]} />
          </ShockEffect>
          <ShockEffect kind="adaptive">
            <View style={[styles.orbs, { backgroundColor: surface }]}>
              {[1, 2, 3].map((orb) => (
                <ChargeOrb key={orb} size={28} />
              ))}
            </View>
          </ShockEffect>
          <ChargedCountBadge count={12_345} color={accent} />
          <Exclamation />
        </View>
      </GuideSection>
      <GuideSection title="Counts and toasts">
        <GuideRow>
          <ToastLayer stack={hearts}>
            <CountIconButton name="Like" count={1500} highlighted onTap={throwHeart} />
          </ToastLayer>
          <CountIconButton name="Comment" icon="comment" count={0} onTap={throwHeart} />
          <MoreOptionsButton onPress={throwHeart} />
        </GuideRow>
      </GuideSection>
      <GuideSection title="Links of users">
        <IconLabelButton icon="world" label="Website" link="ada.example" />
        <IconLabelButton
          icon="world"
          label="No address"
          link="javascript:alert(1)"
          color="fgMuted"
        />
      </GuideSection>
      <GuideSection title="Pages">
        <SelectionBorder count={5} selected={page} color={fgQuarter} selectedColor={accent} />
        <GuideRow>
          <AppButton label="Next" variant="outline" onPress={() => setPage((page + 1) % 5)} />
          <AppButton label="Nudge" variant="outline" onPress={() => setNudges(nudges + 1)} />
          {nudges > 0 && (
            <NudgeFadeIn key={nudges}>
              <AppIcon name="arrow-right" size={24} color="accent" />
            </NudgeFadeIn>
          )}
        </GuideRow>
      </GuideSection>
      <GuideSection title="Floating">
        <View style={styles.corner}>
          <AppButton
            label={canPost ? 'Leave' : 'Come back'}
            variant="outline"
            onPress={() => setCanPost(!canPost)}
          />
          <NewPostButton shown={canPost} />
        </View>
      </GuideSection>
      <GuideSection title="Badges at the edge">
        <OverlayEdge
          size={72}
          minSize={16}
          badges={[
            {
              alignment: { x: 1, y: 1 },
              // The size comes from OverlayEdge, so the icon must use it and not one of its own.
              // This alignment and the next have opposite signs on both axes, which puts the two
              // badges at opposite corners of the avatar.
              draw: (size) => <AppIcon name="heart-filled" size={size} color="#f11a5c" />,
            },
            {
              alignment: { x: -1, y: -1 },
              // Takes its color by name, while the heart has a fixed hex value that is the same in
              // each theme.
              draw: (size) => <AppIcon name="star" size={size} color="accent" />,
            },
          ]}
        >
          <UserAvatar user={friend} size={72} showFrame={false} />
        </OverlayEdge>
      </GuideSection>
      <GuideSection title="Choices">
        <GuideRow>
          {Object.entries(presets).map(([name, color]) => (
            <ThemeSwatch
              key={name}
              size={40}
              color={color}
              name={name}
              selected={preset === name}
              onTap={() => setPreset(name)}
            />
          ))}
        </GuideRow>
        <DisabledDim disabled>
          <AppText>Not at the moment</AppText>
        </DisabledDim>
      </GuideSection>
    </>
  );
}

/**
 * The corner keeps a height of at least 88 whether or not NewPostButton takes up room. The sticker
 * is 60 by 60 to match the size given to the ShockEffect around it; change both together.
 */
const styles = StyleSheet.create({
  corner: { minHeight: 88, alignItems: 'flex-start' },
  charge: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.xl },
  sticker: { width: 60, height: 60, borderRadius: radius.md },
  orbs: { flexDirection: 'row', gap: space.xs, padding: space.sm, borderRadius: radius.md },
});
