/*
 * Turns tables of "METHOD /path" keys into a sorted list and finds the handler for a request in
 * it. Compiling splits each key once and puts routes with fewer names first; matching then walks
 * the list and takes the first route that fits, so the order decides between overlapping paths.
 * Values caught by names come back as decoded text for the handler.
 */
import type { ApiCall, RawAnswer } from './call.ts';
import type { JsonMap } from './requests.ts';

// biome-ignore lint/suspicious/noConfusingVoidType: a handler with nothing to tell returns nothing
type Answer = JsonMap | RawAnswer | void;

/**
 * A handler that returns nothing is answered with { success: true } by runRoute.
 */
export type RouteHandler = (call: ApiCall) => Answer | Promise<Answer>;

/**
 * Routes by "METHOD /path/:name"; the method may be left out to answer any. A path with fixed
 * words wins over one with names, however the tables are ordered.
 */
export type Routes = Record<string, RouteHandler>;

/**
 * A route without a method answers any method.
 */
interface CompiledRoute {
  method: string | undefined;
  segments: string[];
  handler: RouteHandler;
}

export type RouteTable = CompiledRoute[];

export function compileRoutes(...tables: Routes[]): RouteTable {
  const routes = new Map<string, CompiledRoute>();
  for (const [key, handler] of tables.flatMap((table) => Object.entries(table))) {
    // Only equal keys clash. "GET /a/:id" and "GET /a/:name" both get in, and the one listed first
    // wins, since the sort is stable.
    if (routes.has(key)) throw new Error(`Two routes answer ${key}.`);
    // Reversed, the path comes first whether or not there is a method: "/posts" leaves the method
    // undefined.
    const [path = '', method] = key.split(' ').reverse();
    routes.set(key, { method, segments: path.split('/'), handler });
  }
  // Only segments that begin with ":" count as names, so "@:name" ranks as a fixed word.
  const names = (route: CompiledRoute) => route.segments.filter((s) => s.startsWith(':')).length;
  return [...routes.values()].sort((a, b) => names(a) - names(b));
}

/**
 * Malformed percent codes give undefined, which fits no segment, so such a path finds no route
 * instead of raising an error.
 */
function decode(segment: string): string | undefined {
  try {
    return decodeURIComponent(segment);
  } catch {
    return undefined;
  }
}

function matchSegments(route: string[], path: string[]): Record<string, string> | undefined {
  if (route.length !== path.length) return undefined;
  const params: Record<string, string> = {};
  for (const [index, wanted] of route.entries()) {
    // Decoding comes after the split, so an encoded slash stays inside its segment.
    const value = decode(path[index] ?? '');
    const at = wanted.indexOf(':');
    if (at < 0) {
      if (value !== wanted) return undefined;
    } else if (value === undefined || !value.startsWith(wanted.slice(0, at))) {
      return undefined;
    } else {
      params[wanted.slice(at + 1)] = value.slice(at);
    }
  }
  return params;
}

export function matchRoute(
  table: RouteTable,
  method: string,
  path: string,
): { handler: RouteHandler; params: Record<string, string> } | undefined {
  const segments = path.split('/');
  for (const route of table) {
    // A route with another method is passed over like a wrong path, so it ends as no match.
    if (route.method && route.method !== method) continue;
    const params = matchSegments(route.segments, segments);
    if (params) return { handler: route.handler, params };
  }
  return undefined;
}
