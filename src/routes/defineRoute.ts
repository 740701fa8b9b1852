export type Transition =
  | 'noTransition'
  | 'leftToRight'
  | 'downToUp'
  | 'upToDown'
  | 'rightToLeft'
  | 'zoom'
  | 'fadeIn'
  | 'rightToLeftWithFade'
  | 'leftToRightWithFade'
  | 'size'
  | 'cupertino'
  | 'fade'
  | 'flight'
  | 'topLevel'
  | 'native';

export interface RouteOptions {
  transition?: Transition;
  /** In milliseconds. */
  duration?: number;
  /** Whether the page may move as a still picture of itself; long lists move live. */
  allowSnapshot?: boolean;
}

/** Texts that can stand in a browser's address. */
export type AddressArgs = Record<string, string | undefined>;

/** An id in an address, if it is one. */
export const idInAddress = (text: string | undefined): number | undefined =>
  text !== undefined && /^[1-9]\d{0,14}$/.test(text) ? Number(text) : undefined;

interface RouteSettings<Args> extends RouteOptions {
  /**
   * The part of the arguments that an address can hold, enough to open the page again after a
   * reload. A route without it, or with null, has the address of the page below it.
   */
  toAddress?(args: Args): AddressArgs | null;
  /**
   * The paths that the site has for the page, the longest first: `/c/{path}`. The first one whose
   * parts `toAddress` gives is the page's address, with what else it gives in the query.
   */
  paths?: readonly string[];
  /** Reads them back where the texts themselves are not the arguments; null where they say too little. */
  fromAddress?(texts: AddressArgs): Args | null;
  /** Whether its address may be opened by someone who isn't signed in. */
  opensSignedOut?: boolean;
  /** It lies over the page that opened it, as a dialog does. */
  closesOnEscape?: boolean;
}

/** A page that can be opened: its name, what its screen is given and what it hands back. */
export interface RouteDefinition<Args, Result = undefined> extends RouteSettings<Args> {
  readonly name: string;
  /** Never set: it only carries the type of the result. */
  readonly resultType?: Result;
}

const definitions = new Map<string, RouteDefinition<never, unknown>>();

export function defineRoute<Args = undefined, Result = undefined>(
  name: string,
  settings: RouteSettings<Args> = {},
): RouteDefinition<Args, Result> {
  const definition = { name, ...settings };
  definitions.set(name, definition as RouteDefinition<never, unknown>);
  return definition;
}

export const allRouteDefinitions = (): Iterable<RouteDefinition<never, unknown>> =>
  definitions.values();

export function findRouteDefinition(name: string): RouteDefinition<never, unknown> | undefined {
  return definitions.get(name);
}
