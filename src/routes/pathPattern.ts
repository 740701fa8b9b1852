/** A path in which `{name}` stands for one segment, and `{name:number}` for one that is a number. */
export interface PathPattern {
  expression: RegExp;
  names: string[];
}

export function compilePath(pattern: string): PathPattern {
  const names: string[] = [];
  const source = pattern.replace(
    /\{(\w+)(:number)?\}|[.*+?^$()[\]\\|]/g,
    (part, name?: string, isNumber?: string) => {
      if (name === undefined) return `\\${part}`;
      names.push(name);
      return isNumber ? '(\\d{1,15})' : '([^/]+)';
    },
  );
  return { expression: new RegExp(`^${source}`), names };
}

/** The variable parts of a path that the pattern has matched, decoded. */
export const valuesOfPath = ({ names }: PathPattern, found: RegExpExecArray) =>
  Object.fromEntries(names.map((name, i) => [name, decode(found[i + 1] ?? '')]));

/** A segment as it was meant, or as it stands where it is broken. */
export function decode(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

/** The path with its parts filled in; null where one of them isn't known. */
export function fillPath(pattern: string, values: Record<string, string | undefined>) {
  let isWhole = true;
  const path = pattern.replace(/\{(\w+)(?::number)?\}/g, (_, name: string) => {
    const value = values[name];
    if (!value) isWhole = false;
    return encodeURIComponent(value ?? '');
  });
  return isWhole ? path : null;
}
