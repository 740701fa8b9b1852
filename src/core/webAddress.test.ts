/*
 * Checks which written texts become an address, and in what form. In `ada.example:8080/me` a digit
 * follows the colon, so it is a port and https is put in front.
 */
import { webAddress } from './webAddress';

test.each([
  ['https://ada.example/games?a=1', 'https://ada.example/games?a=1'],
  ['http://ada.example', 'http://ada.example/'],
  ['  ada.example/me ', 'https://ada.example/me'],
  ['ada.example:8080/me', 'https://ada.example:8080/me'],
  ['javascript:alert(1)', null],
  ['JaVaScRiPt://ada.example/%0aalert(1)', null],
  ['data:text/html,hi', null],
  ['file:///etc/passwd', null],
  ['intent://ada.example#Intent;end', null],
  ['not an address', null],
  ['', null],
  [null, null],
])('%j opens as %j', (text, address) => expect(webAddress(text)).toBe(address));
