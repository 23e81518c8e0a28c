import { Notice } from '@/member-frame/kit/Notice';
import { LiveRegion } from '@/platform/LiveRegion';

/**
 * Shown if a reply was lost and nobody knows whether diamonds were paid. The next try uses the same
 * key, so it is safe.
 */
export function NotConfirmed({ title, text }: { title: string; text: string }) {
  return (
    <LiveRegion urgent>
      <Notice tone="orange" icon="alert-circle-outline" title={title} text={text} />
    </LiveRegion>
  );
}
