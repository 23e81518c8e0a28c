/*
 * Lets members send diamonds to each other, with a claim step in between. A send takes the amount
 * from the sender at once and stores a pending transfer in `world.state.diamonds.transfers`. From
 * there a claim credits the recipient with the amount less the fee, a cancel hands the sender's
 * diamonds back, or the transfer expires. Claim and cancel both fetch the transfer through
 * `pendingTransfer`, which settles the diamonds before it checks the state. Replies about
 * transfers come from `transferReply`, which describes them from the caller's side.
 */
import { area } from '@/local-server/kernel/area';
import { DAY, HOUR, kenyanDay } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import {
  choiceParam,
  idParam,
  numberParam,
  pageParams,
  requiredText,
  textParam,
} from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { kenyanPhone } from '@/utils/phone';
import { pluralize } from '@/utils/pluralize';
import { toServerTime } from '@/utils/time';
import { accountById, sampleAccount } from './accounts';
import {
  addDiamonds,
  balanceOf,
  remainingEntryOf,
  returnDiamonds,
  settleDiamonds,
  type Transfer,
  takeDiamonds,
} from './diamonds';
import { deleteNotifications, notify, removeDeadline } from './notifications';
import { limitLookups, reachableMember } from './people/members';

/**
 * Amounts are in diamonds, and both limits can be sent themselves. `windowDays` applies when a
 * send names no expiry, so it has to be one of `windows`, or such a send would be refused.
 */
export const POLICY = {
  minAmount: 5,
  maxAmount: 500,
  dailyMax: 1_000,
  feePct: 5,
  windowDays: 7,
  windows: [1, 3, 7, 14, 30],
  archiveDays: 30,
} as const;

/**
 * Returns how many diamonds the member can still send today, in Kenyan time. Cancelled transfers
 * don't count.
 */
function remainingToday(world: World, userId: number): number {
  // Compares calendar days, not the last 24 hours, so the whole allowance is back as soon as the
  // Kenyan day changes.
  const today = kenyanDay(world.now());
  // Sums the full amounts, fees included. Expired transfers still use up the allowance of the day
  // they were sent.
  const sentToday = world.state.diamonds.transfers
    .filter((one) => one.fromId === userId && one.state !== 'cancelled')
    .filter((one) => kenyanDay(one.createdAt) === today)
    .reduce((total, one) => total + one.amount, 0);
  // After sends of 500 and 300, 200 remain. `sendDiamonds` doesn't check the limit itself, so the
  // sum could pass it; the result is then 0, not a negative number.
  return Math.max(0, POLICY.dailyMax - sentToday);
}

/** Finds a member by their complete email address or phone number. */
function findMember(world: World, sender: Account, query: string): Account | undefined {
  // Runs before the search, so that it also applies to queries that find nobody.
  limitLookups(world, sender.id);
  // The query is put in lowercase but the stored address is compared as it is, so accounts must
  // hold their email in lowercase to be found.
  const email = query.toLowerCase();
  // An “@” decides which of the two is compared. A query with neither an “@” nor a usable phone
  // number matches nobody.
  const phone = kenyanPhone(query);
  return world.state.accounts.accounts.find((account) =>
    email.includes('@') ? account.email === email : phone && account.phone === phone,
  );
}

/**
 * Turns the result of a search into an account that may receive diamonds, or throws. The lookup
 * and the send share it, so both apply the same rules.
 */
function requireRecipient(world: World, sender: Account, person: Account | undefined): Account {
  // Someone who doesn't exist and someone the sender can't reach get the same refusal, so the
  // reply doesn't tell them apart.
  if (!person || !reachableMember(world, person.id, sender.id))
    throw new Refusal('member_not_found');
  if (person.id === sender.id) throw new Refusal('self_transfer');
  if (person.isSystem) throw new Refusal('recipient_not_eligible');
  return person;
}

const DIRECTIONS = ['all', 'received', 'sent'] as const;

/**
 * What the sender chose. The `amount` includes the fee, and `key` identifies the request, so that
 * a repeat finds the same transfer.
 */
interface TransferDetails {
  amount: number;
  key: string;
  note: string;
  days: number;
}

/**
 * Takes the diamonds from the sender at once, and holds them until the other member claims them.
 */
function sendDiamonds(
  world: World,
  sender: Account,
  receiver: Account,
  details: TransferDetails,
): Transfer {
  const { amount, key, note, days } = details;
  const now = world.now();
  // Comes before the transfer is stored, so a failure here leaves no transfer behind. The parts
  // are kept on the transfer because a cancel passes them to `returnDiamonds`.
  const parts = takeDiamonds(world, sender.id, amount, `Sent to ${receiver.name}`);
  // The fee comes out of the amount, not on top of it, and is rounded to whole diamonds: 20 cost a
  // fee of 1, so 19 arrive, while 5 cost nothing, as 0.25 rounds to 0.
  const transfer: Transfer = {
    id: newId(world),
    key,
    fromId: sender.id,
    toId: receiver.id,
    amount,
    fee: Math.round((POLICY.feePct / 100) * amount),
    note,
    state: 'pending',
    createdAt: now,
    expiresAt: now + days * DAY,
    archivedAmount: 0,
    parts,
  };
  world.state.diamonds.transfers.push(transfer);
  const body = `Claim them within ${pluralize(days, 'day')}.`;
  // Names the amount after the fee, which is what a claim adds. `about` links the notification to
  // the transfer: a cancel finds it by this id to delete it, and a claim passes the same id to
  // `removeDeadline`.
  notify(
    world,
    receiver.id,
    'diamond',
    `${sender.name} sent you ${amount - transfer.fee} diamonds`,
    body,
    {
      switchNames: ['notif_gifts'],
      dueAt: transfer.expiresAt,
      about: transfer.id,
    },
  );
  return transfer;
}

/**
 * The member must be the sender or the recipient: anyone who isn't the sender is treated as the
 * recipient, and would be told that they can claim.
 */
function transferReply(world: World, userId: number, transfer: Transfer) {
  const isSent = transfer.fromId === userId;
  const now = world.now();
  const isPending = transfer.state === 'pending';
  // Rounds to the nearest hour: 90 minutes give 2, and 20 minutes give 0 although the transfer can
  // still be claimed. Past times give 0 too.
  const hoursUntil = (until: number) => Math.max(0, Math.round((until - now) / HOUR));
  // Steps that haven't happened, such as the claim of a pending transfer, become an empty text.
  const timeText = (at?: number) => (at === undefined ? '' : toServerTime(at));
  const archiveAt = remainingEntryOf(world, transfer)?.endsAt;
  return {
    id: transfer.id,
    reference: `DT-${transfer.id}`,
    direction: isSent ? 'sent' : 'received',
    counterparty_name: accountById(world, isSent ? transfer.toId : transfer.fromId)?.name ?? '',
    amount: transfer.amount,
    fee: transfer.fee,
    net_amount: transfer.amount - transfer.fee,
    note: transfer.note,
    state: transfer.state,
    created_at: timeText(transfer.createdAt),
    expires_at: timeText(transfer.expiresAt),
    claimed_at: timeText(transfer.claimedAt),
    returned_at: timeText(transfer.returnedAt),
    hours_left: isPending ? hoursUntil(transfer.expiresAt) : 0,
    can_claim: isPending && !isSent,
    can_cancel: isPending && isSent,
    archive_at: timeText(archiveAt),
    archive_hours_left: archiveAt ? hoursUntil(archiveAt) : 0,
    archived_at: timeText(transfer.archivedAt),
    archived_amount: transfer.archivedAmount,
  };
}

/**
 * Returns a pending transfer. Throws if the member is not its sender (`fromId`) or recipient
 * (`toId`).
 */
function pendingTransfer(
  world: World,
  id: number,
  userId: number,
  role: 'fromId' | 'toId',
): Transfer {
  // Comes before the search, so that the checks below see the current state and not one that time
  // has overtaken.
  settleDiamonds(world);
  const transfer = world.state.diamonds.transfers.find((one) => one.id === id);
  if (!transfer) throw new Refusal('transfer_not_found');
  // Checked before the state, so that members who have no part in a transfer don't learn what
  // became of it.
  if (transfer[role] !== userId) throw new Refusal('not_your_transfer');
  // Expiry has its own refusal; claimed and cancelled transfers share the next one.
  if (transfer.state === 'expired') throw new Refusal('transfer_expired');
  if (transfer.state !== 'pending') throw new Refusal('transfer_not_pending');
  return transfer;
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/diamonds/policy': member(({ world, caller }) => {
    // Comes before the count, because it also ends expired transfers, which would otherwise still
    // be counted as pending.
    const { earned } = balanceOf(world, caller.id);
    const incomingTransfers = world.state.diamonds.transfers.filter(
      (one) => one.toId === caller.id && one.state === 'pending',
    );
    return {
      success: true,
      enabled: true,
      min_amount: POLICY.minAmount,
      max_amount: POLICY.maxAmount,
      fee_pct: POLICY.feePct,
      default_expiry_days: POLICY.windowDays,
      max_expiry_days: Math.max(...POLICY.windows),
      expiry_options: POLICY.windows,
      archive_days: POLICY.archiveDays,
      sendable_balance: earned,
      remaining_today: remainingToday(world, caller.id),
      pending_incoming: incomingTransfers.length,
    };
  }),

  '/api/v1/diamonds/lookup': member(({ world, caller }, params) => {
    const query = requiredText(params, 'query', 200);
    const person = requireRecipient(world, caller, findMember(world, caller, query));
    // The same test as in `findMember`, so the reply names the contact that was really compared,
    // and shows only that one. For example, 254712345678 becomes +2547•••••678.
    const isByEmail = query.includes('@');
    const [name = '', host = ''] = person.email.split('@');
    return {
      success: true,
      member: {
        user_id: person.id,
        name: person.name,
        matched_by: isByEmail ? 'email' : 'phone',
        masked_contact: isByEmail
          ? `${name.slice(0, 2)}•••@${host}`
          : `+${person.phone.slice(0, 4)}•••••${person.phone.slice(-3)}`,
      },
    };
  }),

  '/api/v1/diamonds/send': member(({ world, caller }, params) => {
    const key = requiredText(params, 'idempotency_key', 200);
    // A missing amount becomes 0, which the minimum then refuses.
    const amount = numberParam(params, 'amount') ?? 0;
    const note = textParam(params, 'note', 140);
    const days = numberParam(params, 'expiry_days') ?? POLICY.windowDays;
    const toId = idParam(params, 'recipient_id');
    const query = textParam(params, 'query', 200);
    const reply = (transfer: Transfer) => {
      // Comes first, because `balanceOf` also ends transfers that have expired.
      const { earned } = balanceOf(world, caller.id);
      return {
        success: true,
        transfer: transferReply(world, caller.id, transfer),
        new_balance: earned,
      };
    };
    // A repeated request gets the stored transfer, whatever its state is now, and takes no
    // diamonds again. This comes before the checks, since the first request may have used up the
    // daily limit and the repeat would then be refused. Keys only need to be unique for each
    // sender.
    const existing = world.state.diamonds.transfers.find(
      (one) => one.fromId === caller.id && one.key === key,
    );
    if (existing) return reply(existing);

    // An id wins over a query, which is only searched when there is no id.
    const person = toId ? accountById(world, toId) : findMember(world, caller, query);
    const receiver = requireRecipient(world, caller, person);
    if (!Number.isInteger(amount)) throw new Refusal('invalid_params', 'Send whole diamonds.');
    if (amount < POLICY.minAmount) throw new Refusal('below_minimum');
    if (amount > POLICY.maxAmount) throw new Refusal('above_maximum');
    if (amount > remainingToday(world, caller.id)) throw new Refusal('daily_cap_reached');
    // Only the listed windows are accepted: 5 days are refused, although 30 are allowed.
    if (!POLICY.windows.some((window) => window === days)) throw new Refusal('invalid_expiry');
    return reply(sendDiamonds(world, caller, receiver, { amount, key, note, days }));
  }),

  '/api/v1/diamonds/transfers': member(({ world, caller }, params) => {
    const direction = params.direction ? choiceParam(params, 'direction', DIRECTIONS) : 'all';
    const { offset, limit } = pageParams(params, 50);
    settleDiamonds(world);
    // Sorting is done on the filtered copy, so the stored list keeps its order. The id decides
    // between transfers of the same moment, which keeps pages stable.
    const ownTransfers = world.state.diamonds.transfers
      .filter(
        ({ fromId, toId }) =>
          (direction !== 'received' && fromId === caller.id) ||
          (direction !== 'sent' && toId === caller.id),
      )
      .sort((a, b) => b.createdAt - a.createdAt || b.id - a.id);
    const page = ownTransfers.slice(offset, offset + limit);
    return {
      success: true,
      transfers: page.map((transfer) => transferReply(world, caller.id, transfer)),
    };
  }),

  '/api/v1/diamonds/claim': member(({ world, caller }, params) => {
    const transfer = pendingTransfer(world, idParam(params, 'transfer_id'), caller.id, 'toId');
    const senderName = accountById(world, transfer.fromId)?.name ?? 'a member';
    const claimedAmount = transfer.amount - transfer.fee;
    // Counted from the claim, not from the day the transfer was sent.
    const endsAt = world.now() + POLICY.archiveDays * DAY;
    const details = { endsAt, transferId: transfer.id };
    addDiamonds(world, caller.id, claimedAmount, `From ${senderName}`, details);
    // Changes the stored transfer itself, so a second claim or a late cancel is refused by
    // `pendingTransfer`.
    Object.assign(transfer, { state: 'claimed', claimedAt: world.now() });
    removeDeadline(world, transfer.id);
    return {
      success: true,
      transfer: transferReply(world, caller.id, transfer),
      claimed: claimedAmount,
      new_balance: balanceOf(world, caller.id).total,
    };
  }),

  '/api/v1/diamonds/cancel': member(({ world, caller }, params) => {
    const transfer = pendingTransfer(world, idParam(params, 'transfer_id'), caller.id, 'fromId');
    // Returns everything that was taken, including the fee. Once the state is 'cancelled', the
    // amount no longer counts towards the daily limit either.
    returnDiamonds(world, caller.id, transfer.parts, 'Transfer cancelled', transfer.createdAt);
    Object.assign(transfer, { state: 'cancelled', returnedAt: world.now() });
    // The recipient has nothing left to claim, so the notification goes completely, while a claim
    // only removes its deadline.
    deleteNotifications(world, transfer.toId, ({ about }) => about === transfer.id);
    return {
      success: true,
      transfer: transferReply(world, caller.id, transfer),
      returned: transfer.amount,
      new_balance: balanceOf(world, caller.id).total,
    };
  }),
};

/** A gift that the first account can claim. */
function sendSampleGift(world: World): void {
  // Goes straight to `sendDiamonds`, without the checks of the route, so these values have to keep
  // to `POLICY` themselves.
  const details = { amount: 20, key: 'seed', note: 'For the tickets. Asante!', days: 7 };
  sendDiamonds(world, sampleAccount(world, 'friend'), sampleAccount(world, 'member'), details);
}

export default area({ past: [[0.3, sendSampleGift]], rpcRoutes });
