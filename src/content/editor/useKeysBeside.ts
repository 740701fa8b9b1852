import type { RefObject } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { ContentEditorController } from './ContentEditorController';

/** On phones nothing takes the focus from a text that is being written. */
export function useKeysBeside(
  _box: RefObject<ViewElement | null>,
  _editor: ContentEditorController,
): void {}
