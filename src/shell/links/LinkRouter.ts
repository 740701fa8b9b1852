/** The variable parts of a matched path, decoded. */
export type LinkValues = Readonly<Record<string, string>>;

export interface LinkMatch {
  link: URL;
  route: LinkRoute;
  values: LinkValues;
}

export interface LinkRoute {
  /** Paths in which `{name}` stands for one segment, and `{name:number}` for one that is a number. */
  patterns: readonly string[];
  open: (values: LinkValues, link: URL) => void | Promise<void>;
  /** Whether more may follow the pattern. */
  prefix?: boolean;
  signedIn?: boolean;
  signedOut?: boolean;
}

interface CompiledPattern {
  expression: RegExp;
  names: string[];
}

/** Finds what a path of the site stands for. The first route that fits wins. */
export class LinkRouter {
  private readonly routes: { route: LinkRoute; patterns: CompiledPattern[] }[];

  constructor(routes: readonly LinkRoute[]) {
    this.routes = routes.map((route) => ({ route, patterns: route.patterns.map(compile) }));
  }

  match(link: URL): LinkMatch | null {
    for (const { route, patterns } of this.routes) {
      for (const { expression, names } of patterns) {
        const found = expression.exec(link.pathname);
        if (!found) continue;
        const rest = link.pathname.slice(found[0].length);
        const endsSegment = rest === '' || rest.startsWith('/') || found[0].endsWith('/');
        if (!endsSegment || (rest.replace(/^\//, '') !== '' && !route.prefix)) continue;
        const values = names.map((name, i) => [name, decode(found[i + 1] ?? '')] as const);
        return { link, route, values: Object.fromEntries(values) };
      }
    }
    return null;
  }
}

function compile(pattern: string): CompiledPattern {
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

/** A segment as it was meant, or as it stands where it is broken. */
export function decode(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}
