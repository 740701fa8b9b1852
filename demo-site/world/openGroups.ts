/*
 * Opens two group rooms with the same members and fills them with messages that are dated back
 * from `now`. The first has a short, recent talk, the second 5000 messages in the order of their
 * times. The people have to be in the world already, because up to twelve members are drawn from
 * `world.users`. Unread marks are cleared at the very end, after all messages are in.
 */
import { addMessage, chatContext, openRoom } from './chat.ts';
import { chatter, frogFacts } from './chatTexts.ts';
import { Dice } from './dice.ts';
import { writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { MINUTE } from './times.ts';

/**
 * These follow the order of the cast, since `addPeople` numbers its users from 1.
 */
const [DEMO, STAFF, CREATOR] = [1, 2, 3];
/** Enough to scroll for a while. */
const MANY = 5000;

/** Rooms that anybody can come into: one where there is always somebody, and one with a long past. */
export function addOpenGroups(world: World, now: number) {
  const dice = new Dice('open groups');
  const others = dice.some(
    [...world.users.keys()].filter((id) => id > CREATOR),
    12,
  );
  // With fewer than two other users, the staff account stands in for the missing one.
  const [moderator = STAFF, regular = STAFF] = others;
  const people = [DEMO, STAFF, CREATOR, ...others];

  const lounge = openRoom(world, {
    type: 'open_group',
    owner_id: CREATOR,
    members: new Set(people),
  });
  lounge.title = 'The Lounge — everybody welcome';
  lounge.moderators.add(moderator);
  const talkers = [moderator, STAFF, CREATOR, regular];
  chatter.slice(0, 10).forEach((text, i) => {
    // Five minutes apart, oldest first: the first message is 60 minutes old and the tenth 15.
    const time = now - (60 - i * 5) * MINUTE;
    const content = writeDocument(chatContext, text, time);
    // The four talkers take turns, so the fifth message is the moderator's again.
    addMessage(world, lounge, talkers[i % talkers.length] ?? CREATOR, content, time);
  });

  const facts = openRoom(world, {
    type: 'open_group',
    owner_id: regular,
    members: new Set(people),
  });
  facts.title = 'Frog facts since 2019';
  // Each text is made into a document once and then used for many messages, rather than 5000 times
  // over.
  const texts = frogFacts.map((text) => writeDocument(chatContext, text, now));
  for (let i = 0; i < MANY; i++) {
    const content = texts[dice.between(0, texts.length - 1)] ?? texts[0];
    const speaker = others[dice.between(0, others.length - 1)] ?? regular;
    // Four minutes apart and rising: the first is 20,000 minutes old, almost 14 days, and the last
    // 4 minutes.
    if (content) addMessage(world, facts, speaker, content, now - (MANY - i) * 4 * MINUTE);
  }
  // Has to come after the messages, so that both rooms start without anything unread.
  for (const room of [lounge, facts]) room.unread.clear();
}
