import { useEffect, useState } from 'react';
import { listenForBack } from '@/routes/backSources';
import { reportScreenViews } from '@/routes/screenViews';
import { currentShellStore } from '@/services/shell/ShellStore';
import { GrowlHost } from '@/ui/growl/GrowlHost';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { fetchedView } from '@/ui/states/fetchedView';
import { currentTooltip } from '@/ui/touch/tooltip';
import { Notices } from './notices/Notices';
import { openAddressedPages } from './openAddressedPages';
import { RouteStack } from './RouteStack';
import { reportScreen } from './reportScreen';

/*
 * The stack of open pages, sheets and dialogs, and the growls above it. To add a page:
 *
 * 1. Name it in `src/pages`, in a file of its feature, with a helper that opens it:
 *
 *      export const questRoute = defineRoute<{ questId: string }>('quest');
 *      export const openQuestPage = (questId: string) => pushRoute(questRoute, { questId });
 *
 * 2. Write its screen in `src/screens`. It gets the arguments as its props:
 *
 *      export function QuestScreen({ questId }: { questId: string }) { … }
 *
 * 3. Bring the two together in `screenTable.ts`. The screen's code is loaded when first needed.
 */

const TooltipHost = fetchedView(
  'tooltips',
  async () => (await import('@/ui/touch/Tooltip')).TooltipHost,
  () => null,
);

/** Comes with each one: code that could not be fetched for the last is asked for again. */
const Tooltips = () => useRefValue(currentTooltip) !== null && <TooltipHost />;

const rootScreenName = () => currentShellStore.peek()?.currentScreenName ?? null;

export function AppNavigator() {
  useState(openAddressedPages);
  useEffect(listenForBack, []);
  useEffect(() => reportScreenViews({ report: reportScreen, rootScreenName }), []);
  return (
    <>
      <RouteStack />
      <Notices />
      <GrowlHost />
      <Tooltips />
    </>
  );
}
