import { defineHook } from '@/core/hook';
import type { PushMessage } from '@/platform/push';
import type { PushPayload } from './pushPayload';

/** A message came while the app is in front: shows it, unless the user looks at its subject. */
export const showPush = defineHook<(message: PushMessage) => Promise<void>>('showPush');

/** Goes where a tapped notification leads. */
export const openPush =
  defineHook<(payload: PushPayload, wasInFront: boolean) => Promise<void>>('openPush');
