const MANY = 4;

/** "Ada, Bob and Cleo are typing..."; nothing while nobody is. */
export function typingText(names: readonly string[]): string {
  const known = names.filter(Boolean);
  if (known.length === 0) return '';
  if (known.length >= MANY) return 'Several people are typing...';
  const last = known.at(-1);
  if (known.length === 1) return `${last} is typing...`;
  return `${known.slice(0, -1).join(', ')} and ${last} are typing...`;
}
