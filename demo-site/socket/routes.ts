import type { Routes } from '../site/router.ts';

/** The requests that the live connection makes before it opens ("/grid/…"). */
export const socketRoutes: Routes = {};
