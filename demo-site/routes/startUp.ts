/*
 * Tells the app which features are on; app_gifting is reported true.
 */
import { askedFields } from '../site/fields.ts';
import type { Routes } from '../site/router.ts';

export const startUpRoutes: Routes = {
  '/mobile/feature': (call) =>
    askedFields(call, {
      app_gifting: () => true,
    }),
};
