/*
 * Tells the feedback service when its question may come, which is while the navigator's first
 * route is the main page, even with others above it, and how to show it.
 */
import { createElement } from 'react';
import { rootNavigator } from '@/routes/RouteNavigator';
import { rootRoute } from '@/routes/startRoutes';
import { FeedbackService } from '@/services/feedback/FeedbackService';

/** The question whether people enjoy the app comes over the main page. */
export function offerFeedbackPrompt(): void {
  FeedbackService.instance.prompt = {
    isPlaceShown: () => rootNavigator.peek()[0]?.name === rootRoute.name,
    show: async () => {
      // Both load side by side, and not before the question is shown.
      const [{ showAppDialog }, { FeedbackPrompt }] = await Promise.all([
        import('@/ui/dialogs/showAppDialog'),
        import('@/screens/feedback/FeedbackPrompt'),
      ]);
      await showAppDialog((close) => createElement(FeedbackPrompt, { close: () => close() }), {
        dismissible: true,
      });
    },
  };
}
