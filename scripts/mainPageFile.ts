import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const SCRIPTS = '/_expo/static/js/web/';
const LISTS = /\["\/_expo\/static\/js\/web\/[^\]]+\]/g;
/** The same with the number of the module that they belong to. */
const NAMED_LISTS = /"(\d+)":(\["\/_expo\/static\/js\/web\/[^\]]+\])/g;
/** The code with which the bundler ends every file: it tells the loader that the file is there. */
const COMPLETION = /\(function\(\)\{[^\n]*__expo_chunk_completion__[^\n]*$/;

/**
 * Puts all that the members' main page is made of into one file, which comes much sooner than a
 * hundred small ones. Its address stands in the page, which fetches it early, and in the first
 * script, wherever that asks for the main page or for most of its parts. All else asks for the parts, as before.
 */
export function makeMainPageFile(folder: string): void {
  shortenNames(folder);
  const read = (address: string) => readFileSync(join(folder, address), 'utf8');
  const names = readdirSync(join(folder, SCRIPTS));
  const find = (word: string) =>
    SCRIPTS + names.find((name) => name.startsWith(`${word}-`) && name.endsWith('.js'));
  const [first, shell, home] = [find('main'), find('AppShell'), find('HomeFeedScreen')];
  const texts = new Map(
    [...filesFor(shell, read(first)), ...filesFor(home, read(shell))].map((part) => [
      part,
      read(part),
    ]),
  );

  const whole = joinParts(texts);
  const hash = createHash('sha256').update(whole).digest('hex').slice(0, 12);
  const address = `${SCRIPTS}home-${hash}.js`;
  writeFileSync(join(folder, address), whole);

  const wantsWhole = (parts: string[]) =>
    parts.includes(shell) || lengthOf(parts, texts) > whole.length / 2;
  const withWhole = read(first).replace(LISTS, (list) => {
    const parts: string[] = JSON.parse(list);
    return wantsWhole(parts)
      ? JSON.stringify([address, ...parts.filter((part) => !texts.has(part))])
      : list;
  });
  writeFileSync(join(folder, first), shortenLists(withWhole));

  const named = read('index.html').replace(
    '"main-page" content=""',
    `"main-page" content="${address}"`,
  );
  writeFileSync(join(folder, 'index.html'), named);
}

/**
 * The first script names hundreds of files, and no compression shortens what was drawn by lot: 12 digits
 * tell one build's file from the next as well as 32, and a shared file from all others without its number.
 */
function shortenNames(folder: string): void {
  const shorten = (text: string) =>
    text.replace(/(?:(__shared)-[0-9a-f]{16})?(-[0-9a-f]{12})[0-9a-f]{20}(?=\.js\b)/g, '$1$2');
  const scripts = readdirSync(join(folder, SCRIPTS)).map((name) => join(SCRIPTS, name));
  for (const name of ['index.html', ...scripts]) {
    const path = join(folder, name);
    writeFileSync(path, shorten(readFileSync(path, 'utf8')));
    renameSync(path, join(folder, shorten(name)));
  }
}

/** All files that an `import()` of `entry` fetches, as its importer lists them. */
function filesFor(entry: string, importer: string): string[] {
  const lists = [...importer.matchAll(LISTS)].map(([list]): string[] => JSON.parse(list));
  const files = lists.find((list) => list.includes(entry));
  if (!files) throw new Error(`Nothing imports ${entry}.`);
  return files;
}

/**
 * The first script says for every page which files it needs: a seventh of its length, for nothing
 * that the first page asks. Here each file is named once, and the lists are read when needed.
 */
function shortenLists(script: string): string {
  const files = new Map<string, number>();
  const numberOf = (file: string) => {
    const number = files.get(file) ?? files.size;
    files.set(file, number);
    return number;
  };
  const short = script.replace(NAMED_LISTS, (_, name: string, list: string) => {
    const numbers = JSON.parse(list).map(numberOf);
    return `get"${name}"(){return filesOf("${numbers.join(' ')}")}`;
  });
  const names = [...files.keys()].map((file) => file.slice(SCRIPTS.length)).join(' ');
  const filesOf = `function filesOf(l){var n="${names}".split(" ");return l.split(" ").map(function(i){return"${SCRIPTS}"+n[i]})}`;
  return `${filesOf}\n${short}`;
}

function joinParts(texts: Map<string, string>): string {
  const [completion] = [...texts.values()][0]?.match(COMPLETION) ?? [];
  if (!completion) throw new Error("The bundler's files don't say any more when they are there.");
  const parts = [...texts.values()].map((text) => text.replace(COMPLETION, ''));
  const tellOfParts = `(function(){var s=globalThis.__expo_chunk_completion__??=new Set();${JSON.stringify([...texts.keys()])}.forEach(function(p){s.add(new URL(p,document.baseURI).href)})})();`;
  return [...parts, tellOfParts, completion].join('\n');
}

const lengthOf = (parts: string[], texts: Map<string, string>) =>
  parts.reduce((sum, part) => sum + (texts.get(part)?.length ?? 0), 0);
