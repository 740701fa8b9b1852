import './olderWebViews.ts';
import type { ContentEditorMessage } from '@/content/editor/messages';
import { builtInEmojis } from '@/ui/assets/emojis';
import { openChannel } from './channel.ts';
import { EditorPage } from './EditorPage.ts';
import { installFonts } from './fonts.ts';

declare global {
  interface Window {
    /** How the app talks to this page. */
    qvEditor: { run(message: ContentEditorMessage): void };
  }
}

installFonts();
const channel = openChannel((message) => window.qvEditor.run(message));
const page = new EditorPage(
  document.body,
  (message) => channel.post(JSON.stringify(message)),
  // Files stand in this page as addresses with everything inside.
  builtInEmojis as Record<string, unknown> as Record<string, string>,
);
window.qvEditor = { run: (message) => page.run(message) };
window.addEventListener('focus', () => page.focus());
// A key can come before the focus does.
window.addEventListener('keydown', () => page.focus(), { capture: true });

// Also the mouse that browsers press after a touch: the text may lose the focus and get it back.
window.addEventListener('mousedown', () => page.setPressed(true));
// The browser's own menu may swallow the release.
for (const type of ['mouseup', 'pointercancel', 'contextmenu'] as const) {
  window.addEventListener(type, () => page.setPressed(false));
}
// Nor does a page in a frame hear of a release beside it.
document.addEventListener('pointerleave', () => page.setPressed(false));

// Nothing leads away from here: links are there to be written, not followed.
for (const type of ['click', 'auxclick'] as const) {
  document.addEventListener(type, (event) => {
    if (event.target instanceof Element && event.target.closest('a')) event.preventDefault();
  });
}
// Nor does a file that is dropped here.
for (const type of ['dragover', 'drop'] as const) {
  document.addEventListener(type, (event) => event.preventDefault());
}
// Fetches the pictures and GIFs that a lost connection kept back.
window.addEventListener('online', () => {
  for (const gif of document.querySelectorAll('video')) if (gif.error) gif.load();
  for (const picture of document.querySelectorAll<HTMLImageElement>('img[src]')) {
    if (picture.naturalWidth === 0) picture.setAttribute('src', picture.src);
  }
});
// A tap below the text means the text; a selection may end there.
const isBeside = ({ target }: Event) =>
  target === document.documentElement || target === document.body;
let isTapBeside = false;
document.addEventListener('pointerdown', (event) => {
  isTapBeside = isBeside(event);
});
document.addEventListener('pointerup', (event) => {
  isTapBeside &&= isBeside(event);
  if (isTapBeside) page.focusEnd();
});
// After a touch, browsers press a mouse as well, which takes the focus away again.
document.addEventListener('click', () => {
  if (isTapBeside) page.focusEnd();
});
