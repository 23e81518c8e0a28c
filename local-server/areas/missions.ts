/*
 * Lets members raise money for a beneficiary until a last day, and pays it out less a fee. A
 * contribution begins as an M-Pesa prompt and becomes a gift only when its payment is reported as
 * paid, which books the money in the mission's own purse and adds it to the mission's gifts. The
 * organiser can release the money, and otherwise the catch-up step does so after the last day.
 * Both use the same payout, which sets releasedAt, and the state shown to members is worked out
 * from that time, the deadline and the clock.
 */
import { area, type Past } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { community } from '@/local-server/kernel/envelope';
import { newId } from '@/local-server/kernel/ids';
import { choiceParam, pathId, requiredText, textParam } from '@/local-server/kernel/params';
import { type MemberCall, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { codeFor } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { number } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { kenyanPhone } from '@/utils/phone';
import { serverTime } from '@/utils/time';
import { hasLeft } from './accounts';
import { isBlocked } from './chat/blocks';
import { balance, moveMoney } from './money';
import { notify, quoted } from './notifications';
import { addPayments } from './payments';
import { nameFor } from './people/members';

/** The ledger counts in cents. */
const CENTS = 100;
/**
 * In shillings, like all amounts here outside the ledger.
 */
const MIN_GIFT = 10;
/**
 * Limits single contributions as well as goals, since both are read by readShillings.
 */
const MAX_GOAL = 10_000_000;
/**
 * Only affects what is shown: the ledger is settled at the release, and the mission reads as
 * releasing for this long.
 */
const PAYOUT_MS = 8_000;

/** Money that members raise for somebody. */
interface Mission {
  id: number;
  organiserId: number;
  title: string;
  story: string;
  image: string;
  /**
   * At least 1, so the progress can be divided by it.
   */
  goalKes: number;
  /** "YYYY-MM-DD", the last day. */
  deadline: string;
  beneficiary: { name: string; phone: string };
  /**
   * Oldest first, with one entry for each contribution, so a member who gave twice appears twice.
   * The amount raised is the sum of these entries.
   */
  gifts: { userId: number; amountKes: number }[];
  /** When it was paid out, by the organiser or automatically at its end. */
  releasedAt?: number;
  /** Its last day is over, and the organiser was notified. */
  ended?: boolean;
}

declare module '@/local-server/kernel/world' {
  interface State {
    missions: Mission[];
  }
}

/**
 * The mission's id travels with the payment in its about field, so that onPaid can find the
 * mission again when the money arrives.
 */
const giftPayments = addPayments<{ missionId: number }>('mission', {
  onPaid(world, { userId, amount, about }) {
    const mission = missionById(world, about.missionId);
    // The mission was open when the prompt was sent, but it may have ended or been paid out since.
    // Refusing here, before addGift, keeps money out of a purse that was already emptied.
    refuseClosed(world, mission);
    addGift(world, mission, userId, amount);
  },
});

/**
 * Books the money and records the gift together. The fee is computed from the gifts and the payout
 * from the purse, so one without the other would make them disagree. A gift of 255 shillings is
 * 25,500 in the ledger.
 */
function addGift(world: World, mission: Mission, userId: number, amountKes: number): void {
  moveMoney(world, 'outside kes', `mission ${mission.id}`, amountKes * CENTS, 'Contribution');
  mission.gifts.push({ userId, amountKes });
}

/**
 * Used for missions that don't exist and for hidden ones alike, so the reply doesn't tell a
 * blocked member which of the two it is.
 */
const missionGone = () => new Refusal('mission_not_found', 'That mission is no longer available.');

/** Hides missions between members if one has blocked the other, except those that they gave to. */
const isShown = (world: World, { organiserId, gifts }: Mission, viewerId: number): boolean =>
  !isBlocked(world, organiserId, viewerId) || gifts.some(({ userId }) => userId === viewerId);

/**
 * Finds the mission in the path for a member who wants to see it or give to it. Releasing uses
 * missionById instead, because it lets only the organiser through anyway.
 */
function visibleMission({ world, caller, pathParams }: MemberCall): Mission {
  const mission = missionById(world, pathParams.id);
  if (!isShown(world, mission, caller.id)) throw missionGone();
  return mission;
}

function missionById(world: World, id: unknown): Mission {
  const mission = world.state.missions.find((one) => one.id === number(id));
  if (!mission) throw missionGone();
  return mission;
}

/**
 * The first moment after the last day, since the deadline itself still counts: for "2026-01-10" it
 * is the start of 11 January.
 */
const endOf = ({ deadline }: Mission): number => serverTime(deadline) + DAY;

const isOver = (world: World, mission: Mission) => endOf(mission) <= world.now();

/**
 * Runs twice for a contribution, before the prompt is sent and again when the payment arrives.
 */
function refuseClosed(world: World, mission: Mission): void {
  // The organiser of a mission can't pay it out after deleting their account.
  const isLost = hasLeft(world, mission.organiserId);
  if (mission.releasedAt !== undefined || isOver(world, mission) || isLost) {
    throw new Refusal('mission_closed', 'This mission no longer takes contributions.');
  }
}

const raisedBy = ({ gifts }: Mission) => gifts.reduce((sum, { amountKes }) => sum + amountKes, 0);

/**
 * A tenth of everything raised, rounded up to a whole shilling: 255 gives 26, and nothing raised
 * gives 0. It is taken from the total, not from each gift, so small gifts don't add up rounding.
 */
const feeOf = (mission: Mission): number => Math.ceil(raisedBy(mission) / 10);

function stateOf(world: World, mission: Mission): 'open' | 'closed' | 'releasing' | 'paid' {
  const { releasedAt } = mission;
  // A release takes priority over the deadline. A mission is closed when its last day is over but
  // no payout was made, which is how missions without contributions end.
  if (releasedAt === undefined) return isOver(world, mission) ? 'closed' : 'open';
  return world.now() < releasedAt + PAYOUT_MS ? 'releasing' : 'paid';
}

/**
 * Describes a mission as one member sees it, since names and isOrganiser depend on the viewer. The
 * fee and the payout read 0 while the mission is open, because further gifts would still change
 * them.
 */
function missionReply(world: World, viewerId: number, mission: Mission) {
  const raisedKes = raisedBy(mission);
  const state = stateOf(world, mission);
  const feeKes = feeOf(mission);
  const { name } = mission.beneficiary;
  const nameOf = (userId: number) => nameFor(world, userId, viewerId);
  return {
    id: mission.id,
    title: mission.title,
    story: mission.story,
    image: mission.image,
    organiserName: nameOf(mission.organiserId),
    state,
    raisedKes,
    goalKes: mission.goalKes,
    progressPct: Math.floor((raisedKes / mission.goalKes) * 100),
    contributorCount: new Set(mission.gifts.map(({ userId }) => userId)).size,
    deadline: mission.deadline,
    beneficiaryName: name,
    feeKes: state === 'open' ? 0 : feeKes,
    payoutKes: state === 'open' ? 0 : raisedKes - feeKes,
    payoutReceipt: state === 'paid' ? receiptOf(mission) : '',
    contributors: mission.gifts
      .map(({ userId, amountKes }) => ({ name: nameOf(userId), amountKes }))
      .reverse(),
    isOrganiser: mission.organiserId === viewerId,
    statements:
      state === 'open'
        ? [
            {
              key: 'beneficiary',
              text: `The money, minus a fee of 10%, is sent to ${quoted(name)} by M-Pesa.`,
            },
            { key: 'no_refund', text: 'A contribution cannot be taken back or refunded.' },
            {
              key: 'unverified',
              text: 'Brivano has not verified this mission. Only give to people you know and trust.',
            },
          ]
        : [],
  };
}

/** Sends the beneficiary the money, less the fee, and notifies the contributors. */
function payOutMission(world: World, mission: Mission, at: number): void {
  // The fee has to leave the purse first, because the payout then takes whatever is left. With 255
  // shillings raised, 2,600 of 25,500 cents go to the fees and 22,900 to the beneficiary.
  const fee = feeOf(mission) * CENTS;
  const purse = `mission ${mission.id}` as const;
  moveMoney(world, purse, 'fees kes', fee, 'Fee of a mission');
  moveMoney(world, purse, 'outside kes', balance(world, purse), 'Payout of a mission');
  // From here on the mission refuses contributions and can't be released again. The time is passed
  // in, because an automatic payout is dated to the end of the mission.
  mission.releasedAt = at;
  // Someone who gave several times is notified once, and an organiser who gave to their own
  // mission isn't notified as a supporter.
  const givers = new Set(mission.gifts.map(({ userId }) => userId));
  givers.delete(mission.organiserId);
  for (const id of givers) notifyOfEnd(world, mission, id, 'A mission you supported was paid out');
}

/**
 * Tells one member how the mission ended, with the amount after the fee: 3,000 raised gives “KSh
 * 2,700”. The same words serve a mission that raised nothing.
 */
function notifyOfEnd(world: World, mission: Mission, userId: number, title: string): void {
  const raised = raisedBy(mission);
  const payout = `KSh ${(raised - feeOf(mission)).toLocaleString('en')}`;
  const outcome = raised
    ? `${payout} went to ${quoted(mission.beneficiary.name)}.`
    : 'Nothing was raised.';
  const page = { url: `/community-mission?id=${mission.id}` };
  notify(world, userId, 'system', title, `${quoted(mission.title)}: ${outcome}`, page);
}

/** Ends missions after their last day, and pays them out. */
function endDueMissions(world: World): void {
  for (const mission of world.state.missions) {
    // Skips missions that the organiser has already released, so they are neither paid out nor
    // announced a second time.
    if (mission.ended || mission.releasedAt !== undefined || !isOver(world, mission)) continue;
    // Needed besides releasedAt: a mission without gifts is never paid out, and without this mark
    // its organiser would be notified at every catch-up.
    mission.ended = true;
    // Dated to the end of the last day, not to now. If the catch-up runs more than eight seconds
    // later, the mission goes straight to paid.
    if (raisedBy(mission) > 0) payOutMission(world, mission, endOf(mission));
    notifyOfEnd(world, mission, mission.organiserId, 'Your mission has ended');
  }
}

/**
 * Computed from the mission's id whenever it is shown, so the mission needs no field for it.
 */
const receiptOf = ({ id }: Mission): string => `R${codeFor(`payout ${id}`, 9)}`;

/** Reads a whole number of shillings within sensible limits. */
function readShillings(value: unknown, min: number): number {
  // A value that isn't a whole number fails the integer check, so 10.5 and NaN are refused like
  // amounts that are too small or too large.
  const amount = number(value);
  if (!Number.isInteger(amount) || amount < min || amount > MAX_GOAL) {
    throw new Refusal('invalid_amount', `Enter a whole amount of at least KSh ${min}.`);
  }
  return amount;
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/missions': community(({ world, caller }, params) => {
    // A missing or empty scope means the caller's own missions, and any other value has to be one
    // of the two listed.
    const scope = params.scope ? choiceParam(params, 'scope', ['mine', 'open']) : 'mine';
    const query = textParam(params, 'q', 200).toLowerCase();
    // An empty search text is contained in every title, so it filters nothing out. The scope
    // “open” leaves out missions that are over or released, while “mine” keeps them.
    const missions = world.state.missions.filter((mission) => {
      const isInScope =
        scope === 'mine' ? mission.organiserId === caller.id : stateOf(world, mission) === 'open';
      return (
        isInScope &&
        isShown(world, mission, caller.id) &&
        mission.title.toLowerCase().includes(query)
      );
    });
    // Missions are stored in the order they were created, and reversing puts the newest first. It
    // turns around the new array from map, not the stored list.
    return {
      missions: missions.map((mission) => missionReply(world, caller.id, mission)).reverse(),
    };
  }),

  '/api/v1/community/mission/create': community(({ world, caller }, params) => {
    const deadline = requiredText(params, 'deadline', 10);
    const lastDay = serverTime(deadline);
    // Today is accepted as the last day as long as it isn't over. The condition is written as a
    // negated whole so that a date that reads as NaN is refused too, because both comparisons are
    // then false.
    if (!(lastDay + DAY > world.now() && lastDay < world.now() + 366 * DAY)) {
      throw new Refusal('invalid_deadline', 'Choose a last day within the next year.');
    }
    const phone = kenyanPhone(textParam(params, 'beneficiary_phone', MAX_LENGTHS.phone));
    if (!phone) {
      throw new Refusal('invalid_phone', 'Enter an M-Pesa number, such as 0712 345 678.');
    }
    // The title, the goal and the beneficiary's name are checked while this object is built. A
    // refusal there leaves the list of missions unchanged, because the push comes after it.
    const mission: Mission = {
      id: newId(world),
      organiserId: caller.id,
      title: requiredText(params, 'title', MAX_LENGTHS.title),
      story: textParam(params, 'story', MAX_LENGTHS.story),
      image: '',
      goalKes: readShillings(params.goal_kes, 1),
      deadline,
      beneficiary: { name: requiredText(params, 'beneficiary_name', MAX_LENGTHS.name), phone },
      gifts: [],
    };
    world.state.missions.push(mission);
    return missionReply(world, caller.id, mission);
  }),

  '/api/v1/community/mission/:id': community((call) => {
    return missionReply(call.world, call.caller.id, visibleMission(call));
  }),

  '/api/v1/community/mission/:id/contribute': community((call, params) => {
    const { world, caller } = call;
    const mission = visibleMission(call);
    // Checked before the prompt, so nobody is asked to pay for a mission that no longer takes
    // money.
    refuseClosed(world, mission);
    // Only the boolean true counts, so a text such as "true" is refused.
    if (params.acknowledged !== true) {
      throw new Refusal('not_acknowledged', 'Read what you need to know before giving.');
    }
    // This only asks for the money. The gift is added in onPaid, so the amount raised doesn't
    // change yet.
    const { id, phone } = giftPayments.sendPrompt(world, caller.id, {
      phone: textParam(params, 'phone', MAX_LENGTHS.phone),
      amount: readShillings(params.amount_kes, MIN_GIFT),
      what: quoted(mission.title),
      about: { missionId: mission.id },
    });
    return { contributionId: id, message: `We sent an M-Pesa request to +${phone}.` };
  }),

  '/api/v1/community/mission/contribution/:id': community(({ world, caller, pathParams }) => {
    const { state, amount, about, message } = giftPayments.check(
      world,
      caller.id,
      pathId(pathParams),
    );
    // The amount raised is read after the check, so it includes a gift that was booked during it.
    // A state of paid is called confirmed here, because paid describes a mission that was paid
    // out.
    return {
      state: state === 'paid' ? 'confirmed' : state,
      amountKes: amount,
      missionRaisedKes: raisedBy(missionById(world, about.missionId)),
      failureReason: message,
    };
  }),

  '/api/v1/community/mission/:id/release': community(({ world, caller, pathParams }) => {
    const mission = missionById(world, pathParams.id);
    if (mission.organiserId !== caller.id) {
      throw new Refusal(
        'not_organiser',
        'Only the person who started this mission can pay it out.',
      );
    }
    // The gifts stay on the mission after a payout while its purse is empty, so a second run would
    // charge the fee again.
    if (mission.releasedAt !== undefined) {
      throw new Refusal('already_released', 'This mission has already been paid out.');
    }
    if (raisedBy(mission) === 0) {
      throw new Refusal('nothing_raised', 'Nothing has been raised yet.');
    }
    // Dated to now, so the reply below already shows the mission as releasing, with its fee and
    // payout but no receipt yet.
    payOutMission(world, mission, world.now());
    return missionReply(world, caller.id, mission);
  }),
};

function seedMissions(now: number): Mission[] {
  // Gives a UTC date relative to the start of the world, so the seeded missions are open at first
  // whatever the day is.
  const dateIn = (days: number) => new Date(now + days * DAY).toISOString().slice(0, 10);
  return [
    {
      id: 901,
      organiserId: 11,
      title: 'School fees for Baraka',
      story:
        'Baraka passed for Form One with 389 marks. His mother sells vegetables in Kawangware.',
      image: '',
      goalKes: 45_000,
      deadline: dateIn(18),
      beneficiary: { name: 'Beatrice Akinyi', phone: '254712000901' },
      gifts: [],
    },
    {
      id: 902,
      organiserId: 12,
      title: 'A new net for the Dunga fishers',
      story: '',
      image: '/media/beach.webp',
      goalKes: 12_000,
      deadline: dateIn(5),
      beneficiary: { name: 'Collins Ouma', phone: '254712000902' },
      gifts: [],
    },
  ];
}

/**
 * Past contributions go through addGift as well, so the purses hold the money of the seeded gifts.
 * That is why the seeded missions start with empty lists.
 */
const pastGift = (daysAgo: number, id: number, userId: number, amountKes: number): Past => [
  daysAgo,
  (world) => addGift(world, missionById(world, id), userId, amountKes),
];

export default area({
  // The missions must exist before the past gifts are added, because missionById refuses an
  // unknown id.
  seed: (now) => ({ missions: seedMissions(now) }),
  past: [
    pastGift(9, 901, 101, 2_000),
    pastGift(8, 901, 103, 500),
    pastGift(4, 901, 12, 1_500),
    pastGift(2, 901, 112, 10_000),
    pastGift(2, 902, 106, 3_000),
  ],
  rpcRoutes,
  catchUp: endDueMissions,
});
