import { area } from '../kernel/area';
import { newId } from '../kernel/ids';
import { Refusal } from '../kernel/routes';
import type { World } from '../kernel/world';
import { raiseFlag } from './flags';

const SEVERAL = 3;

/** What a member brought to the notice of staff. */
export interface Report {
  id: number;
  by: number;
  kind: 'message' | 'sticker' | 'member' | 'review' | 'task';
  subjectId: number;
  /** Whose it is. */
  about: number;
  /** What it said then: whoever wrote it may change it or take it back. */
  words: string;
  reason: string;
  at: number;
  /** None while it waits. */
  decision?: { action: 'dismissed' | 'actioned'; note: string; by: number };
}

declare module '../kernel/world' {
  interface State {
    reports: Report[];
  }
}

type Given = Omit<Report, 'id' | 'at' | 'decision'>;

export const waitingReports = (world: World): Report[] =>
  world.state.reports.filter(({ decision }) => !decision);

/** How many members wait for staff to look at somebody. */
const complainants = (waiting: Report[], about: number): number =>
  new Set(waiting.filter((report) => report.about === about).map(({ by }) => by)).size;

/** One member reports a thing once, until staff have decided. */
export function report(world: World, given: Given): { alreadyReported: boolean } {
  const alreadyReported = waitingReports(world).some(
    ({ by, kind, subjectId }) =>
      by === given.by && kind === given.kind && subjectId === given.subjectId,
  );
  if (!alreadyReported) {
    world.state.reports.push({ id: newId(world), ...given, at: world.now() });
    if (complainants(waitingReports(world), given.about) >= SEVERAL) {
      raiseFlag(world, given.about, 'Reported by several members');
    }
  }
  return { alreadyReported };
}

export function decideReport(
  world: World,
  id: number,
  decision: NonNullable<Report['decision']>,
): Report {
  const found = waitingReports(world).find((known) => known.id === id);
  if (!found) throw new Refusal('not_found', 'Somebody has decided this report already.');
  if (found.kind === 'task' && [found.by, found.about].includes(decision.by)) {
    throw new Refusal(
      'own_dispute',
      'You are one side of this dispute. A colleague has to decide it.',
    );
  }
  found.decision = decision;
  return found;
}

/** What was reported has settled itself: staff need not look at it any more. */
export function dropWaiting({ state }: World, kind: Report['kind'], subjectId: number): void {
  state.reports = state.reports.filter(
    (known) => known.decision || known.kind !== kind || known.subjectId !== subjectId,
  );
}

const reported = (daysAgo: number, by: number, about: number, reason: string) =>
  [
    daysAgo,
    (world: World) => {
      report(world, { by, kind: 'member', subjectId: about, about, words: '', reason });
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
