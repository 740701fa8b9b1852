import type { ReactNode } from 'react';
import { Animated, Dimensions } from 'react-native';
import { Ref } from '@/core/ref';
import type { RouteDefinition, RouteOptions, Transition } from './defineRoute';

const PAGE_DURATION_MS = 300;
const SHEET_DURATION_MS = 400;

/** Something that wants to be asked before what it stands in is closed. */
export interface BackRule {
  applies: () => boolean;
  /** `goOn` does what was asked for; who has something else in mind leaves it alone. */
  run: (goOn: () => void) => void;
  /** Only leads back within its page, and has no say when that is closed as a whole. */
  isStep?: boolean;
  /** Whether it leads to another page now, which is for Back alone, and not for Escape. */
  leadsAway?: () => boolean;
}

/** The values of a page's inputs, by the names of their fields. */
export type InputValues = Record<string, unknown>;

let lastId = 0;

/** One entry of the stack, with the promise of what it hands back. */
export abstract class AppRoute<Result = unknown> {
  readonly id = `${Date.now().toString(36)}-${++lastId}`;
  /** Its entry in a browser's history. A page that is opened again takes over that of the earlier one. */
  entry = this.id;
  abstract readonly name: string | null;
  abstract readonly duration: number;
  /** Whether the page below stays in view. */
  abstract readonly seeThrough: boolean;
  readonly backRules: BackRule[] = [];
  /** Readers of the route's changed and unsent values, one for each form, for those who keep them. */
  readonly unsent = new Set<() => InputValues>();
  /** The texts written when the page was open before: each input takes its own out of here. */
  written: InputValues = {};
  /** Set by what draws the route, once it has come into view. Until then a tap may open it again. */
  hasArrived = false;
  readonly popped: Promise<Result | undefined>;
  private settle: (result: unknown) => void = () => {};

  constructor() {
    this.popped = new Promise<Result | undefined>((resolve) => {
      this.settle = (result) => resolve(result as Result | undefined);
    });
  }

  /** Called by the navigator, when the route has left the stack. */
  complete(result?: unknown): void {
    this.settle(result);
  }

  /** Whether it shows just what another one does. */
  abstract isLike(other: AppRoute): boolean;
}

/** A smaller page that shares the screen with the one it belongs to, as comments do with a post. */
export interface AppPane {
  readonly id: number;
  readonly name: string;
  readonly render: () => ReactNode;
  readonly onClosed?: () => void;
  readonly backRules: BackRule[];
  hasArrived?: boolean;
}

const isPlain = (value: unknown): value is Record<string, unknown> =>
  Array.isArray(value) ||
  (typeof value === 'object' &&
    value !== null &&
    Object.getPrototypeOf(value) === Object.prototype);

/** Functions are made anew by each tap, and so are the lists and maps that a page is given. */
function isSame(a: unknown, b: unknown): boolean {
  if (typeof a === 'function' && typeof b === 'function') return true;
  if (!isPlain(a) || !isPlain(b)) return Object.is(a, b);
  const names = new Set([...Object.keys(a), ...Object.keys(b)]);
  return [...names].every((name) => isSame(a[name], b[name]));
}

export class AppPageRoute<Args = unknown, Result = unknown> extends AppRoute<Result> {
  readonly seeThrough = false;
  readonly transition: Transition;
  readonly duration: number;
  readonly allowSnapshot: boolean;
  /** Those open below the page, oldest first. */
  readonly openPanes = new Ref<readonly AppPane[]>([]);
  /** Arguments that have changed since it was opened, for its address: see `useShownArg`. */
  readonly shown = new Ref<object>({});
  /** The brightness behind the system's bars, where a picture decides it and not the theme. */
  readonly topBrightness = new Ref<'dark' | 'light' | null>(null);

  constructor(
    readonly definition: RouteDefinition<Args, Result>,
    readonly args: Args,
    options: RouteOptions = {},
  ) {
    super();
    this.transition = options.transition ?? definition.transition ?? 'topLevel';
    this.duration =
      this.transition === 'noTransition'
        ? 0
        : (options.duration ?? definition.duration ?? PAGE_DURATION_MS);
    this.allowSnapshot = options.allowSnapshot ?? definition.allowSnapshot ?? true;
  }

  get name(): string {
    return this.definition.name;
  }

  isLike(other: AppRoute): boolean {
    return (
      other instanceof AppPageRoute &&
      other.definition === this.definition &&
      isSame(other.args, this.args)
    );
  }

  override complete(result?: unknown): void {
    for (const pane of [...this.openPanes.peek()].reverse()) pane.onClosed?.();
    super.complete(result);
  }
}

export type ModalKind = 'sheet' | 'dialog' | 'overlay';

export interface ModalSettings {
  kind: ModalKind;
  /** Sheets with a name count as places where the user is; dialogs never do. */
  name?: string | null;
  duration?: number;
  /** Closes by itself as soon as a page opens above it. */
  closesOnNavigation?: boolean;
  /** The page around a sheet is dimmed only a little, for what can be seen there. */
  leavesPageBright?: boolean;
}

/** A sheet, a dialog or an overlay: it brings its own content and leaves the page in view. */
export class ModalRoute<Result = unknown> extends AppRoute<Result> {
  readonly seeThrough = true;
  readonly kind: ModalKind;
  readonly name: string | null;
  readonly duration: number;
  readonly closesOnNavigation: boolean;
  readonly leavesPageBright: boolean;
  /** How much of the screen a sheet takes, which is how far it travels; all until it is laid out. */
  readonly shownHeight = new Animated.Value(Dimensions.get('window').height);

  constructor(
    settings: ModalSettings,
    readonly render: (route: ModalRoute<Result>) => ReactNode,
  ) {
    super();
    this.kind = settings.kind;
    this.name = settings.name ? `Modal::${settings.name}` : null;
    this.duration = settings.duration ?? SHEET_DURATION_MS;
    this.closesOnNavigation = settings.closesOnNavigation ?? false;
    this.leavesPageBright = settings.leavesPageBright ?? false;
  }

  /** Menus have no names. Questions and celebrations may follow each other. */
  isLike(other: AppRoute): boolean {
    return (
      other instanceof ModalRoute &&
      other.kind === this.kind &&
      other.name === this.name &&
      (this.kind === 'sheet' || this.name !== null)
    );
  }
}
