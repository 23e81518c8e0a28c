import { useEffect, useEffectEvent, useState } from 'react';
import type { SitePageProps } from './types';

/** A frame doesn't report that its page can't be reached, so this checks first. */
export function SitePage({ url, title, onLoad, onFail }: SitePageProps) {
  const [reachedUrl, setReachedUrl] = useState<string>();
  const handleFailure = useEffectEvent(onFail);
  useEffect(() => {
    const aborter = new AbortController();
    checkReachable(url, aborter.signal).then(
      () => setReachedUrl(url),
      () => aborter.signal.aborted || handleFailure(),
    );
    return () => aborter.abort();
  }, [url]);
  if (reachedUrl !== url) return null;
  return (
    <iframe
      title={title}
      src={url}
      sandbox="allow-scripts allow-forms allow-popups"
      onLoad={onLoad}
      style={{ flex: 1, width: '100%', height: '100%', border: 0 }}
    />
  );
}

/** Another site's reply can't be read, but any reply means that the site can be reached. */
async function checkReachable(url: string, signal: AbortSignal): Promise<void> {
  const reply = await fetch(url, { mode: 'no-cors', credentials: 'omit', signal });
  if (reply.type !== 'opaque' && !reply.ok) throw new Error(`${reply.status}`);
}
