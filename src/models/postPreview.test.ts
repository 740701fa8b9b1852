import { oneLinePreview } from './postPreview';

const family = '👨‍👩‍👧';

test.each([
  ['line\r\nbreaks\rare\nspaces', 'line breaks are spaces'],
  ['', 'its-slug'],
  ['a'.repeat(70), 'a'.repeat(70)],
  ['a'.repeat(71), `${'a'.repeat(67)}...`],
  [family.repeat(70), family.repeat(70)],
  [family.repeat(71), `${family.repeat(67)}...`],
])('the preview of %p', (leadStr, line) => {
  expect(oneLinePreview({ leadStr, slug: 'its-slug' })).toBe(line);
});
