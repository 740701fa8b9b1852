import { addMessage, chatContext, chatMessageJson } from '../../../demo-site/world/chat';
import { plainText, writeDocument } from '../../../demo-site/world/documents';
import {
  closeSheet,
  find,
  findText,
  goBack,
  hear,
  hold,
  isGone,
  isSaid,
  names,
  openPage,
  site,
  system,
  tap,
  type,
  until,
  write,
} from '../phone';

/** Somebody to whom the demo account has written before, as the list of chats names them. */
const friend = () => new RegExp(`@${roomWithFriend().user.username}(, unread)?$`);

function roomWithFriend() {
  const { chatRooms, users } = site.site.world;
  const room = [...chatRooms.values()].find(({ type, members }) => type === 'pm' && members.has(1));
  const [id = 0] = [...(room?.members ?? [])].filter((member) => member !== 1);
  const user = users.get(id);
  if (!room || !user) throw new Error('Nobody has written yet.');
  return { room, user };
}

function answerAsFriend(text: string): string {
  const { room, user } = roomWithFriend();
  const { world, events } = site.site;
  const document = writeDocument(chatContext, text, Date.now());
  const payload = chatMessageJson(world, addMessage(world, room, user.id, document, Date.now()));
  events.emit('message', { topic: `room:${room.id}`, event: 'message', payload });
  return user.display_name || user.username;
}

const article = (text: string) => new RegExp(`: ${text.replace('?', '[?]')}$`);

/** The site's copies of the messages that the demo account wrote in these words. */
const onSite = (text: string) =>
  [...site.site.world.chatRooms.values()]
    .flatMap(({ messages }) => messages)
    .filter(({ content }) => plainText(content) === text);

async function send(text: string) {
  const before = onSite(text).length;
  await write(text);
  await tap('Send message');
  await until(`"${text}" on the site`, () => onSite(text).length === before + 1);
  expect(names(article(text))).toHaveLength(before + 1);
}

export const paths = {
  async 'a member reads a group chat and looks who is in it'() {
    for (const room of site.site.world.chatRooms.values())
      if (room.title?.startsWith('Tiny Jam 27')) room.owner_id = 1;
    await tap(/^Friends/);
    await tap(/^Tiny Jam 27/);
    await findText('My cat has left the building.');
    await tap('Chat settings');
    await type('Group Name', 'Team Gander');
    await tap(/^View all members/);
    await findText('Group Members');
    // Nothing is lost yet.
    await goBack();
    await findText('Group Settings');
    await goBack();
    await tap('Yes');
    await findText('My cat has left the building.');
    await goBack();
    await tap(/^Home/);
  },

  async 'a member writes to a friend'() {
    await tap(/^Friends/);
    await tap(friend());
    await send('Is the pond open?');
    const name = answerAsFriend(':grin: Since today');
    await isSaid(`${name}: grin Since today`);
    await find(system === 'ios' ? 'grin Since today' : article('grin Since today'));
    await goBack();
    await tap(/^Home/);
  },

  async 'a member hears that a message was not sent, and sends it again'() {
    const text = `The pond closes in ${site.site.world.newId()} days`;
    const { members } = roomWithFriend().room;
    await tap(/^Friends/);
    await tap(friend());
    await write(text);
    members.delete(1);
    await tap('Send message');
    const problem = 'Failed to send, tap to retry';
    await hear(problem);
    members.add(1);
    // VoiceOver says the texts of a message one by one.
    await tap(article(system === 'ios' ? text : `${text}. ${problem}`));
    await until('the message on the site', () => onSite(text).length === 1);
    await goBack();
    await tap(/^Home/);
  },

  async 'a member begins a message, looks into another chat by its notification, and goes on'() {
    const text = 'Is the pond frozen?';
    const before = onSite(text).length;
    await tap(/^Friends/);
    await tap(friend());
    await write(text);
    const group = [...site.site.world.chatRooms.values()].find(({ title }) =>
      title?.startsWith('Tiny Jam 27'),
    );
    const notification = { type: 'chatPm', roomId: group?.id, roomType: 'closed_group' };
    await openPage(() => require('@/shell/push/openPush').openPush(notification, true));
    await findText('My cat has left the building.');
    await goBack();
    await tap(friend());
    await tap('Send message');
    await until('the message on the site', () => onSite(text).length === before + 1);
    await goBack();
    await tap(/^Home/);
  },

  async 'a member writes to a group, changes that, reacts and removes it'() {
    await tap(/^Friends/);
    await tap(/^Tiny Jam 27/);
    await send('Are the gulls redy?');
    await hold(article('Are the gulls redy?'));
    await tap('Edit Message');
    await write('Are the gulls ready?');
    await tap('Save message');
    await find('Send message');
    await find(article('Are the gulls ready?'));
    expect(names(article('Are the gulls redy?'))).toEqual([]);

    await hold(article('Are the gulls ready?'));
    await tap('Add reaction');
    await tap(/^:.+:$/);
    await until('the reaction', () => onSite('Are the gulls ready?')[0]?.reactions.size === 1);
    await hold(/^:.+: 1$/);
    // The sheet names the people who reacted, and has no menu of the message.
    await findText(/^:.+:$/);
    expect(names('Edit Message')).toEqual([]);
    await closeSheet();

    await hold(article('Are the gulls ready?'));
    await tap('Remove Message');
    await tap('Yes');
    await isGone(article('Are the gulls ready?'));
    expect(onSite('Are the gulls ready?')).toEqual([]);
    await goBack();
    await tap(/^Home/);
  },
};
