import type { EmberlitPost } from './post';

const LONGEST = 70;
const KEPT_OF_LONGER = 67;

/** A post in one line: the start of its plain text. */
export function oneLinePreview({ leadStr, slug }: { leadStr: string; slug: string }): string {
  const line = (leadStr || slug).replace(/\r\n|\r|\n/g, ' ');
  if (line.length <= LONGEST) return line;
  const characters = firstCharacters(line, LONGEST + 1);
  if (characters.length <= LONGEST) return line;
  return `${characters.slice(0, KEPT_OF_LONGER).join('')}...`;
}

/** With who made it, as people know it by: of somebody who is blocked it says nothing but that. */
export function postInOneLine(post: EmberlitPost): string {
  const author = post.displayUser.value;
  return author.isBlocked ? 'Blocked User' : `${author.displayName}: ${oneLinePreview(post)}`;
}

let segmenter: Intl.Segmenter | undefined;

/** As people count them, where the platform can tell: a flag or a family is one. */
function firstCharacters(text: string, count: number): string[] {
  if (!Intl.Segmenter) return [...text].slice(0, count);
  segmenter ??= new Intl.Segmenter();
  const characters: string[] = [];
  for (const { segment } of segmenter.segment(text)) {
    if (characters.push(segment) === count) break;
  }
  return characters;
}
