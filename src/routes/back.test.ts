/*
 * Checks that a back rule on a page, pane or sheet decides whether a closing request goes through.
 * Each case opens something, names the part that gets the rule, and leaves in its own way. It runs
 * twice, with a rule that refuses and one that agrees, and compares what is still open.
 */
import { AppPageRoute, type AppPane, type AppRoute, ModalRoute } from './AppRoute';
import { requestBack, requestBackTo, requestClose } from './back';
import { defineRoute } from './defineRoute';
import { pushBuiltRoute, pushRoute } from './pushRoute';
import { rootNavigator } from './RouteNavigator';
import { replaceWithRootRoute } from './startRoutes';

const profile = defineRoute('profile');
const settings = defineRoute('settings');

const page = (place: number) => rootNavigator.peek()[place] as AppPageRoute;

function openPane(place: number, name: string): AppPane {
  const pane = { id: 0, name, render: () => null, backRules: [] };
  // Panes are listed oldest first, so the new one goes to the end and becomes the top pane.
  page(place).openPanes.update((panes) => [...panes, pane]);
  return pane;
}

/** Every page and sheet, with the panes that it has open. */
const whatIsOpen = () =>
  rootNavigator.peek().map((route) => {
    const panes = route instanceof AppPageRoute ? route.openPanes.peek() : [];
    return [route.name ?? 'sheet', ...panes.map((pane) => pane.name)].join(' ');
  });

interface Case {
  /** Opens what is left, and returns the part of it that holds unsaved changes. */
  open: () => AppRoute | AppPane;
  leave: () => void;
  kept: string[];
  discarded: string[];
}

const cases: Record<string, Case> = {
  'in a pane': {
    open: () => openPane(1, 'editor'),
    leave: requestBack,
    kept: ['/', 'profile editor'],
    discarded: ['/'],
  },
  'in a pane of the first page': {
    // Drops the profile page that the test has opened, so that the pane belongs to the root, which
    // stays when its pane closes.
    open: () => {
      replaceWithRootRoute();
      return openPane(0, 'editor');
    },
    leave: requestBack,
    kept: ['/ editor'],
    discarded: ['/'],
  },
  'on the page that goes with its last pane': {
    // The rule sits on the page, not the pane: Back on the only pane would close both, so the page
    // is asked too.
    open: () => {
      openPane(1, 'comments');
      return page(1);
    },
    leave: requestBack,
    kept: ['/', 'profile comments'],
    discarded: ['/'],
  },
  'in a pane below the one that closes': {
    // Back closes only 'replies' and never asks the older pane, so both outcomes are the same.
    open: () => {
      const editor = openPane(1, 'editor');
      openPane(1, 'replies');
      return editor;
    },
    leave: requestBack,
    kept: ['/', 'profile editor'],
    discarded: ['/', 'profile editor'],
  },
  'on a page that is jumped over': {
    open: () => {
      void pushRoute(settings);
      void pushRoute(settings);
      return page(2);
    },
    // The 1 is how many routes to keep. Once the settings page agrees, it is removed and the
    // request carries on to close the profile as well.
    leave: () => requestBackTo(1),
    kept: ['/', 'profile', 'settings'],
    discarded: ['/'],
  },
  'in a sheet that is pulled down': {
    open: () => {
      const sheet = new ModalRoute({ kind: 'sheet' }, () => null);
      void pushBuiltRoute(sheet);
      return sheet;
    },
    leave: () => requestClose(rootNavigator.peek().at(-1) as AppRoute),
    kept: ['/', 'profile', 'sheet'],
    discarded: ['/', 'profile'],
  },
};

describe.each(Object.entries(cases))('changes %s', (_, { open, leave, kept, discarded }) => {
  test.each([false, true])('are only lost to who agrees: %s', (agrees) => {
    void replaceWithRootRoute();
    void pushRoute(profile);
    // Refusing means never calling `goOn`; the request then simply ends there.
    open().backRules.push({ applies: () => true, run: (goOn) => agrees && goOn() });
    leave();
    expect(whatIsOpen()).toEqual(agrees ? discarded : kept);
  });
});
