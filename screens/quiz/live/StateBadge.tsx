import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import { lookUp } from '@/utils/lookUp';

const LOOKS: Record<string, { label: string; tone: Tone; hostTone: Tone }> = {
  scheduled: { label: 'SCHEDULED', tone: 'good', hostTone: 'warn' },
  live: { label: 'LIVE', tone: 'bad', hostTone: 'good' },
  ended: { label: 'ENDED', tone: 'quiet', hostTone: 'bad' },
};

interface StateBadgeProps {
  state: string;
  /** Replaces the usual text for the state. */
  label?: string;
  /** The host sees other colours than the players. */
  isHost?: boolean;
}

/** Says whether a live quiz is scheduled, live or over. Hidden for any other state. */
export function StateBadge({ state, label, isHost }: StateBadgeProps) {
  const look = lookUp(LOOKS, state);
  if (!look) return null;
  const tone = isHost ? look.hostTone : look.tone;
  return <StatusPill tone={tone} label={label ?? look.label} dot={false} />;
}
