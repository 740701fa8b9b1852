import { ScrollView, StyleSheet, View } from 'react-native';
import { FramedAvatar } from '@/content/user/FramedAvatar';
import { UserAvatar } from '@/content/user/UserAvatar';
import { getPayloadList } from '@/core/payload';
import { Ref } from '@/core/ref';
import { currentUserRef } from '@/models/currentUser';
import { UserAvatarFrame } from '@/models/userPossessions';
import { illustrations } from '@/ui/assets/illustrations';
import { shorthandTimeSince } from '@/ui/format/durations';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import type { FormField } from '@/ui/forms/FormField';
import { useForm } from '@/ui/forms/useForm';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { PageFrame } from '@/ui/layout/PageFrame';
import { GridLayout } from '@/ui/lists/GridLayout';
import { GlidingBox } from '@/ui/motion/GlidingBox';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { useLiveText } from '@/ui/time/liveTime';
import { Tappable } from '@/ui/touch/Tappable';
import { profileForm } from './profileForm';

const NO_FRAME = 0;

/** Which of their frames the signed-in user wears around their avatar. */
export function AvatarFrameScreen() {
  const { form, frames, worn } = useForm(makeFrameForm);
  const isSignedIn = useReactive(() => currentUserRef.value !== null);
  return (
    <PageFrame
      title="Choose an Avatar Frame"
      actions={<AppFormSubmitButton form={form} label="Save" />}
    >
      {isSignedIn ? (
        <AppFormScaffold form={form}>
          <Frames frames={frames} field={worn} />
        </AppFormScaffold>
      ) : (
        <EmptyState
          illustration={illustrations.error}
          message="You need to be logged in to access this."
        />
      )}
    </PageFrame>
  );
}

function makeFrameForm() {
  const frames = new Ref<readonly Ref<UserAvatarFrame>[]>([]);
  const form = profileForm({
    fill: (user, payload) => {
      frames.set(UserAvatarFrame.registerList(getPayloadList(payload.userAvatarFrames)).peek());
      worn.load(user.avatarFrame.peek()?.id ?? NO_FRAME);
    },
  });
  const worn = form.field<number>('avatar_frame', { initialValue: NO_FRAME, optional: true });
  return { form, frames, worn };
}

interface FramesProps {
  frames: Ref<readonly Ref<UserAvatarFrame>[]>;
  field: FormField<number>;
}

function Frames({ frames, field }: FramesProps) {
  const owned = useRefValue(frames);
  if (owned.length === 0) {
    return (
      <EmptyState
        illustration={illustrations.noCommentsSmall}
        message="You have no avatar frames available."
      />
    );
  }
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <View role="radiogroup" aria-label="Avatar frames">
        <GridLayout
          items={[null, ...owned]}
          keyOf={(frame) => frame?.peek().id ?? 'none'}
          renderItem={(frame) =>
            frame ? <FrameTile frame={frame} field={field} /> : <NoFrameTile field={field} />
          }
          maxItemWidth={120}
          rowSpacing={space.sm}
          columnSpacing={space.md}
        />
      </View>
      <BottomRoom />
    </ScrollView>
  );
}

function NoFrameTile({ field }: { field: FormField<number> }) {
  const isSelected = useRefValue(field.value) === NO_FRAME;
  return (
    <Tappable
      role="radio"
      aria-label="No frame"
      aria-checked={isSelected}
      onPress={() => field.edit(NO_FRAME)}
    >
      <Tile isSelected={isSelected}>
        <AppText size={13} weight={700} align="center" numberOfLines={2}>
          No frame
        </AppText>
      </Tile>
    </Tappable>
  );
}

interface FrameTileProps {
  frame: Ref<UserAvatarFrame>;
  field: FormField<number>;
}

function FrameTile({ frame, field }: FrameTileProps) {
  const user = useRefValue(currentUserRef);
  const { held, look, isSelected } = useReactive(() => {
    const held = frame.value;
    const look = held.avatarFrame.value;
    return { held, look, isSelected: field.value.value === look.id };
  });
  const wear = () => {
    if (!held.hasExpired) field.edit(look.id);
  };
  return (
    <Tappable
      role="radio"
      aria-label={look.name || 'Frame'}
      aria-checked={isSelected}
      onPress={wear}
    >
      <Tile isSelected={isSelected}>
        {isSelected && user ? (
          <UserAvatar
            user={user}
            size={FRAME}
            frame={look.toFrameData()}
            shrinkInsideFrame
            showMarks={false}
          />
        ) : (
          <FramedAvatar frame={look.toFrameData()} size={FRAME} shrinkInsideFrame>
            {() => null}
          </FramedAvatar>
        )}
        {!!look.name && (
          <AppText size={9} align="center" numberOfLines={1}>
            {look.name}
          </AppText>
        )}
        {held.expires && <TimeLeft frame={held} />}
      </Tile>
    </Tappable>
  );
}

function Tile({ isSelected, children }: { isSelected: boolean; children: React.ReactNode }) {
  const { accent, surface, surfaceAlt, faint } = usePalette();
  return (
    <GlidingBox
      backgroundColor={isSelected ? surfaceAlt : surface}
      borderColor={isSelected ? accent : faint}
      style={styles.tile}
    >
      {children}
    </GlidingBox>
  );
}

const OVER = 'Expired';

function TimeLeft({ frame }: { frame: UserAvatarFrame }) {
  const text = useLiveText(
    () =>
      frame.hasExpired || !frame.expiresOn
        ? OVER
        : shorthandTimeSince(frame.expiresOn, 'rough', { fallback: OVER }),
    1000,
  );
  return (
    <View style={styles.badge}>
      <AppText size={11} weight={700} color={text === OVER ? '#ff8fae' : '#ffffff'}>
        {text}
      </AppText>
    </View>
  );
}

const FRAME = 72;

const styles = StyleSheet.create({
  page: { padding: space.md },
  tile: {
    aspectRatio: 0.8,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    padding: space.xs,
    borderWidth: 1.5,
    borderRadius: radius.md,
  },
  badge: {
    position: 'absolute',
    top: space.xs,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 8,
    backgroundColor: '#000000bf',
  },
});
