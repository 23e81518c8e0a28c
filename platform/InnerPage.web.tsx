/*
 * Shows HTML in a sandboxed iframe and exchanges text with it. The parent sends through `post` on
 * the ref, and replies come back through a listener on the window.
 */
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import type { InnerPageProps } from './types';

/** The sandbox gives the frame its own origin, without cookies or storage. */
export function InnerPage({ ref, html, onMessage, onFail, title }: InnerPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const frameWindow = () => frame.current?.contentWindow;
  // A sandboxed frame has an opaque origin, which no target origin could name.
  useImperativeHandle(ref, () => ({ post: (text) => frameWindow()?.postMessage(text, '*') }));
  const handleMessage = useEffectEvent(({ source, data }: MessageEvent) => {
    // The window receives messages from other senders too, so the source decides.
    if (source === frameWindow() && typeof data === 'string') onMessage(data);
  });
  useEffect(() => {
    const listen = (event: MessageEvent) => handleMessage(event);
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, []);
  return (
    <iframe
      ref={frame}
      title={title}
      sandbox="allow-scripts"
      srcDoc={html}
      onError={() => onFail('page')}
      style={{ flex: 1, width: '100%', height: '100%', border: 0 }}
    />
  );
}
