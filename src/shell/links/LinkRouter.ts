import { compilePath, type PathPattern, valuesOfPath } from '@/routes/pathPattern';

/** The variable parts of a matched path, decoded. */
type LinkValues = Readonly<Record<string, string>>;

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
  allowLoggedIn?: boolean;
  allowLoggedOut?: boolean;
}

/** Finds what a path of the site stands for. The first route that fits wins. */
export class LinkRouter {
  private readonly routes: { route: LinkRoute; patterns: PathPattern[] }[];

  constructor(routes: readonly LinkRoute[]) {
    this.routes = routes.map((route) => ({ route, patterns: route.patterns.map(compilePath) }));
  }

  match(link: URL): LinkMatch | null {
    for (const { route, patterns } of this.routes) {
      for (const pattern of patterns) {
        const found = pattern.expression.exec(link.pathname);
        if (!found) continue;
        const rest = link.pathname.slice(found[0].length);
        const endsSegment = rest === '' || rest.startsWith('/') || found[0].endsWith('/');
        if (!endsSegment || (rest.replace(/^\//, '') !== '' && !route.prefix)) continue;
        return { link, route, values: valuesOfPath(pattern, found) };
      }
    }
    return null;
  }
}
