import { FakeClock, FakeWire } from '../testing';
import { ClosedChannelPushError } from './errors';
import { PhoenixMessageCodec } from './message';
import { PhoenixPresence } from './presence';
import type { PushResponse } from './push';
import { PhoenixSocket, type PhoenixSocketSettings } from './socket';

let clock: FakeClock;
let wires: FakeWire[];

beforeEach(() => {
  clock = new FakeClock();
  wires = [];
});

const wire = () => wires.at(-1) as FakeWire;

function makeSocket(settings: Partial<PhoenixSocketSettings> = {}) {
  return new PhoenixSocket(
    'wss://grid.test/socket?region=eu&vsn=1',
    {
      timeout: 10_000,
      heartbeatInterval: 25_000,
      reconnectDelays: [60_000],
      params: { token: 'a&b' },
      ...settings,
    },
    {
      clock,
      random: () => 0.5,
      openTransport: (url, events) => {
        wires.push(new FakeWire(url, events));
        return wire();
      },
    },
  );
}

function openSocket(settings?: Partial<PhoenixSocketSettings>) {
  const socket = makeSocket(settings);
  socket.connect();
  wire().accept();
  return socket;
}

function joinedChannel(socket = openSocket()) {
  const channel = socket.addChannel('room:1');
  channel.join();
  wire().reply('phx_join');
  return channel;
}

const sentEvents = () => wire().sent.map(([, , , event]) => event);

describe('frames', () => {
  test.each([
    ['a payload that is not there', '[null,null,"phoenix","phx_reply",null]'],
    ['elements after the fifth', '[null,null,"phoenix","phx_reply",{},6]'],
  ])('%s changes nothing', (_, text) => {
    expect(PhoenixMessageCodec.decode(text)).toEqual({
      joinRef: null,
      ref: null,
      topic: 'phoenix',
      event: 'phx_reply',
      payload: {},
    });
  });

  test.each([
    'no JSON',
    '{}',
    '[null,null,"phoenix","phx_reply"]',
    '[null,3,"phoenix","phx_reply",{}]',
    '[null,null,"phoenix",null,{}]',
    '[null,null,"phoenix","phx_reply",[]]',
  ])('%s is lost, and what follows is read', (text) => {
    const channel = joinedChannel();
    const heard: string[] = [];
    channel.messages.subscribe(({ event }) => heard.push(event));
    wire().events.onFrame(text);
    wire().events.onFrame(new ArrayBuffer(1));
    wire().say(null, null, 'room:1', 'next', {});
    expect(heard).toEqual(['next']);
  });
});

test('a burst of messages is taken in by and by, in order, with time to draw in between', async () => {
  const channel = joinedChannel();
  await clock.advance(100);
  const start = clock.now();
  const heard: unknown[] = [];
  const frames = new Map<number, number>();
  channel.messages.subscribe(({ payload }) => {
    const frame = Math.floor((clock.now() - start) / 16);
    frames.set(frame, (frames.get(frame) ?? 0) + 1);
    heard.push(payload.i);
    clock.work(1);
  });
  for (let i = 0; i < 100; i++) wire().say(null, null, 'room:1', 'next', { i });
  await clock.advance(1000);
  expect(heard).toEqual([...Array(100).keys()]);
  expect(Math.max(...frames.values())).toBeLessThan(8);
});

test('the address carries the parameters over its own ones, and always the version', () => {
  openSocket();
  expect([...new URL(wire().url).searchParams]).toEqual([
    ['region', 'eu'],
    ['vsn', '2.0.0'],
    ['token', 'a&b'],
  ]);
});

describe('a heartbeat', () => {
  test.each([
    ['the opening', 0, 10_000],
    ['the first one', 0, 10_000],
    ['the second one', 1, 50_000],
    ['the fourth one', 3, 100_000],
  ])('%s without an answer ends the connection', async (what, answers, lostAt) => {
    const socket = makeSocket();
    const closed: unknown[] = [];
    socket.closed.subscribe((event) => closed.push(event));
    socket.connect();
    if (what !== 'the opening') wire().events.onOpen();
    for (let i = 0; i < answers; i++) {
      wire().reply('heartbeat');
      if (i < answers - 1) await clock.advance(25_000);
    }
    await clock.advance(lostAt - 1 - clock.now());
    expect(closed).toEqual([]);
    await clock.advance(1);
    const reason = what === 'the opening' ? 'connect timeout' : 'heartbeat timeout';
    expect(closed).toEqual([{ code: 1000, reason }]);
    expect(wire().closedWith).toEqual([1000, reason]);
  });
});

test('attempts to reconnect wait as told, and from the start again after a good connection', async () => {
  openSocket({ reconnectDelays: [1000, 5000] });
  const waits: number[] = [];
  for (const isGood of [false, false, true, false]) {
    wire().events.onEnd(1006);
    const before = clock.now();
    const { length } = wires;
    while (wires.length === length) await clock.advance(100);
    waits.push(clock.now() - before);
    if (isGood) wire().accept();
  }
  expect(waits).toEqual([1500, 5500, 5500, 1500]);
});

describe('a channel', () => {
  test('sends what was pushed before its join, in order, unless its time was up', async () => {
    const channel = openSocket().addChannel('room:1');
    expect(() => channel.push('early', {})).toThrow(ClosedChannelPushError);
    channel.join();
    const replies: (string | null)[] = [];
    channel.push('late', {}).onReply(({ status }) => replies.push(status));
    await clock.advance(9000);
    wire().reply('phx_join', 'error');
    channel.push('first', { a: 1 });
    channel.push('second', {});
    await clock.advance(1500);
    expect(replies).toEqual(['timeout']);
    expect(sentEvents()).toEqual(['heartbeat', 'phx_join', 'phx_join']);
    wire().reply('phx_join');
    const [, , join, first] = wire().sent;
    expect(sentEvents().slice(3)).toEqual(['first', 'second']);
    expect(first).toEqual([join?.[0], expect.any(String), 'room:1', 'first', { a: 1 }]);
  });

  test('tries a refused join again with growing pauses, and tells of each answer', async () => {
    const told: string[] = [];
    const tell = (what: string) => (reply: PushResponse) =>
      told.push(`${clock.now()} ${what} ${reply.status}`);
    openSocket()
      .addChannel('room:1')
      .join({ onJoined: tell('joined'), onJoinFailed: tell('failed') });
    for (const status of ['error', 'error', 'ok']) {
      wire().reply('phx_join', status);
      await clock.advance(4000);
    }
    wire().say(null, null, 'room:1', 'phx_error', {});
    await clock.advance(1500);
    wire().reply('phx_join');
    expect(told).toEqual([
      '0 failed error',
      '4000 failed error',
      '8000 joined ok',
      '13500 joined ok',
    ]);
    expect(wire().framesOf('phx_join')).toHaveLength(4);
  });

  test('takes back a join that nobody answered, and drops what still comes of it', async () => {
    const channel = openSocket().addChannel('room:1');
    channel.join();
    await clock.advance(10_000);
    expect(sentEvents().slice(1)).toEqual(['phx_join', 'phx_leave']);
    const staleRef = wire().framesOf('phx_join')[0]?.[0] ?? null;
    wire().reply('phx_join');
    wire().say(staleRef, staleRef, 'room:1', 'phx_close', {});
    await clock.advance(1500);
    wire().reply('phx_join');
    const heard: string[] = [];
    channel.messages.subscribe(({ event }) => heard.push(event));
    wire().say(staleRef, null, 'room:1', 'phx_error', {});
    wire().say(staleRef, null, 'room:1', 'message', {});
    expect([channel.state, heard]).toEqual(['joined', ['message']]);
  });

  test.each([
    ['joined', 'ok', ['phx_leave']],
    ['refused', 'error', []],
  ])('left during its join leaves once it is %s', async (_, status, sent) => {
    const channel = openSocket().addChannel('room:1');
    channel.join();
    const left = channel.leave();
    expect(sentEvents()).toEqual(['heartbeat', 'phx_join']);
    wire().reply('phx_join', status);
    expect(sentEvents().slice(2)).toEqual(sent);
    if (sent.length > 0) wire().reply('phx_leave');
    await left;
    expect(channel.state).toBe('closed');
    await clock.advance(60_000);
    expect(wire().framesOf('phx_join')).toHaveLength(1);
  });

  test('loses open replies with the connection, and joins the next one at once', async () => {
    const channel = joinedChannel();
    const replies: (string | null)[] = [];
    const lost = channel.push('lost', {}).onReply(({ status }) => replies.push(status));
    wire().events.onError(new Error('gone'));
    lost.onReply(({ status }) => replies.push(`late ${status}`));
    expect([replies, channel.state]).toEqual([['lost', 'late lost'], 'errored']);
    await clock.advance(60_500);
    channel.push('kept', {});
    wire().accept();
    wire().reply('phx_join');
    expect(sentEvents()).toEqual(['heartbeat', 'phx_join', 'kept']);
  });

  test('hears all that came in before the connection went, and that it went', async () => {
    const channel = joinedChannel();
    const heard: (string | null)[] = [];
    channel.messages.subscribe(({ event }) => {
      heard.push(event);
      clock.work(4);
    });
    channel.push('question', {}).onReply(({ status }) => heard.push(status));
    wire().say(null, null, 'room:1', 'first', {});
    wire().say(null, null, 'room:1', 'second', {});
    wire().reply('question');
    expect(heard).toEqual(['first']);
    wire().events.onEnd(1006);
    await clock.advance(60_500);
    wire().accept();
    wire().reply('phx_join');
    wire().say(null, null, 'room:1', 'phx_error', {});
    expect(heard).toEqual(['first', 'second', 'ok', 'phx_error', 'phx_error']);
  });

  test('makes room for a newer one of its topic, and ends with its socket', async () => {
    const socket = openSocket();
    const older = joinedChannel(socket);
    const newer = joinedChannel(socket);
    await older.whenClosed;
    socket.dispose();
    await newer.whenClosed;
    expect([clock.isIdle, wire().closedWith]).toEqual([true, [1000, undefined]]);
  });
});

describe('presence', () => {
  const metas = (...refs: string[]) => ({ metas: refs.map((phx_ref) => ({ phx_ref })) });
  const refs = (entry: { metas: readonly { phx_ref: string }[] } | null) =>
    entry?.metas.map(({ phx_ref }) => phx_ref).join('') ?? null;
  const ab = { '7': metas('a', 'b') };

  type Step = ['state' | 'diff', object] | 'rejoin';
  test.each<[string, Step[], unknown[]]>([
    [
      'holds back changes that come before their list',
      [
        ['diff', { joins: { '7': metas('b') } }],
        ['state', { '7': metas('a') }],
      ],
      [
        ['+', '7', null, 'a'],
        ['+', '7', 'a', 'ab'],
      ],
    ],
    [
      'follows each connection of a person',
      [
        ['state', ab],
        ['diff', { leaves: { '7': metas('a'), '8': metas('x') } }],
        ['diff', { leaves: { '7': metas('b') } }],
      ],
      [
        ['+', '7', null, 'ab'],
        ['-', '7', 'b', 'a'],
        ['-', '7', '', 'b'],
      ],
    ],
    [
      'does not count a connection twice',
      [
        ['state', ab],
        ['diff', { joins: { '7': metas('b', 'c') } }],
      ],
      [
        ['+', '7', null, 'ab'],
        ['+', '7', 'ab', 'abc'],
      ],
    ],
    [
      'compares the list of a new join with what it knew',
      [
        ['state', ab],
        'rejoin',
        ['diff', { joins: { '9': metas('z') } }],
        ['state', { '8': metas('x') }],
      ],
      [
        ['+', '7', null, 'ab'],
        ['+', '8', null, 'x'],
        ['-', '7', '', 'ab'],
        ['+', '9', null, 'z'],
      ],
    ],
    [
      'ignores a list that it can not read',
      [
        ['state', ab],
        ['state', { '7': { metas: [{ phx_ref: 1 }] } }],
        ['diff', { joins: 4 }],
      ],
      [['+', '7', null, 'ab']],
    ],
  ])('%s', async (_, steps, expected) => {
    const channel = joinedChannel();
    const presence = new PhoenixPresence(channel);
    const heard: unknown[] = [];
    presence.onJoin = (key, current, joined) => heard.push(['+', key, refs(current), refs(joined)]);
    presence.onLeave = (key, current, left) => heard.push(['-', key, refs(current), refs(left)]);
    for (const step of steps) {
      if (step === 'rejoin') {
        wire().say(null, null, 'room:1', 'phx_error', {});
        await clock.advance(1500);
        wire().reply('phx_join');
      } else wire().say(null, null, 'room:1', `presence_${step[0]}`, step[1]);
    }
    expect(heard).toEqual(expected);
  });
});
