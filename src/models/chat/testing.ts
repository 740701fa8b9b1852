/*
 * Builds payload maps with defaults, registers models from them and sets up a chat host to use
 * them in. `openChat` registers a new model service before it registers Ada, then makes its host
 * the current one.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { ChatMessageModel, ChatRoomModel, ChatUserModel, ModelService } from '@/models';
import { type ChatHost, currentChatHost } from './chatHost';
import { ChatUserCollection, ChatUserCollectionType } from './chatUserCollection';

/**
 * Months count from zero, so 5 is June. The time is local, as are the days that `toDateString`
 * compares.
 */
export const noon = new Date(2026, 5, 1, 12).getTime();

export const users = { ada: 1, bob: 2, cleo: 3, dan: 4 } as const;
export type Name = keyof typeof users;

/**
 * `more` comes last and wins over the defaults. Room 9 is also the default of `room`, so Ada's
 * model id is "1/9" in both.
 */
export const userMap = (name: Name, more: JsonMap = {}) => ({
  id: users[name],
  username: name,
  display_name: name.toUpperCase(),
  room_id: 9,
  ...more,
});

/**
 * Messages share one moment by default, so their ids decide the order.
 */
export const messageMap = (id: number, by: Name = 'ada', logged_on = noon) => ({
  id,
  user_id: users[by],
  user: userMap(by),
  content: `{"id":${id}}`,
  logged_on,
});

export const message = (...args: Parameters<typeof messageMap>) =>
  ChatMessageModel.register(messageMap(...args));

export const room = (more: JsonMap = {}) =>
  ChatRoomModel.register({ id: 9, type: 'open_group', ...more });

export const idsOf = (list: readonly Ref<{ id: number }>[]) => list.map(({ value }) => value.id);

/** A chat without rooms or friends, which Ada has opened. */
export function openChat(more: Partial<ChatHost> = {}): ChatHost {
  registerService(new ModelService());
  const host: ChatHost = {
    currentUser: new Ref<Ref<ChatUserModel> | null>(ChatUserModel.register(userMap('ada'))),
    friends: new ChatUserCollection(ChatUserCollectionType.friend),
    groups: new Ref([]),
    userChannel: null,
    updateLastMessageOn: () => {},
    ...more,
  };
  currentChatHost.set(host);
  return host;
}
