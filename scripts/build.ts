/*
 * Makes the production build in `dist` with the default settings.
 */
import { buildApp } from './builtApp.ts';

buildApp();
