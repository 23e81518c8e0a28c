import { callCommunity, readCommunity, requireData } from '@/api/community';
import { flag, listOf, maybeTextFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import {
  type PromptedPayment,
  storePendingPayment,
  usePendingPayment,
} from '@/member-frame/kit/payment/pendingPayment';
import { meStore } from '@/services/me';
import { Unconfirmed } from '@/utils/failure';
import { number } from '@/utils/json';
import { toPathSegment } from '@/utils/url';

/** Members collect money for somebody together. */
export type Mission = ReturnType<typeof toMission>;
export type Contribution = ReturnType<typeof toContribution>;

const toMission = recordOf({
  id: numberFrom('id'),
  title: textFrom('title'),
  /** Why it exists, in the organiser's words. */
  story: textFrom('story'),
  image: textFrom('image'),
  organiserName: textFrom('organiserName'),
  /** "open" while members can give, then "releasing", "paid" or "failed". */
  state: textFrom('state'),
  raisedKes: numberFrom('raisedKes'),
  goalKes: numberFrom('goalKes'),
  /** Can be more than 100. */
  progressPct: numberFrom('progressPct'),
  contributorCount: numberFrom('contributorCount'),
  /** The last day, or "". */
  deadline: textFrom('deadline'),
  beneficiaryName: textFrom('beneficiaryName'),
  feeKes: numberFrom('feeKes'),
  payoutKes: numberFrom('payoutKes'),
  payoutReceipt: textFrom('payoutReceipt'),
  contributors: listOf(
    'contributors',
    recordOf({ name: textFrom('name'), amountKes: numberFrom('amountKes') }),
  ),
  isOrganiser: flag('isOrganiser'),
  /** What members have to read before they give. */
  statements: listOf('statements', recordOf({ key: textFrom('key'), text: textFrom('text') })),
});

const toContribution = recordOf({
  contributionId: maybeTextFrom('contributionId'),
  message: textFrom('message'),
  /**
   * "pending" until M-Pesa replies, then "confirmed" if the money has arrived. Any other word means
   * that it hasn't. If the server doesn't send a state, the payment is still pending.
   */
  state: textFrom('state', 'pending'),
  amountKes: numberFrom('amountKes'),
  missionRaisedKes: numberFrom('missionRaisedKes'),
  failureReason: textFrom('failureReason'),
});

const MISSION = 'that mission';
const CONTRIBUTION = 'that contribution';

const missionsOf = listOf('missions', toMission);

export const listMissions = async (filters: object = {}) =>
  missionsOf(await readCommunity('missions', 'missions', { scope: 'mine', ...filters }));

export const getMission = async (id: Id) =>
  toMission(await requireData(readCommunity(pathOf(id, MISSION), MISSION), MISSION));

interface MissionDraft {
  title: string;
  story: string;
  goal_kes: number;
  /** The last day. */
  deadline: string;
  beneficiary_name: string;
  beneficiary_phone: string;
}

export const createMission = async (fields: MissionDraft) =>
  toMission(await requireData(callCommunity('mission/create', MISSION, fields), MISSION));

export interface Gift {
  id: string;
  amountKes: number;
}

const giftName = (missionId: Id) => `gift ${missionId}`;

interface OpenGift extends PromptedPayment {
  message: string;
}

/** Returns the member's payment to a mission, if it isn't confirmed yet. */
export const usePendingGift = (missionId: Id) => usePendingPayment<OpenGift>(giftName(missionId));

/**
 * Call this only from a page that has shown the mission's statements, as it confirms that the
 * member has read them.
 */
export async function contribute(id: Id, fields: object): Promise<string> {
  const path = `${pathOf(id, CONTRIBUTION)}/contribute`;
  const response = callCommunity(path, CONTRIBUTION, { ...fields, acknowledged: true });
  const { contributionId, message } = toContribution(await requireData(response, CONTRIBUTION));
  if (!contributionId) throw new Unconfirmed();
  storePendingPayment(giftName(id), { paymentId: contributionId, message });
  return contributionId;
}

/**
 * Returns the member's gifts from the mission's list. The list has only names and amounts, so equal
 * amounts are numbered to get different ids.
 */
export async function listOwnGifts(missionId: Id): Promise<Gift[]> {
  const { contributors } = await getMission(missionId);
  const ownGifts = contributors.filter(({ name }) => name !== '' && name === meStore.get()?.name);
  return ownGifts.map(({ amountKes }, index) => {
    const nth = ownGifts.slice(index).filter((other) => other.amountKes === amountKes).length;
    return { id: `${amountKes} ${nth}`, amountKes };
  });
}

/** Loads the current state. A page that waits for M-Pesa calls this repeatedly. */
export const pollContribution = async (id: Id) =>
  toContribution(
    await requireData(
      readCommunity(`mission/contribution/${toPathSegment(id)}`, CONTRIBUTION),
      CONTRIBUTION,
    ),
  );

/** Pays out the money that was collected. With `cancel`, closes the mission before its last day. */
export async function releaseMission(id: Id, cancel = false): Promise<void> {
  await callCommunity(`${pathOf(id, MISSION)}/release`, MISSION, { cancel });
}

/**
 * Throws unless the id is a number. Otherwise, an id from a link could call another route:
 * "5/release" pays out the money.
 */
function pathOf(id: Id, subject: string): string {
  const missionId = number(id);
  if (!Number.isSafeInteger(missionId) || missionId <= 0)
    throw new Error(`Could not load ${subject}.`);
  return `mission/${missionId}`;
}
