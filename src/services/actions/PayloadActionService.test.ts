import { attachLogPrinter, type LogRecord } from '@/core/logger';
import { registerService } from '@/core/services';
import { ModelService } from '@/models';
import { AccountService } from '@/services/account/AccountService';
import { openStickerPack } from '../stickers/packHooks';
import { CreatorExperienceNotice, StickerMasteryNotice } from './notices';
import { PayloadActionService } from './PayloadActionService';

let service: PayloadActionService;
let account: AccountService;

beforeEach(() => {
  registerService(new ModelService());
  account = registerService(new AccountService());
  service = registerService(new PayloadActionService());
});

const mastery = (progress: number, max: number) => ({
  type: 'sticker-mastery-progress',
  data: { sticker: { id: 5, img_url: '/s.png' }, progress, max },
});
const experience = {
  type: 'gain-creator-experience',
  data: { experience: { id: 1, current_level: 4 }, leveled_up: true, xp_gained: 20 },
};

test('an answer is celebrated by what it carries, and one bad action stops no other', () => {
  const records: LogRecord[] = [];
  attachLogPrinter((record) => records.push(record));
  openStickerPack.fill(() => {
    throw new Error('no place for a dialog');
  });
  const pack = { type: 'unlock-sticker-pack', data: { user_sticker_pack: { id: 9 } } };
  const broken = { type: 'gain-creator-experience', data: 'much' };
  const actions = [
    mastery(-1, 4),
    mastery(1, 0),
    broken,
    { type: 'party' },
    pack,
    experience,
    mastery(3, 4),
  ];
  service.handlePayloadActions({ actions });
  expect(service.notices.peek()).toHaveLength(1);

  account.applyUserPayload({ id: 1, username: 'ada' });
  service.handlePayloadActions({ actions });
  attachLogPrinter(null);
  const [first, second, third] = service.notices.peek();
  expect(first).toBeInstanceOf(StickerMasteryNotice);
  expect(first instanceof StickerMasteryNotice && first.sticker.peek().mastery).toBe(75);
  expect(second).toMatchObject({ gained: 20, leveledUp: true });
  expect(second).toBeInstanceOf(CreatorExperienceNotice);
  expect(third).toBeInstanceOf(StickerMasteryNotice);
  expect(records.filter(({ message }) => message.includes('unknown payload action'))).toHaveLength(
    2,
  );
});

test('nobody is told what somebody else has won', async () => {
  account.applyUserPayload({ id: 1, username: 'ada' });
  for (const id of [2, 1]) service.handlePayloadActions({ user: { id }, actions: [mastery(3, 4)] });
  expect(service.notices.peek()).toHaveLength(1);

  const unlock = (id: number) => ({
    type: 'unlock-sticker-pack',
    data: { user_sticker_pack: { id, sticker_pack: { id: 1 } } },
  });
  const opened: number[] = [];
  openStickerPack.fill(async (pack) => {
    opened.push(pack.peek().id);
    account.clearSession();
  });
  service.handlePayloadActions({ actions: [unlock(9), unlock(10)] });
  await new Promise(setImmediate);
  expect(opened).toEqual([9]);
  expect(service.notices.peek()).toEqual([]);
});

test('a notice leaves the list only after it has left the screen', async () => {
  service.handlePayloadActions({ actions: [mastery(1, 4), mastery(2, 4)] });
  const [first, second] = service.notices.peek();
  let gone = () => {};
  if (first) first.leave = () => new Promise((resolve) => (gone = resolve));
  const removal = service.removeNotice(first?.id ?? 0);
  expect(service.notices.peek()).toHaveLength(2);
  gone();
  await removal;
  expect(service.notices.peek()).toEqual([second]);
});
