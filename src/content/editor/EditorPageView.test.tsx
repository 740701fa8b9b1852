import { act, render } from '@testing-library/react-native';
import { createElement } from 'react';
import type { WebViewProps } from 'react-native-webview';
import { EditorPageView } from './EditorPageView';
import type { EditorPageHandle } from './editorPageProps';

let mockProps: WebViewProps;
const mockScripts: string[] = [];
let mockMounts = 0;

jest.mock('@/platform/assetText', () => ({
  readAssetText: async () => '<html><head></head><body></body></html>',
}));
jest.mock('react-native-webview', () => {
  const { Component } = require('react');
  return {
    WebView: class extends Component<WebViewProps> {
      injectJavaScript = (script: string) => void mockScripts.push(script);
      requestFocus = () => {};
      componentDidMount() {
        mockMounts += 1;
      }
      render() {
        mockProps = this.props;
        return null;
      }
    },
  };
});

test('on phones the page is told things by scripts, tells them back, and leads nowhere', async () => {
  const heard: string[] = [];
  let page: EditorPageHandle | undefined;
  await render(
    createElement(EditorPageView, {
      onLoad: (loaded) => {
        page = loaded;
      },
      onMessage: (text) => heard.push(text),
    }),
  );
  await act(async () => {});
  expect(mockProps.source).toEqual({ html: expect.stringContaining('<head><base href="http') });
  mockProps.onLoadEnd?.({} as never);
  mockProps.onMessage?.({ nativeEvent: { data: 'hello' } } as never);
  expect(heard).toEqual(['hello']);

  const message = { action: 'content', data: { content: '"</script>\u2028\\\'`' } } as const;
  page?.run(message);
  const run = jest.fn();
  new Function('window', mockScripts.at(-1) ?? '')({ qvEditor: { run } });
  expect(run).toHaveBeenCalledWith(message);

  const mayOpen = (url: string) => mockProps.onShouldStartLoadWithRequest?.({ url } as never);
  expect(['about:blank', 'https://evil.example', 'file:///etc'].map(mayOpen)).toEqual([
    true,
    false,
    false,
  ]);

  // The system has ended the page; the new one is told everything again.
  const ended = mockProps;
  page = undefined;
  await act(async () => ended.onContentProcessDidTerminate?.({} as never));
  mockProps.onLoadEnd?.({} as never);
  expect(page).toBeDefined();
  expect(mockMounts).toBe(2);
});
