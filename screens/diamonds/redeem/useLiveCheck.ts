import { useState } from 'react';
import { diamondRepository } from '../../../member-frame/data/diamonds';
import { usePolling } from '../../../member-frame/kit/usePolling';

interface Check {
  at: number;
  /** As the server has it now; "missing" when it lists no such redemption. */
  state: string;
}

/**
 * Reads the redemption back from the server while its receipt shows, and says how old the last
 * answer is. A look that fails changes nothing but that age.
 */
export function useLiveCheck(redemptionId: number) {
  const [check, setCheck] = useState<Check>();
  const [now, setNow] = useState(Date.now);

  usePolling(diamondRepository.redemptions, {
    first: 0,
    pause: 30_000,
    of: redemptionId,
    heard(redemptions) {
      const found = redemptions.find(({ id }) => id === redemptionId);
      setCheck({ at: Date.now(), state: found?.state ?? 'missing' });
      setNow(Date.now());
    },
  });
  // Like any look it makes up for the time in which the phone slept.
  usePolling(async () => Date.now(), { pause: 10_000, heard: setNow });

  return { state: check?.state, checked: check ? ageLabel(now - check.at) : 'Checking…' };
}

function ageLabel(ms: number): string {
  const seconds = Math.floor(ms / 1000);
  if (seconds < 15) return 'Checked just now';
  return `Checked ${seconds < 60 ? '<1' : Math.floor(seconds / 60)} min ago`;
}
