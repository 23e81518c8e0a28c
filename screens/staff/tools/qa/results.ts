/*
 * Defines how test results are stored and read by the suite page, its chapters, cards and badges.
 * Results are kept by the key of their step, and a step without an entry reads as `PENDING`, so
 * callers never meet a missing result.
 */
import type { PickedFile } from '@/member-frame/kit/media';
import { colors } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';
import { records, text, type Wire } from '@/utils/json';

/** What a tester recorded for one step. */
export interface QaStepResult {
  /** "pass", "fail" or "skip"; "pending" until the step is marked. */
  status: string;
  notes: string;
  attachment?: PickedFile;
}

export type Results = ReadonlyMap<string, QaStepResult>;

/**
 * One object shared by all steps without a result, so it must be copied and never changed in
 * place.
 */
export const PENDING: QaStepResult = { status: 'pending', notes: '' };

/**
 * The buttons, the colors and the `Filter` type all derive from this list.
 */
export const MARKS = [
  { status: 'pass', title: '✓ Pass', color: colors.greenVal },
  { status: 'fail', title: '✗ Fail', color: colors.red },
  { status: 'skip', title: '→ Skip', color: colors.goldVal },
] as const;

/**
 * Statuses without a mark, "pending" included, get the same gold as "skip".
 */
export const colorOf = (status: string): HexColor =>
  MARKS.find((mark) => mark.status === status)?.color ?? colors.goldVal;

export type Filter = 'all' | (typeof MARKS)[number]['status'] | 'pending';

export const keyOf = ({ id }: Wire): string => text(id);

export const resultOf = (results: Results, step: Wire): QaStepResult =>
  results.get(keyOf(step)) ?? PENDING;

/**
 * The ids go through `text` as in `keyOf`, so that lookups match. If a step occurs twice, the
 * later entry wins.
 */
export const toResults = (data: unknown): Results =>
  new Map(
    records(data).map(({ step_id, status, notes }) => [
      text(step_id),
      { status: text(status) || PENDING.status, notes: text(notes) },
    ]),
  );
