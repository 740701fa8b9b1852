import { completeAddress } from './openLink';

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
