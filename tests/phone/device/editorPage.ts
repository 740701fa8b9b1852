/*
 * Takes the part of the editor's page: it receives the scripts that the app injects and answers
 * with the messages that such a page posts. The text lives as JSON in one variable, and each
 * change to it is reported together with a revision. Nothing happens until the end of loading is
 * announced, after which the app's own calls drive everything.
 */
import type { JsonMap } from '@/core/jsonTypes';

interface WebViewElement {
  props: {
    onLoadingFinish(event: object): void;
    onMessage(event: object): void;
  };
}

const node = { attrs: null, text: '', content: [], marks: [] };

/** The same text with these words alone. */
function rewritten(text: string, words: string): string {
  // Whatever else the document holds stays, only its content gives way to a single paragraph.
  const content = [
    { ...node, type: 'paragraph', content: [{ ...node, type: 'text', text: words }] },
  ];
  return JSON.stringify({ ...JSON.parse(text), content });
}

function withGif(text: string, { id, width, height, webm, mp4 }: JsonMap): string {
  const gif = { ...node, type: 'gif', attrs: { id, width, height, media: { webm, mp4 } } };
  const document = JSON.parse(text);
  return JSON.stringify({ ...document, content: [...document.content, gif] });
}

/**
 * Web views run nothing here. This plays the page in one that texts are written in: somebody writes
 * `words` as soon as the app has told it what to show.
 */
export function playEditorPage(findView: () => WebViewElement, words: string): void {
  let text = '';
  let latest: unknown;
  // The view is looked up for every message, so that it reaches the handlers of the latest
  // rendering.
  const say = (action: string, data: JsonMap | null = null) =>
    findView().props.onMessage({ nativeEvent: { data: JSON.stringify({ action, data }) } });
  const tell = (revision: unknown) => {
    // Kept for the GIF, which arrives without a revision and is reported under the last one heard.
    latest = revision;
    say('content', { content: text, revision });
  };
  const hears: Record<string, (data: JsonMap) => void> = {
    initialize({ initialContent, revision }) {
      text = rewritten(String(initialContent), words);
      say('initialized');
      tell(revision);
      say('scope', { s: { isFocused: true }, c: { gif: true } });
    },
    content({ content = text, revision }) {
      text = String(content);
      tell(revision);
    },
    gif({ result }) {
      text = withGif(text, result as JsonMap);
      tell(latest);
    },
  };
  const qvEditor = {
    // Actions that are not in the table are passed over without an answer.
    run: ({ action, data }: { action: string; data: JsonMap | null }) =>
      hears[action]?.(data ?? {}),
  };
  const { Commands } = require('react-native-webview/lib/RNCWebViewNativeComponent');
  Object.assign(Commands, {
    // The script gets its own `window` and `document` as parameters, so it finds `qvEditor` there
    // and touches nothing global.
    injectJavaScript: (_view: unknown, script: string) =>
      new Function('window', 'document', script)({ qvEditor, dispatchEvent() {}, blur() {} }, {}),
    requestFocus() {},
  });
  // This comes last, since the app may inject its first script as soon as it hears of it.
  findView().props.onLoadingFinish({ nativeEvent: { url: 'about:blank' } });
}
