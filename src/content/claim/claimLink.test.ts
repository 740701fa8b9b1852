/*
 * Checks which texts yield a claim code: known subdomains, a missing scheme and words around the
 * link are accepted, other hosts and empty codes are not.
 */
import { claimCodeIn } from './claimLink';

const site = 'https://www.quorvel.example';

// The host 'quorvelxexample' fails only because the dot is matched literally.
test.each([
  ['https://www.quorvel.example/x/claim/AB_c-12', 'AB_c-12'],
  ['http://development.quorvel.example/x/claim/abc', 'abc'],
  ['quorvel.example/x/claim/abc?from=card', 'abc'],
  ['Scan me: https://quorvel.example/x/claim/abc', 'abc'],
  ['https://quorvel.example/x/claim/', null],
  ['https://quorvel.example/games/abc', null],
  ['https://quorvelxexample/x/claim/abc', null],
  ['https://not-quorvel.example/x/claim/abc', null],
  ['WIFI:S:home;;', null],
])('%s holds the code %s', (text, code) => expect(claimCodeIn(text, site)).toBe(code));
