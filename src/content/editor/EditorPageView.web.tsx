import { type RefObject, useEffect, useRef, useState } from 'react';
import { AppLogger } from '@/core/logger';
import { readAssetText } from '@/platform/assetText';
import { requestEscape } from '@/routes/back';
import type { EditorPageProps } from './editorPageProps';

const logger = new AppLogger('ContentEditor');

let pageText: Promise<string> | undefined;

/** Fetched once; a failure is not kept. */
function readPage(): Promise<string> {
  pageText ??= readAssetText(require('../../../assets/editor/editor.html')).catch((error) => {
    pageText = undefined;
    throw error;
  });
  return pageText;
}

const INPUTS = 'input, textarea, [contenteditable]';

/**
 * A page that was covered takes no focus until a moment after what lay above it has gone. Who types
 * meanwhile means the text: `write` gets those letters, and when each was typed.
 */
function useFrameFocus(
  frame: RefObject<HTMLIFrameElement | null>,
  write: (letter: string, typedAt: number) => void,
) {
  const isComing = useRef(false);
  const latestWrite = useRef(write);
  latestWrite.current = write;
  useEffect(() => {
    const keep = (event: KeyboardEvent) => {
      const { key, target, ctrlKey, metaKey } = event;
      const isLetter = [...key].length === 1 && !ctrlKey && !metaKey;
      // The frame has the focus, but this key was sent before.
      const isLate = document.activeElement === frame.current;
      const isWaited = isComing.current && target instanceof Element && !target.matches(INPUTS);
      if (!isLetter || !(isLate || isWaited)) return;
      event.preventDefault();
      latestWrite.current(key, performance.timeOrigin + event.timeStamp);
    };
    document.addEventListener('keydown', keep, true);
    return () => document.removeEventListener('keydown', keep, true);
  }, [frame]);

  const focus = () => {
    const { current } = frame;
    isComing.current = !!current && (!current.checkVisibility() || !!current.closest('[inert]'));
    if (isComing.current) requestAnimationFrame(focus);
    else current?.focus();
  };
  return focus;
}

/**
 * The editor's page in a frame that may run its scripts and nothing else. It talks through a port
 * that only this one page gets: whatever else might load in the frame has none.
 */
export function EditorPageView(props: EditorPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const latest = useRef(props);
  const port = useRef<MessagePort | null>(null);
  const [text, setText] = useState<string>();
  useEffect(() => {
    latest.current = props;
  });
  useEffect(() => {
    let isWanted = true;
    readPage().then(
      (page) => isWanted && setText(page),
      (error) => logger.warning('Failed to load.', { message: String(error) }),
    );
    return () => {
      isWanted = false;
      port.current?.close();
    };
  }, []);

  const focus = useFrameFocus(frame, (...letter) => port.current?.postMessage(letter));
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
      focus,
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
      style={{ border: 0, width: '100%', height: '100%', display: 'block' }}
    />
  );
}
