import { useLayoutEffect, useRef } from 'react';
import type { BrowserVideo } from './networkVideo.web';
import type { NetworkVideo } from './playback';

/** The moving picture of a loaded video, as large as fits into the view around it. */
export function VideoPicture({ video }: { video: NetworkVideo }) {
  const host = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (host.current) return (video as BrowserVideo).showIn(host.current);
  }, [video]);
  return <div ref={host} style={{ position: 'absolute', inset: 0 }} />;
}
