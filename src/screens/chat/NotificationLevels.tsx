/*
 * Loads the notification level of a chat, shows it as a group of radio rows and saves another one
 * when tapped. `level` is null until the first load, which shows the spinner. Failed loads go to
 * the `ErrorController`, which takes the place of the rows, whereas a failed save only shows a
 * message and puts the former level back.
 */
import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';
import { ErrorController, showErrorGrowl } from '@/core/errors';
import {
  chatNotificationLevels,
  fetchNotificationLevel,
  saveNotificationLevel,
} from '@/services/chat/roomSettings';
import { ChoiceRow } from '@/ui/forms/inputs/ChoiceRow';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';

interface NotificationLevelsProps {
  roomId: number;
  isGroup: boolean;
}

/** When messages of one chat make themselves heard; saved with the tap. */
export function NotificationLevels({ roomId, isGroup }: NotificationLevelsProps) {
  const [level, setLevel] = useState<string | null>(null);
  const [isSaving, setSaving] = useState(false);
  // Its identity changes with `roomId` alone, so the effect below loads once per room and not with
  // each render.
  const load = useCallback(async () => setLevel(await fetchNotificationLevel(roomId)), [roomId]);
  const [errors] = useState(() => new ErrorController(() => void tryToLoad()));
  const tryToLoad = () => load().catch((error) => errors.setFromError(error));
  useEffect(() => void load().catch((error) => errors.setFromError(error)), [load, errors]);

  const choose = async (wanted: string) => {
    // Kept for the way back: the tapped row is marked at once, and a failed save has to return to
    // this one.
    const saved = level;
    setLevel(wanted);
    setSaving(true);
    try {
      // What the save answers has the last word, even where it differs from `wanted`.
      setLevel(await saveNotificationLevel(roomId, wanted));
    } catch (error) {
      setLevel(saved);
      showErrorGrowl(error);
    }
    // Reached after success and failure alike, since the catch doesn't rethrow. Until then the
    // rows are disabled, so two saves can't overlap.
    setSaving(false);
  };
  return (
    <LoadStateBuilder
      controller={errors}
      asPage={false}
      builder={() =>
        level === null ? (
          <View style={{ height: 120 }}>
            <LoadingView />
          </View>
        ) : (
          <View role="radiogroup" aria-label="Notifications">
            {chatNotificationLevels(isGroup).map(({ value, label }) => (
              <ChoiceRow
                key={value}
                role="radio"
                label={label}
                checked={value === level}
                disabled={isSaving}
                onPress={() => void choose(value)}
              />
            ))}
          </View>
        )
      }
    />
  );
}
