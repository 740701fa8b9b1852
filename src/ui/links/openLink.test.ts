import { openAddress } from '@/platform/openAddress';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { openExternalLink } from './openExternalLink';
import { completeAddress } from './openLink';

jest.mock('@/platform/openAddress', () => ({ openAddress: jest.fn(async () => {}) }));
jest.mock('@/ui/dialogs/showConfirmDialog', () => ({ showConfirmDialog: jest.fn() }));

test.each([
  ['quorvel.example/c/frogs', 'http://quorvel.example/c/frogs'],
  ['https://a.example', 'https://a.example'],
  ['//cdn.example/x.png', 'https://cdn.example/x.png'],
  ['a.example/?to=https://b.example', 'http://a.example/?to=https://b.example'],
  ['mailto:mila@a.example', 'mailto:mila@a.example'],
  ['localhost:8080/x', 'http://localhost:8080/x'],
  ['not an address', null],
  ['', null],
])('the link %p leads to %p', (text, address) => {
  expect(completeAddress(text)).toBe(address);
});

test.each([
  ['http://a.example/x', 'https://a.example/x'],
  ['https://www.quorvel.example:login@b.example/x', 'https://b.example/x'],
  ['https:\\\\b.example\\@www.quorvel.example', 'https://b.example/@www.quorvel.example'],
  ['mailto:mila@a.example', 'mailto:mila@a.example'],
  ['javascript:alert(1)', null],
  ['intent://a.example', null],
])('before %p opens, the question names %p', async (link, address) => {
  const ask = jest.mocked(showConfirmDialog).mockReset().mockResolvedValue(true);
  jest.mocked(openAddress).mockClear();
  await openExternalLink(link);
  const asked = ask.mock.calls.map(([question]) => question?.message?.split('\n').at(-1));
  expect(asked).toEqual(address ? [address] : []);
  expect(jest.mocked(openAddress).mock.calls).toEqual(address ? [[address]] : []);
});

test('the question before a long address names the host in full, and the rest in part', async () => {
  const ask = jest.mocked(showConfirmDialog).mockReset().mockResolvedValue(true);
  const host = 'https://www.quorvel.example.a-long-way-from-there.example';
  const link = `${host}/?next=${'x'.repeat(3000)}`;
  await openExternalLink(link);
  const named = ask.mock.lastCall?.[0]?.message?.split('\n').at(-1);
  expect(named).toMatch(/^.{1,150}\.\.\.$/);
  expect(named?.startsWith(`${host}/?next=x`)).toBe(true);
  expect(openAddress).toHaveBeenLastCalledWith(link);
});
