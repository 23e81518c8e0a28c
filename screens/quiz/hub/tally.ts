import type { Verdicts } from '@/member-frame/data/rounds';

interface Tally {
  score: number;
  /** Right answers in a row, up to the current question. */
  streak: number;
  /** Diamonds for long streaks. */
  bonus: number;
}

/** From the third right answer in a row on, each pays a bonus. */
const BONUS_FROM = 3;

/** Counts like the server: in the order of the questions, not of the verdicts. */
export function tallyOf(verdicts: Verdicts, lastIndex: number, skippedIndex?: number): Tally {
  const tally = { score: 0, streak: 0, bonus: 0 };
  for (let index = 0; index <= lastIndex; index += 1) {
    if (index === skippedIndex && !(index in verdicts)) continue;
    tally.streak = verdicts[index] ? tally.streak + 1 : 0;
    if (tally.streak > 0) tally.score += 1;
    if (tally.streak >= BONUS_FROM) tally.bonus += 1;
  }
  return tally;
}
