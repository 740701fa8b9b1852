import { attachLogPrinter, type LogRecord } from '@/core/logger';
import { registerService } from '@/core/services';
import {
  Community,
  findRef,
  Game,
  MediaItem,
  ModelService,
  StickerCountModel,
  ThemePreset,
  User,
} from '@/models';

const developer = { id: 1, display_name: 'Ada' };
let store: ModelService;
let log: LogRecord[];

beforeEach(() => {
  store = registerService(new ModelService());
  log = [];
  attachLogPrinter((record) => log.push(record));
});

afterEach(() => attachLogPrinter(null));

test('the same thing is one `Ref`, updated in place', () => {
  const first = Game.register({ id: 5, title: 'Owl', follower_count: 3, developer });
  const heard = jest.fn();
  first.addListener(heard);

  const again = Game.register({ id: 5, follower_count: null });

  expect(again).toBe(first);
  expect(first.value).toMatchObject({ title: 'Owl', followerCount: 0 });
  expect(heard).toHaveBeenCalledTimes(1);
  expect(findRef(Game, '5')).toBe(first);
  expect(findRef(User, 1)).toBe(first.value.developer);
});

test('an update with one wrong value changes nothing, also not in what it holds', () => {
  const game = Game.register({ id: 5, title: 'Owl', developer });
  const heard = jest.fn();
  game.addListener(heard);

  Game.register({ id: 5, title: 'Fox', developer: { id: 1, display_name: 'Bob' }, perms: 'all' });

  expect(game.value.title).toBe('Owl');
  expect(game.value.developer.value.displayName).toBe('Ada');
  expect(heard).not.toHaveBeenCalled();
  expect(log.map((record) => record.logger)).toEqual(['ModelService']);
});

test('a field is read by each of its names, and its own one counts', () => {
  const game = Game.register({ id: 5, developer, dadir_age: 3 }).value;
  expect(game.velnaAge).toBe(3);
  Game.register({ id: 5, title: 'Owl' });
  expect(game.velnaAge).toBe(3);
  Game.register({ id: 5, dadir_age: 2, velna_age: 1 });
  expect(game.velnaAge).toBe(1);
  Game.register({ id: 5, title: 'Fox', dadir_age: 'old' });
  expect(game).toMatchObject({ title: 'Owl', velnaAge: 1 });

  const idOf = (map: object) => StickerCountModel.fromJson({ ...map, num: 2 }).stickerId;
  expect([{ id: 4 }, { id: 4, stickerId: 5 }, { stickerId: 5, sticker_id: 6 }].map(idOf)).toEqual([
    4, 5, 6,
  ]);
  const preset = ThemePreset.fromJson({ id: 1, notice: 'ff0000', theme: { tint: '00ff00' } });
  expect(preset).toMatchObject({ notice: 'ff0000', tint: '00ff00', highlight: '' });
});

test('a new record that does not parse leaves no trace', () => {
  expect(() => Game.register({ id: 5, developer, title: 7 })).toThrow('Game.title');
  expect(() => Game.register({ id: 5 })).toThrow('Game.developer');
  expect([findRef(Game, 5), findRef(User, 1)]).toEqual([null, null]);
});

test('a list keeps what parses, in order, and shares what occurs twice', () => {
  const users = User.registerList([developer, {}, 'text', { id: 2, display_name: 4 }, developer]);

  expect(users.value).toEqual([findRef(User, 1), findRef(User, 1)]);
  expect(findRef(User, 2)).toBeNull();
  expect(log).toHaveLength(1);
});

test('null and an empty map are no record', () => {
  expect([User.registerNullable(null), User.registerNullable({})]).toEqual([null, null]);
  expect(store.models.size).toBe(0);
});

test('the changes of one payload are announced once, when all of it is in', () => {
  const user = User.register(developer);
  const seen: number[] = [];
  user.addListener(() => seen.push([3, 4, 5].filter((id) => findRef(Game, id)).length));

  const renamed = { ...developer, display_name: 'Somebody else' };
  Game.registerList([3, 4, 5].map((id) => ({ id, developer: renamed })));
  Game.registerList([6, 7].map((id) => ({ id, developer: renamed })));

  // The second payload tells nothing new of them.
  expect(seen).toEqual([3]);
});

test('so is what a record works out of it', () => {
  const frogs = Community.register({ id: 1 });
  const heard: unknown[] = [];
  frogs.value.allPresetChannel.addListener(() => heard.push(findRef(Community, 2)?.value.name));

  Community.registerList([{ id: 1 }, { id: 2, name: 'Cats' }]);

  expect(heard).toEqual(['Cats']);
});

test('a payload that changes nothing is announced to nobody', () => {
  const payload = () => ({
    ...developer,
    img_avatar: '/media/ada.png',
    dogtags: [{ text: 'she/her', ids: [3] }],
  });
  const game = () => ({ id: 5, developer: payload(), perms: ['edit'], trophies: [] });
  const ref = Game.register(game());
  const user = ref.value.developer;
  const heard = jest.fn();
  for (const record of [ref, user]) record.addListener(heard);

  Game.register(game());
  expect(user.value.dogtags).toEqual([{ text: 'she/her', ids: [3] }]);
  Game.register(game());
  expect(heard).not.toHaveBeenCalled();

  User.register({ ...payload(), dogtags: [{ text: 'they/them', ids: [3] }] });
  Game.register({ id: 5, perms: ['edit', 'publish'] });
  expect(heard).toHaveBeenCalledTimes(2);
  expect(user.value.dogtags[0]?.text).toBe('they/them');
});

test('a thing that refers back to itself is still one thing', () => {
  const item = MediaItem.register({
    id: 9,
    type: 'avatar',
    supporters: [{ id: 1, avatar_media_item: { id: 9 } }],
  });

  expect(item.value.supporters.value[0]?.value.avatarMediaItem).toBe(item);
  expect(item.value.type).toBe('avatar');
});
