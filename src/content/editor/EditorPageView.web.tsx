import { useEffect, useRef, useState } from 'react';
import { CancellationFlag } from '@/core/async';
import { AppLogger } from '@/core/logger';
import { readAssetText } from '@/platform/assetText';
import { retryWithBackoff } from '@/realtime/backoff';
import { systemClock } from '@/realtime/clock';
import { requestEscape } from '@/routes/back';
import { takeNewBuild } from '@/services/unsent/takeNewBuild';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { EditorPageProps } from './editorPageProps';

const logger = new AppLogger('ContentEditor');

let pageText: Promise<string> | undefined;

/** Fetched once; a failure is not kept. */
function readPage(): Promise<string> {
  pageText ??= readAssetText(require('../../../assets/editor/editor.html')).catch(async (error) => {
    pageText = undefined;
    logger.warning('Failed to load.', { message: String(error) });
    await takeNewBuild();
    throw error;
  });
  return pageText;
}

/** A page that was covered takes no focus until a moment after what lay above it has gone. */
function focusWhenShown(frame: HTMLIFrameElement | null): void {
  if (!frame?.isConnected) return;
  const isCovered = !frame.checkVisibility() || frame.closest('[inert]');
  if (isCovered) return void requestAnimationFrame(() => focusWhenShown(frame));
  frame.focus();
  // Where a key has closed what lay above, Firefox refuses it until the next frame.
  if (document.activeElement !== frame) requestAnimationFrame(() => frame.focus());
}

/**
 * The editor's page in a frame that may run its scripts and nothing else. It talks through a port
 * that only this one page gets: whatever else might load in the frame has none.
 */
export function EditorPageView(props: EditorPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const latest = useRef(props);
  const port = useRef<MessagePort | null>(null);
  const { brightness } = usePalette();
  const firstBrightness = useRef(brightness).current;
  const [text, setText] = useState<string>();
  useEffect(() => {
    latest.current = props;
  });
  useEffect(() => {
    const flag = new CancellationFlag();
    const look = async () => {
      const page = await readPage();
      // A frame is only seen through where its page is as bright as its place, from the first moment.
      return page.replace('<html', `$& style="color-scheme:${firstBrightness}"`);
    };
    retryWithBackoff(flag, look, { clock: systemClock, random: Math.random }).then(
      setText,
      () => {},
    );
    return () => {
      flag.cancel();
      port.current?.close();
    };
  }, [firstBrightness]);

  const connect = () => {
    const window = frame.current?.contentWindow;
    if (!window) return;
    port.current?.close();
    const { port1, port2 } = new MessageChannel();
    port.current = port1;
    port1.onmessage = ({ data }) => {
      if (data === 'Escape') return void requestEscape();
      if (data !== 'Pressed') return latest.current.onMessage(data);
      if (document.activeElement !== frame.current) frame.current?.focus();
    };
    // The frame has no origin that could be named.
    window.postMessage(null, '*', [port2]);
    latest.current.onLoad({
      run: (message) => port1.postMessage(message),
      focus: () => focusWhenShown(frame.current),
      blur: () => frame.current?.blur(),
    });
  };
  if (text === undefined) return null;
  return (
    <iframe
      ref={frame}
      title="Text"
      sandbox="allow-scripts"
      srcDoc={text}
      onLoad={connect}
      style={{
        border: 0,
        width: '100%',
        height: '100%',
        display: 'block',
        colorScheme: brightness,
      }}
    />
  );
}
