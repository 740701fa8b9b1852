import type { ContentEditorMessage } from './messages';

/** The page with the editor in it, as the app can reach it. */
export interface EditorPageHandle {
  run(message: ContentEditorMessage): void;
  focus(): void;
  blur(): void;
}

export interface EditorPageProps {
  /** The page has loaded, and can be told what to show. */
  onLoad: (page: EditorPageHandle) => void;
  onMessage: (text: string) => void;
}
