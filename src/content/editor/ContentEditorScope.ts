import { createValueScope } from '@/ui/reactive/ValueScope';
import type { ContentEditorController } from './ContentEditorController';

/** The editor of the screen, for the views that show it and its tools. */
export const ContentEditorScope = createValueScope<ContentEditorController>('ContentEditor');
