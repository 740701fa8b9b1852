import { Ref } from '@/core/ref';

/** The room that the chat page shows, or null. Its messages raise no notification. */
export const openRoomId = new Ref<number | null>(null);
