import { area } from '../kernel/area';
import { HOUR } from '../kernel/days';
import { newId } from '../kernel/ids';
import { limit } from '../kernel/limits';
import { Refusal } from '../kernel/routes';
import type { World } from '../kernel/world';
import { raiseFlag } from './flags';

const SEVERAL = 3;
const TOO_MANY = 'You have sent many reports, and our staff will read them. Try again in an hour.';

/** Something that a member reported to staff. */
export interface Report {
  id: number;
  by: number;
  kind: 'message' | 'sticker' | 'member' | 'review' | 'task';
  subjectId: number;
  /** The member whom the report is about. */
  about: number;
  /** The text when it was reported, because its author may change or delete it. */
  words: string;
  reason: string;
  at: number;
  /** Undefined until staff have decided. */
  decision?: { action: 'dismissed' | 'actioned'; note: string; by: number };
}

declare module '../kernel/world' {
  interface State {
    reports: Report[];
  }
}

type NewReport = Omit<Report, 'id' | 'at' | 'decision'>;

export const waitingReports = (world: World): Report[] =>
  world.state.reports.filter(({ decision }) => !decision);

/** Returns how many members have reported somebody in the `waiting` reports. */
const complainants = (waiting: Report[], reportedId: number): number =>
  new Set(waiting.filter((report) => report.about === reportedId).map(({ by }) => by)).size;

/** Adds a report, unless this member's earlier report about the same thing is still waiting. */
export function report(world: World, newReport: NewReport): { alreadyReported: boolean } {
  const alreadyReported = waitingReports(world).some(
    ({ by, kind, subjectId }) =>
      by === newReport.by && kind === newReport.kind && subjectId === newReport.subjectId,
  );
  if (!alreadyReported) {
    // Never refuse a dispute, because it is about diamonds.
    if (newReport.kind !== 'task') limit(world, `reports by ${newReport.by}`, 20, HOUR, TOO_MANY);
    world.state.reports.push({ id: newId(world), ...newReport, at: world.now() });
    if (complainants(waitingReports(world), newReport.about) >= SEVERAL) {
      raiseFlag(world, newReport.about, 'Reported by several members');
    }
  }
  return { alreadyReported };
}

export function decideReport(
  world: World,
  id: number,
  decision: NonNullable<Report['decision']>,
): Report {
  const match = waitingReports(world).find((one) => one.id === id);
  if (!match) throw new Refusal('not_found', 'This report has already been decided.');
  if (match.kind === 'task' && [match.by, match.about].includes(decision.by)) {
    throw new Refusal(
      'own_dispute',
      'You are part of this dispute, so a colleague has to decide it.',
    );
  }
  match.decision = decision;
  return match;
}

/** Deletes waiting reports about something that was settled without staff. */
export function dropWaiting({ state }: World, kind: Report['kind'], subjectId: number): void {
  state.reports = state.reports.filter(
    (one) => one.decision || one.kind !== kind || one.subjectId !== subjectId,
  );
}

const reported = (daysAgo: number, reporterId: number, reportedId: number, reason: string) =>
  [
    daysAgo,
    (world: World) => {
      report(world, {
        by: reporterId,
        kind: 'member',
        subjectId: reportedId,
        about: reportedId,
        words: '',
        reason,
      });
    },
  ] as [number, (world: World) => void];

export default area({
  seed: () => ({ reports: [] }),
  past: [
    reported(2.2, 103, 115, 'Asks for my M-Pesa PIN to "confirm" an order.'),
    reported(1.5, 108, 105, 'His profile shows a photo of somebody else.'),
    reported(0.3, 110, 115, 'Says that he works for Brivano and wants money.'),
  ],
});
