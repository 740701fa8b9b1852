/*
 * Creates the one logger that server selection and the grid service share.
 */
import { AppLogger } from '@/core/logger';

export const gridLogger = new AppLogger('Grid');
