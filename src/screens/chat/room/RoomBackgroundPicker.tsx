/*
 * Shows the user's own pictures in a strip and puts the chosen one behind the chat. A choice is
 * pushed over the room's channel, and afterwards the list and the room's background are read
 * again, whatever came of the push. The list is also remembered for the user, so the picker of the
 * next room can draw it before its own load is done. While a choice is being saved, the controls
 * are disabled.
 */
import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackgroundView } from '@/content/background/BackgroundView';
import { sleep } from '@/core/async';
import { Ref } from '@/core/ref';
import type { BackgroundModel, ChatRoomModel } from '@/models';
import { PhoenixException } from '@/realtime/phoenix/errors';
import { rememberForUser } from '@/services/account/rememberForUser';
import { fetchRoomBackgrounds } from '@/services/chat/roomSettings';
import { AppButton } from '@/ui/button/AppButton';
import { SelectableThumbnailStrip } from '@/ui/image/SelectableThumbnailStrip';
import { DisabledDim } from '@/ui/layout/DisabledDim';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { runOrTell } from '../runOrTell';
import { ChatRoomScope } from './ChatRoomScreenState';

/**
 * How long a push may take before it is treated as failed.
 */
const ANSWER_MS = 5000;

/** The same for all rooms; null before the site has told. */
const owned = rememberForUser(() => ({ backgrounds: null as Ref<BackgroundModel>[] | null }));

interface RoomBackgroundPickerProps {
  room: Ref<ChatRoomModel>;
  /** Follows the pictures, where there are any. */
  children?: ReactNode;
}

/** The pictures that the user owns, to put one behind the chat for everybody in it. */
export function RoomBackgroundPicker({ room, children }: RoomBackgroundPickerProps) {
  const { surface } = usePalette();
  const screen = useValueScope(ChatRoomScope);
  const { roomId } = screen;
  // Null if nothing is remembered yet. The section is then drawn without the strip until the load
  // ends.
  const [backgrounds, setBackgrounds] = useState(() => owned().backgrounds);
  const [isSaving, setSaving] = useState(false);
  // `current` is the ref that the large view draws, `chosen` only the id, for finding the place in
  // the strip.
  const current = useReactive(() => room.value.background);
  const chosen = useReactive(() => current.value?.id ?? null);

  /**
   * Reads the backgrounds, and the room's own: a change may have worked although its answer got
   * lost.
   */
  const load = useCallback(async () => {
    const { backgrounds, selectedId } = await fetchRoomBackgrounds(roomId);
    // Reached only after a successful fetch, so a failure leaves the remembered list as it was.
    owned().backgrounds = backgrounds;
    setBackgrounds(backgrounds);
    // Only null means that the room has none; a missing value says nothing.
    const selected =
      selectedId === null
        ? new Ref(null)
        : backgrounds.find((background) => background.peek().id === selectedId);
    // The models are compared, not their refs: "none" is a new ref on each load and would always
    // differ. With no background on either side, null equals null and the room is not updated. An
    // id that is not in the list gives undefined and changes nothing either.
    if (selected && selected.peek() !== room.peek().background.peek()) {
      room.update((held) => Object.assign(held, { background: selected }));
    }
  }, [roomId, room]);
  // If the first load fails, a remembered list stays. Without one the list becomes empty, which
  // hides the section; that is not remembered, so the next picker asks again.
  useEffect(() => void load().catch(() => setBackgrounds((held) => held ?? [])), [load]);

  const choose = async (backgroundId: number | null) => {
    setSaving(true);
    // Whichever settles first wins. After 5000 ms without an answer the rejection ends the wait,
    // but it does not call the push back, so the change may still happen.
    await runOrTell(screen.channel, (channel) =>
      Promise.race([
        channel.pushAndWait('update_background', { background_id: backgroundId }),
        sleep(ANSWER_MS).then(() => Promise.reject(new PhoenixException('no answer'))),
      ]),
    );
    // An error is swallowed here so that the next line is reached; otherwise the strip would stay
    // disabled.
    await load().catch(() => {});
    setSaving(false);
  };
  // Only an empty list hides the section and its children. Null means that the list is not known
  // yet.
  if (backgrounds?.length === 0) return null;
  // With pictures 5 and 12 and 12 chosen, index 1 is marked; with none chosen, it is -1. A
  // selected index without a picture sends null, just as "Remove" does.
  return (
    <>
      <View style={styles.section}>
        <SectionHeader
          title="Background"
          trailing={
            chosen !== null && (
              <AppButton
                label="Remove"
                disabled={isSaving}
                onPress={() => void choose(null)}
                style={styles.remove}
              />
            )
          }
        />
        <DisabledDim disabled={isSaving}>
          <View style={[styles.strip, { backgroundColor: surface }]}>
            <BackgroundView background={current} style={StyleSheet.absoluteFill} />
            {backgrounds && (
              <SelectableThumbnailStrip
                name="Background"
                items={backgrounds.map((background) => background.peek().mediaItem)}
                selected={backgrounds.findIndex((background) => background.peek().id === chosen)}
                onSelect={(index) => void choose(backgrounds[index]?.peek().id ?? null)}
              />
            )}
          </View>
        </DisabledDim>
      </View>
      {children}
    </>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.sm, paddingHorizontal: space.md },
  strip: { minHeight: 64, borderRadius: radius.md, overflow: 'hidden' },
  /** The line is no higher with it. */
  remove: { marginVertical: -space.sm },
});
