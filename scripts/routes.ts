// Lists the pages that have a name but no screen: `npm run routes`.
import { readdirSync, readFileSync } from 'node:fs';

const folder = new URL('../src/pages/', import.meta.url);
const screens = readFileSync(new URL('../src/shell/screenTable.ts', import.meta.url), 'utf8');

/** `xyRoute = defineRoute<…>('xy'` and `{ route: xyRoute, open: … } = somePage('xy'`. */
const DEFINITION = /(\w+Route)(?:, open: \w+ })? =\s*\w+(?:<[^;=]*?>)?\(\s*'([^']+)'/g;

const routes = readdirSync(folder)
  .filter((file) => !file.endsWith('.test.ts'))
  .flatMap((file) => [...readFileSync(new URL(file, folder), 'utf8').matchAll(DEFINITION)])
  .map(([, constant = '', name = '']) => ({
    name,
    built: new RegExp(`([sS]creen\\(\\s*|\\[)${constant}\\b`).test(screens),
  }))
  .sort((a, b) => a.name.localeCompare(b.name));

const left = routes.filter(({ built }) => !built);
for (const { name } of left) console.log(name);
console.log(`\n${left.length} of ${routes.length} pages have no screen.`);
