import { compileRoutes } from '../site/router.ts';
import { socketRoutes } from '../socket/routes.ts';
import { authRoutes } from './auth.ts';
import { startUpRoutes } from './startUp.ts';

/** Every feature's table; a new area adds its file here. */
export const apiRoutes = compileRoutes(authRoutes, socketRoutes, startUpRoutes);
