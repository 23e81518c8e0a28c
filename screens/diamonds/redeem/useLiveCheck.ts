import { useState } from 'react';
import { diamondRepository } from '@/member-frame/data/diamonds';
import { usePolling } from '@/member-frame/kit/usePolling';

interface Check {
  at: number;
  /** The state on the server, or "missing" if the server doesn't list the redemption. */
  state: string;
}

/**
 * Checks the redemption on the server while its receipt is shown, and returns how long ago that
 * was. A failed check changes nothing.
 */
export function useLiveCheck(redemptionId: number) {
  const [check, setCheck] = useState<Check>();
  const [now, setNow] = useState(Date.now);

  usePolling(diamondRepository.redemptions, {
    firstPause: 0,
    pause: 30_000,
    subject: redemptionId,
    onReply(redemptions) {
      const redemption = redemptions.find(({ id }) => id === redemptionId);
      setCheck({ at: Date.now(), state: redemption?.state ?? 'missing' });
      setNow(Date.now());
    },
  });
  // `usePolling` also updates the time at once when the member comes back to the app.
  usePolling(async () => Date.now(), { pause: 10_000, onReply: setNow });

  return { state: check?.state, checkedText: check ? ageLabel(now - check.at) : 'Checking…' };
}

function ageLabel(ms: number): string {
  const seconds = Math.floor(ms / 1000);
  if (seconds < 15) return 'Checked just now';
  return `Checked ${seconds < 60 ? '<1' : Math.floor(seconds / 60)} min ago`;
}
