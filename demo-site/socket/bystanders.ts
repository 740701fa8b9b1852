/*
 * Runs a chain of timers for a room, in which a played member now and then writes a message or
 * reacts to a recent one. Each step plans the next one itself, and the chain ends once nobody is
 * present, the world has been replaced or no played member is left. The set of lively rooms keeps
 * a second chain from starting beside the first.
 */
import { changeReaction, messageTarget } from '../routes/reactions.ts';
import {
  addMessage,
  type ChatMessage,
  type ChatRoom,
  chatContext,
  isPlayed,
} from '../world/chat.ts';
import { chatter } from '../world/chatTexts.ts';
import { writeDocument } from '../world/documents.ts';
import { SECOND } from '../world/times.ts';
import type { Member } from './topic.ts';

/** Rooms in which somebody is about to do something. */
const lively = new WeakSet<ChatRoom>();

const pick = <T>(list: readonly T[]): T | undefined =>
  list[Math.floor(Math.random() * list.length)];

/** While somebody is there, an open group has its own people, who type, write and react. */
export function enliven(member: Member, room: ChatRoom, deliver: (message: ChatMessage) => void) {
  // Somebody who joins later starts nothing new, since presence is asked of the whole topic and
  // not of the first member alone.
  if (lively.has(room)) return;
  lively.add(room);
  const { site } = member;
  const { world } = site;
  const later = (seconds: number, act: () => void) => {
    const timer = setTimeout(() => {
      // A reset puts a new world in place, so a timer from the old one must not act on it.
      const isWatched = site.world === world && Object.keys(member.present()).length > 0;
      if (isWatched) act();
      else lively.delete(room);
    }, seconds * SECOND);
    // A waiting timer doesn't keep the process alive.
    timer.unref();
  };
  // Picked anew for each action, as members may have come or gone in between.
  const bystander = () => pick([...room.members].filter((id) => isPlayed(world, id)));

  const write = (userId: number) => {
    showTyping(member, room, userId, true);
    later(3, () => {
      showTyping(member, room, userId, false);
      const now = site.now();
      const content = writeDocument(chatContext, pick(chatter) ?? '', now);
      deliver(addMessage(world, room, userId, content, now));
      goOn();
    });
  };
  const react = (userId: number) => {
    const message = pick(room.messages.slice(-5));
    const emoji = pick([...world.emojis.values()].slice(0, 12));
    if (message && emoji) changeReaction(site, messageTarget(message), emoji, userId, true);
    goOn();
  };
  const goOn = () =>
    later(8 + Math.random() * 12, () => {
      const userId = bystander();
      if (userId === undefined) lively.delete(room);
      else if (Math.random() < 0.6) write(userId);
      else react(userId);
    });
  goOn();
}

function showTyping({ site }: Member, { id }: ChatRoom, userId: number, typing: boolean) {
  const username = site.world.users.get(userId)?.username ?? '';
  const entry = (isTyping: boolean) => ({
    [userId]: { metas: [{ phx_ref: `B${userId}-${isTyping}`, typing: isTyping, username }] },
  });
  // Stopping takes back the very entry that starting added: for user 7 both carry the ref
  // `B7-true`.
  const payload = typing ? { joins: entry(true), leaves: {} } : { joins: {}, leaves: entry(true) };
  site.events.emit('message', { topic: `room:${id}`, event: 'presence_diff', payload });
}
