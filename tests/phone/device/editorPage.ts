import type { JsonMap } from '@/core/jsonTypes';

interface WebViewElement {
  props: {
    onLoadingFinish(event: object): void;
    onMessage(event: object): void;
  };
}

/** The same text with these words alone. */
function rewritten(text: string, words: string): string {
  const node = { attrs: null, text: '', content: [], marks: [] };
  const content = [
    { ...node, type: 'paragraph', content: [{ ...node, type: 'text', text: words }] },
  ];
  return JSON.stringify({ ...JSON.parse(text), content });
}

/**
 * Web views run nothing here. This plays the page in one that texts are written in: somebody writes
 * `words` as soon as the app has told it what to show.
 */
export function playEditorPage(findView: () => WebViewElement, words: string): void {
  let text = '';
  const say = (action: string, data: JsonMap | null = null) =>
    findView().props.onMessage({ nativeEvent: { data: JSON.stringify({ action, data }) } });
  const hears: Record<string, (data: JsonMap) => void> = {
    initialize({ initialContent, revision }) {
      text = rewritten(String(initialContent), words);
      say('initialized');
      say('content', { content: text, revision });
    },
    content: ({ revision }) => say('content', { content: text, revision }),
  };
  const qvEditor = {
    run: ({ action, data }: { action: string; data: JsonMap | null }) =>
      hears[action]?.(data ?? {}),
  };
  const { Commands } = require('react-native-webview/lib/RNCWebViewNativeComponent');
  Object.assign(Commands, {
    injectJavaScript: (_view: unknown, script: string) =>
      new Function('window', 'document', script)({ qvEditor, dispatchEvent() {}, blur() {} }, {}),
    requestFocus() {},
  });
  findView().props.onLoadingFinish({ nativeEvent: { url: 'about:blank' } });
}
