import { DAYS, type Hours } from './state';

const NAMES = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];

const short = (time: string): string => time.replace(/^0/, '');

/** "Mon–Sat 7:00–21:00, Sun 11:00–18:00": days in a row with the same times stand together. */
export function hoursLabel(hours: Hours): string {
  const runs: { from: number; to: number; times: string }[] = [];
  for (const [day, key] of DAYS.entries()) {
    const { open, close, closed } = hours[key];
    if (closed) continue;
    const times = `${short(open)}–${short(close)}`;
    const last = runs.at(-1);
    if (last?.times === times && last.to === day - 1) last.to = day;
    else runs.push({ from: day, to: day, times });
  }
  const days = ({ from, to }: { from: number; to: number }) => {
    if (from === 0 && to === 6) return 'Every day';
    return from === to ? NAMES[from] : `${NAMES[from]}–${NAMES[to]}`;
  };
  return runs.map((run) => `${days(run)} ${run.times}`).join(', ') || 'Closed for now';
}
