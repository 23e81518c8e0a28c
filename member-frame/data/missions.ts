import { ask, read } from '../../api/community';
import type { Id } from '../../api/routes/row';
import { Unanswered } from '../../utils/failure';
import { number, records, type Wire } from '../../utils/json';
import { segment } from '../../utils/url';

/** Money that members raise together for somebody. Whatever isn't an id may be missing. */
export interface Mission {
  id: number;
  title?: string;
  /** Why it exists, in the organiser's words. */
  story?: string;
  image?: string;
  organiserName?: string;
  /** "open" while it collects, then "releasing", "paid" or "failed". */
  state?: string;
  raisedKes?: number;
  goalKes?: number;
  /** Can pass 100. */
  progressPct?: number;
  contributorCount?: number;
  /** The last day, or "". */
  deadline?: string;
  beneficiaryName?: string;
  feeKes?: number;
  payoutKes?: number;
  payoutReceipt?: string;
  contributors?: { name?: string; amountKes?: number }[];
  isOrganiser?: boolean;
  /** What one has to read before giving. */
  statements?: { key?: string; text?: string }[];
}

export interface Contribution {
  contributionId?: Id;
  message?: string;
  /** "pending" until M-Pesa answers, "confirmed" when the money came, else it did not. */
  state?: string;
  amountKes?: number;
  missionRaisedKes?: number;
  failureReason?: string;
}

const MISSION = 'that mission';
const CONTRIBUTION = 'that contribution';

export async function listMissions(filters: object = {}): Promise<Mission[]> {
  const { missions } = await read('missions', 'missions', { scope: 'mine', ...filters });
  return records(missions) as unknown as Mission[];
}

export const getMission = async (id: Id) =>
  (await found(read(pathOf(id, MISSION), MISSION), MISSION)) as unknown as Mission;

export const createMission = async (fields: object) =>
  (await found(ask('mission/create', MISSION, fields), MISSION)) as unknown as Mission;

/** Only for a page that has shown the mission's statements: it says that they were read. */
export async function contribute(id: Id, fields: object): Promise<Contribution> {
  const path = `${pathOf(id, CONTRIBUTION)}/contribute`;
  return found(ask(path, CONTRIBUTION, { ...fields, acknowledged: true }), CONTRIBUTION);
}

/** Asks once; a page that waits for M-Pesa asks again. */
export const pollContribution = async (id: Id): Promise<Contribution> =>
  found(read(`mission/contribution/${segment(id)}`, CONTRIBUTION), CONTRIBUTION);

/** Pays out what was raised; `cancel` closes the mission before its last day. */
export async function releaseMission(id: Id, cancel = false): Promise<void> {
  await ask(`${pathOf(id, MISSION)}/release`, MISSION, { cancel });
}

/** An id from a link must not name another route: "5/release" pays out. */
function pathOf(id: Id, what: string): string {
  const known = number(id);
  if (!Number.isSafeInteger(known) || known <= 0) throw new Error(`Could not load ${what}.`);
  return `mission/${known}`;
}

/** A yes without what was made says that it may have been. */
async function found(asked: Promise<Wire>, what: string): Promise<Wire> {
  const data = await asked;
  if (Object.keys(data).length === 0) throw new Unanswered(`Could not load ${what}.`);
  return data;
}
