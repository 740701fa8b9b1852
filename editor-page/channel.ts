import type { ContentEditorMessage } from '@/content/editor/messages';

interface Channel {
  post(text: string): void;
}

type PhoneWindow = Window & { ReactNativeWebView?: { postMessage(text: string): void } };

/** The way to the app: its web view on phones, in browsers a port that the app's page hands in. */
export function openChannel(run: (message: ContentEditorMessage) => void): Channel {
  const phone = (window as PhoneWindow).ReactNativeWebView;
  if (phone) return { post: (text) => phone.postMessage(text) };

  let port: MessagePort | undefined;
  window.addEventListener('message', ({ source, ports: [given] }) => {
    if (port || !given || source !== window.parent) return;
    port = given;
    port.onmessage = ({ data }) => run(data);
  });
  // Escape leads back, but a key pressed in this page doesn't reach the app by itself.
  window.addEventListener('keydown', ({ key, isComposing }) => {
    if (key === 'Escape' && !isComposing) port?.postMessage(key);
  });
  // In Firefox a frame can't take the focus by a script, which is what the editor does at a click.
  window.addEventListener('mousedown', () => port?.postMessage('Pressed'), { capture: true });
  return { post: (text) => port?.postMessage(text) };
}
