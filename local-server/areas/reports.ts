import { area } from '@/local-server/kernel/area';
import { HOUR } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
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

declare module '@/local-server/kernel/world' {
  interface State {
    reports: Report[];
  }
}

type NewReport = Omit<Report, 'id' | 'at' | 'decision'>;

export const waitingReports = (world: World): Report[] =>
  world.state.reports.filter(({ decision }) => !decision);

/** Returns how many members have reported somebody in these `reports`. */
const countComplainants = (reports: Report[], reportedId: number): number =>
  new Set(reports.filter((report) => report.about === reportedId).map(({ by }) => by)).size;

/** Adds a report, unless this member's earlier report about the same thing is still waiting. */
export function addReport(world: World, newReport: NewReport): { alreadyReported: boolean } {
  const alreadyReported = waitingReports(world).some(
    ({ by, kind, subjectId }) =>
      by === newReport.by && kind === newReport.kind && subjectId === newReport.subjectId,
  );
  if (!alreadyReported) {
    // Never refuse a dispute, because it is about diamonds.
    if (newReport.kind !== 'task')
      limitTries(world, `reports by ${newReport.by}`, 20, HOUR, TOO_MANY);
    world.state.reports.push({ id: newId(world), ...newReport, at: world.now() });
    if (countComplainants(waitingReports(world), newReport.about) >= SEVERAL) {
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
  const report = waitingReports(world).find((one) => one.id === id);
  if (!report) throw new Refusal('not_found', 'This report has already been decided.');
  if (report.kind === 'task' && [report.by, report.about].includes(decision.by)) {
    throw new Refusal(
      'own_dispute',
      'You are part of this dispute, so a colleague has to decide it.',
    );
  }
  report.decision = decision;
  return report;
}

/** Deletes waiting reports about something that was settled without staff. */
export function dropReports({ state }: World, kind: Report['kind'], subjectId: number): void {
  state.reports = state.reports.filter(
    (one) => one.decision || one.kind !== kind || one.subjectId !== subjectId,
  );
}

const pastReport = (daysAgo: number, reporterId: number, reportedId: number, reason: string) =>
  [
    daysAgo,
    (world: World) => {
      addReport(world, {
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
    pastReport(2.2, 103, 115, 'Asks for my M-Pesa PIN to "confirm" an order.'),
    pastReport(1.5, 108, 105, 'His profile shows a photo of somebody else.'),
    pastReport(0.3, 110, 115, 'Says that he works for Brivano and wants money.'),
  ],
});
