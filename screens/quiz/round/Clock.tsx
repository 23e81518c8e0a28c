import { useCountdown } from '@/member-frame/kit/useCountdown';
import { TimePill } from './TimePill';

const LAST_SECONDS = 3;

interface ClockProps {
  /** Undefined while the clock is stopped. */
  endsAt: number | undefined;
  onEnd: () => void;
  /** Shown before the number. */
  prefix?: string;
}

/** The time left for a question. Renders every second, so that the page doesn't have to. */
export function Clock({ endsAt, onEnd, prefix = '' }: ClockProps) {
  const left = useCountdown(endsAt, onEnd);
  return <TimePill text={`${prefix}${left}s`} isLate={left <= LAST_SECONDS} />;
}
