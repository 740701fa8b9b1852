/** @jest-environment node */
import { type Channel, Presence, Socket } from 'phoenix';
import { WebSocket } from 'ws';
import { startSite } from '../testClient.ts';
import { openRoom } from '../world/chat.ts';

// The protocol's own client stands for every client that keeps to the protocol.
let site: Awaited<ReturnType<typeof startSite>>;
/**
 * Every socket opened by connect, so that afterEach can close those of a test that failed halfway.
 */
const sockets: Socket[] = [];

beforeAll(async () => {
  site = await startSite();
});

beforeEach(() => site.send('/demo/reset', {}));

afterEach(() => {
  // Splicing empties the list while handing out its sockets, so the next test starts with none.
  for (const socket of sockets.splice(0)) socket.disconnect();
});

afterAll(() => site.close());

async function connect(username: string): Promise<Socket> {
  // The test client has a single cookie, so each call changes who later HTTP requests speak for.
  // Sockets opened earlier keep the user of their own pass.
  await site.signIn(username);
  const host = await site.send('/grid/host');
  const { body } = await site.send('/grid/token', { auth_token: '' });
  const socket = new Socket(`${host.body}/grid/socket`, {
    params: { token: body.token },
    transport: WebSocket,
    // Short waits let the test with cut connections reconnect and rejoin within its time limit.
    reconnectAfterMs: () => 20,
    rejoinAfterMs: () => 20,
  });
  sockets.push(socket);
  socket.connect();
  return socket;
}

const join = (channel: Channel) => settle(channel.join());

/**
 * Turns the client's three possible outcomes into a promise; an error and a timeout both reject
 * with the response.
 */
const settle = (push: ReturnType<Channel['push']>) =>
  new Promise((resolve, reject) => {
    push.receive('ok', resolve).receive('error', reject).receive('timeout', reject);
  });

/**
 * Call it before the action that causes the event, since an event that has already passed is not
 * caught.
 */
const next = (channel: Channel, event: string) =>
  new Promise((resolve) => {
    channel.on(event, resolve);
  });

/** A conversation between the demo account and the staff's. */
function sharedRoom(): string {
  const members = new Set([1, 2]);
  return `room:${openRoom(site.site.world, { type: 'closed_group', owner_id: 1, members }).id}`;
}

/**
 * A person with two connections, one of them typing, would show as the id followed by one mark for
 * each, such as "1.!".
 */
const typingMark = ({ typing }: { typing: boolean }) => (typing ? '!' : '.');

test('a token is given only to who is signed in, and lets in only with it', async () => {
  await site.send('/site-api/web/dash/account/logout', {});
  expect((await site.send('/grid/token', {})).status).toBe(401);
  const stranger = new WebSocket(
    `${(await site.send('/grid/host')).body}/grid/socket/websocket?vsn=2.0.0&token=guess`,
  );
  // The upgrade handler declines the unknown token and the test server destroys the socket, which
  // the client reports as an error.
  await new Promise((resolve) => stranger.once('error', resolve));
});

test('pages of other sites are refused, also with a token', async () => {
  await site.signIn('demo');
  // The changed host header makes the pass belong to another origin than the address that the
  // socket really connects to.
  const { body } = await site.send('/grid/token', {}, { host: 'quorvel.test' });
  const address = `ws://127.0.0.1:${site.port}/grid/socket/websocket?vsn=2.0.0&token=${body.token}`;
  const openFrom = (origin: string) =>
    new Promise<string>((resolve) => {
      const socket = new WebSocket(address, { origin });
      socket.once('error', ({ message }) => resolve(message));
      socket.once('open', () => {
        socket.close();
        resolve('open');
      });
    });
  // The server's own address is refused here, because the origin is compared with the one in the
  // pass and not with the listening address.
  expect(await openFrom(`http://127.0.0.1:${site.port}`)).toContain('403');
  expect(await openFrom('http://quorvel.test')).toBe('open');
});

test('joins, pushes and events reach whom they concern', async () => {
  const socket = await connect('demo');
  const own = socket.channel('notifications:1');
  expect(await join(own)).toMatchObject({ coinBalance: 1250 });
  // The topic's id must equal the user's own id, here 1, so joining with 2 is refused.
  await expect(join(socket.channel('notifications:2'))).rejects.toEqual({ reason: 'unauthorized' });

  const cleared = next(own, 'clear-notifications');
  await settle(own.push('view-notifications', { clientId: 'a', type: 'notifications', data: {} }));
  expect(await cleared).toEqual({ clientId: 'a', type: 'notifications' });

  const heard = next(own, 'wallet-updated');
  const payload = { identifier: 'coins', available_balance: 7 };
  await site.send('/demo/events', { topic: 'notifications:1', event: 'wallet-updated', payload });
  expect(await heard).toEqual(payload);
});

test('presence in a room is told to all, connection by connection', async () => {
  const room = sharedRoom();
  const first = (await connect('demo')).channel(room);
  const seen: string[] = [];
  const presence = new Presence(first);
  presence.onSync(() => {
    const people = presence.list((id, { metas }) => id + metas.map(typingMark).join(''));
    seen.push(people.join(' '));
  });
  await join(first);
  const second = (await connect('staff')).channel(room);
  await join(second);
  await settle(second.push('start_typing', {}));
  await settle(second.leave());
  await settle(first.push('stop_typing', {}));
  // Syncs that change nothing are dropped by comparing neighbours. The staff's join adds "2.",
  // typing turns it into "2!", and leaving removes it; the last push by user 1 leaves "1." as it
  // was.
  expect(seen.filter((list, i) => list !== seen[i - 1])).toEqual(['1.', '1. 2.', '1. 2!', '1.']);
});

test('a message reaches the room, and marks it for those who are elsewhere', async () => {
  const room = sharedRoom();
  const writer = (await connect('demo')).channel(room);
  await join(writer);
  const socket = await connect('staff');
  const own = socket.channel('user:2');
  await join(own);
  // The staff has joined only their own topic so far, not the room, and therefore gets a
  // notification instead of just the message.
  const marked = next(own, 'notification');
  const words = [{ type: 'paragraph', content: [{ type: 'text', text: 'Anybody here?' }] }];
  const content = JSON.stringify({ version: '1.0.0', context: 'chat-message', content: words });
  const sent = await settle(writer.push('message', { content }));
  expect(await marked).toMatchObject({ id: (sent as { id: number }).id });

  const cleared = next(own, 'clear_notifications');
  const joined = await join(socket.channel(room));
  expect(joined).toMatchObject({ messages: [{ user_id: 1 }], room: { member_count: 2 } });
  // Cuts off the five characters of "room:", so "room:42" gives 42.
  expect(await cleared).toEqual({ room_id: Number(room.slice(5)) });
});

test('two people find each other among their friends, see who is here, and part', async () => {
  const known = site.site.world.findFriendship(1, 3);
  // Takes back the acceptance, so that the request can be accepted again below.
  if (known) known.accepted_on = null;
  const own = (await connect('demo')).channel('user:1');
  await join(own);
  const heard: unknown[] = [];
  own.on('friend_add', ({ id, room_id }) => {
    heard.push(id, room_id > 0);
  });
  own.on('presence_diff', ({ joins, leaves }) => {
    heard.push(`+${Object.keys(joins)} -${Object.keys(leaves)}`);
  });
  own.on('friend_remove', ({ user_id }) => {
    heard.push(`no ${user_id}`);
  });
  // This also signs the HTTP client in as the creator, in whose name the request is then accepted
  // and removed.
  const other = await connect('creator');
  await join(other.channel('user:3'));
  await site.api(`/web/dash/friends/requests/accept/${known?.id}`, {});
  await site.api(`/web/dash/friends/requests/remove/${known?.id}`, {});
  // Its reply comes over the same connection as the events, so waiting for it gives them time to
  // arrive before the check.
  await settle(own.push('group_add', { member_ids: [] }));
  // An empty list of keys prints as nothing, so "+3 -" means that user 3 came and nobody went.
  // Presence is expected before the friend event, both when they become friends and when they
  // part.
  expect(heard).toEqual(['+3 -', 3, true, '+ -3', 'no 3']);
});

test('connections can be cut, refused and silenced', async () => {
  const socket = await connect('demo');
  const channel = socket.channel('comment');
  await join(channel);
  const errored = new Promise((resolve) => {
    channel.onError(resolve);
  });
  // The first fault ends the open connection; the two with a status are there for the attempts to
  // reconnect.
  await site.send('/demo/faults', [
    { match: 'socket', socket: 'cut', times: 1 },
    { match: 'socket', status: 503, times: 2 },
  ]);
  await errored;
  // The client holds this push back until the channel has rejoined, so an answer proves that the
  // connection recovered.
  await settle(channel.push('follow_comment', {}));

  await site.send('/demo/faults', [{ match: 'socket', socket: 'silence' }]);
  // The last argument is the client's timeout in milliseconds, kept short because no answer is
  // expected.
  const unanswered = settle(channel.push('follow_comment', {}, 100));
  // A timeout rejects with an empty response, unlike a refusal, which would carry a reason.
  await expect(unanswered).rejects.toEqual({});
});
