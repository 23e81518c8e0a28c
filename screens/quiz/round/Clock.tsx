import { useCountdown } from '../../../member-frame/kit/useCountdown';
import { TimePill } from './TimePill';

const LAST_SECONDS = 3;

interface ClockProps {
  /** It stands still without one. */
  endsAt: number | undefined;
  onEnd: () => void;
  /** Stands before the figure. */
  sign?: string;
}

/** The time for a question; it ticks by itself, so that the page needn't be drawn each second. */
export function Clock({ endsAt, onEnd, sign = '' }: ClockProps) {
  const left = useCountdown(endsAt, onEnd);
  return <TimePill text={`${sign}${left}s`} isLate={left <= LAST_SECONDS} />;
}
