/*
 * Checks how the Discover list follows a realm being followed or left: the change shows at once,
 * is taken back when the site refuses it, and stays when the answer is lost but the site confirms
 * it afterwards. Answers are queued on a mocked transport in the order in which the requests use
 * them.
 */
import { registerService } from '@/core/services';
import { ModelService, Realm } from '@/models';
import { transport } from '@/platform/transport';
import { toggleRealmFollow } from '@/services/follows/follows';
import { CbarService } from '@/services/shell/CbarService';
import { ShellStore } from '@/services/shell/ShellStore';
import { DiscoverStore } from './DiscoverStore';

const send = jest.mocked(transport);
const answer = (payload: object) =>
  send.mockResolvedValueOnce({
    status: 200,
    headers: { 'content-type': ['application/json'] },
    text: JSON.stringify({ payload }),
  });

const realms = [1, 2, 3].map((id) => ({ id, path: `realm-${id}`, is_following: id === 2 }));

async function openDiscover() {
  registerService(new ModelService());
  registerService(new CbarService());
  const shell = new ShellStore();
  // Must be queued before the store is made, since its constructor starts loading.
  answer({ realms, creatorPosts: [] });
  const store = DiscoverStore.of(shell);
  // The flag is set by a successful load alone, so the queued answer has to be one that loads.
  while (!store.isLoaded.peek()) await Promise.resolve();
  return { shell, store, shown: () => store.realms.peek().map((realm) => realm.peek().id) };
}

// Also drops queued answers that a test left unused, which the next one would otherwise receive.
beforeEach(() => send.mockReset());

test.each([
  ['a new one comes first', 3, [3, 1, 2], [1, 2, 3]],
  ['one from elsewhere comes first', 9, [9, 1, 2, 3], [1, 2, 3]],
  ['one that is left goes', 2, [1, 3], [1, 2, 3]],
])('%s, and all stand as before when the site refuses it', async (_, id, after, before) => {
  const { shell, shown } = await openDiscover();
  const realm = Realm.register(realms[id - 1] ?? { id, path: 'elsewhere' });
  answer({ success: false });
  const refused = toggleRealmFollow(realm, 'realmHeader');
  // Looked at before the request is awaited. For realm 3 the store notes place 2 and moves it to
  // 0; the refusal then puts it back at 2. Realm 9 had no place, noted as -1, so it goes again.
  expect(shown()).toEqual(after);
  await expect(refused).rejects.toThrow();
  expect(shown()).toEqual(before);

  answer({ success: true });
  await toggleRealmFollow(realm, 'realmHeader');
  expect(shown()).toEqual(after);
  shell.dispose();
});

test.each([
  ['followed', 3, [3, 1, 2]],
  ['left', 2, [1, 3]],
])(
  'a realm that was %s after all stands so, although the answer got lost',
  async (_, id, after) => {
    const { shell, shown } = await openDiscover();
    const realm = Realm.register(realms[id - 1]);
    send.mockRejectedValueOnce(new Error('offline'));
    // Built before the toggle, so the negation gives the state that the user is about to ask for.
    answer({ realm: { ...realms[id - 1], is_following: !realm.peek().isFollowing } });
    await toggleRealmFollow(realm, 'realmHeader');
    expect(shown()).toEqual(after);
    shell.dispose();
  },
);
