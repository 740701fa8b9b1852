import { useEffect, useMemo, useRef, useState } from 'react';
import { Keyboard, Platform, StyleSheet, TextInput, type TextInputInstance } from 'react-native';
import { WebView } from 'react-native-webview';
import { AppLogger } from '@/core/logger';
import { siteBaseUrl } from '@/platform/addresses';
import { readAssetText } from '@/platform/assetText';
import type { EditorPageHandle, EditorPageProps } from './editorPageProps';

const logger = new AppLogger('ContentEditor');

/** The editor's page in a web view of the system, which shows this page and no other. */
export function EditorPageView({ onLoad, onMessage }: EditorPageProps) {
  const view = useRef<WebView<object>>(null);
  const keyboardOpener = useRef<TextInputInstance>(null);
  const [text, setText] = useState<string>();
  /** Phones that run out of memory end a web view; only another one helps then. */
  const [lives, setLives] = useState(0);
  useEffect(() => {
    let isWanted = true;
    readAssetText(require('../../../assets/editor/editor.html')).then(
      // Pictures and links in a text may have an address without a host.
      (page) => isWanted && setText(page.replace('<head>', `<head><base href="${siteBaseUrl}/">`)),
      (error) => logger.warning('Failed to load.', { message: String(error) }),
    );
    return () => {
      isWanted = false;
    };
  }, []);
  const source = useMemo(() => ({ html: text ?? '' }), [text]);
  if (text === undefined) return null;

  const inject = (script: string) => view.current?.injectJavaScript(`${script} true;`);
  const handle: EditorPageHandle = {
    run: (message) => inject(`var msg = ${JSON.stringify(message)}; window.qvEditor.run(msg);`),
    focus() {
      if (!Keyboard.isVisible()) keyboardOpener.current?.focus();
      view.current?.requestFocus();
      inject('window.dispatchEvent(new Event("focus"));');
    },
    blur: () => inject('if (document.activeElement) document.activeElement.blur(); window.blur();'),
  };
  return (
    <>
      {/* Android opens no keyboard for a page that nobody has touched, but leaves it an open one. */}
      {Platform.OS === 'android' && (
        <TextInput ref={keyboardOpener} aria-hidden caretHidden style={styles.keyboardOpener} />
      )}
      <WebView<object>
        key={lives}
        ref={view}
        source={source}
        originWhitelist={['*']}
        onShouldStartLoadWithRequest={({ url }) => url === 'about:blank'}
        onLoadEnd={() => onLoad(handle)}
        onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
        onContentProcessDidTerminate={() => setLives(lives + 1)}
        onRenderProcessGone={() => setLives(lives + 1)}
        onError={({ nativeEvent: { code, description } }) =>
          logger.warning('Got a web resource error.', { code, description })
        }
        hideKeyboardAccessoryView
        // What lies around makes room for it, and an iPhone's web view would make as much again.
        removeIosKeyboardObserver
        keyboardDisplayRequiresUserAction={false}
        // Else an iPhone plays no GIF before it is tapped, and then over the whole screen.
        allowsInlineMediaPlayback
        mediaPlaybackRequiresUserAction={false}
        setSupportMultipleWindows={false}
        overScrollMode="never"
        bounces={false}
        style={styles.page}
      />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'transparent' },
  keyboardOpener: { position: 'absolute', width: 1, height: 1, padding: 0, opacity: 0 },
});
