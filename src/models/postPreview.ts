const LONGEST = 70;
const KEPT_OF_LONGER = 67;

/** A post in one line: the start of its plain text. */
export function oneLinePreview({ leadStr, slug }: { leadStr: string; slug: string }): string {
  const line = (leadStr || slug).replace(/\r\n|\r|\n/g, ' ');
  const characters = charactersOf(line);
  if (characters.length <= LONGEST) return line;
  return `${characters.slice(0, KEPT_OF_LONGER).join('')}...`;
}

/** As people count them, where the platform can tell: a flag or a family is one. */
function charactersOf(text: string): string[] {
  if (!Intl.Segmenter) return [...text];
  return Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment);
}
