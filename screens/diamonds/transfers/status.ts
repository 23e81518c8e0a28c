/*
 * Turns the state of a transfer into words: a short badge, a sentence for the member, and a check
 * for diamonds that are about to be archived. The sentence depends on both the state and the side
 * the member is on, and all remaining times go through `timeLeft` so that they round alike. An
 * unknown state still gets a grey badge but an empty sentence.
 */
import type { DiamondTransfer } from '@/member-frame/data/diamonds';
import type { BadgeTone } from '@/member-frame/kit';
import { formatCount } from '@/utils/currency';
import { shortDate } from '@/utils/dates';
import { lookUp } from '@/utils/lookUp';
import { pluralize } from '@/utils/pluralize';
import { serverTime } from '@/utils/time';

/**
 * The keys are the state names as they come with a transfer. `statusDetail` switches on the same
 * names, so a new state needs an entry in both places.
 */
const PILLS: Readonly<Record<string, { label: string; tone: BadgeTone }>> = {
  pending: { label: 'Waiting to be claimed', tone: 'orange' },
  claimed: { label: 'Claimed', tone: 'green' },
  archived: { label: 'Archived — unused', tone: 'blue' },
  expired: { label: 'Expired — returned', tone: 'grey' },
  cancelled: { label: 'Cancelled — returned', tone: 'grey' },
};

/** Returns the label of a state. An unknown state is shown by its own name. */
export function pillOf(state: string): { label: string; tone: BadgeTone } {
  return lookUp(PILLS, state) ?? { label: state, tone: 'grey' };
}

/**
 * `||` and not `??`, because an empty text from `shortDate` has to become the dash too.
 */
export const dateOf = (time: string): string => shortDate(serverTime(time)) || '—';

/** Returns what the state means for the member, and what happens next. */
export function statusDetail(transfer: DiamondTransfer): string {
  const { state, direction, counterpartyName: name, archiveAt } = transfer;
  const amount = formatCount(transfer.amount);
  const isReceived = direction === 'received';
  // Both dates are worked out whatever the state is, though only the returned and archived
  // sentences use them.
  const returnedDate = dateOf(transfer.returnedAt);
  const archivedDate = dateOf(transfer.archivedAt);
  switch (state) {
    case 'pending': {
      const timeLeftText = timeLeft(transfer.hoursLeft);
      return isReceived
        ? `Claim within ${timeLeftText} or it goes back to ${name}.`
        : `Returns to you in ${timeLeftText} if ${name} does not claim.`;
    }
    case 'claimed':
      // The sender's answer comes first, so what follows concerns only the recipient.
      if (!isReceived) return `${name} claimed these on ${dateOf(transfer.claimedAt)}.`;
      // With an archive date the recipient is told how long the diamonds can still be used.
      // Without one there is no deadline to name, so the claim date is shown.
      return archiveAt
        ? `In your wallet. Use them within ${timeLeft(transfer.archiveHoursLeft)} or they are archived.`
        : `You claimed these on ${dateOf(transfer.claimedAt)}.`;
    case 'archived':
      return isReceived
        ? `Not used in time. ${formatCount(transfer.archivedAmount)} diamonds were archived on ${archivedDate} — still yours to see, no longer spendable.`
        : `${name} claimed these but did not use them. They were archived on ${archivedDate}.`;
    case 'expired':
      return isReceived
        ? `Not claimed in time — returned to ${name}.`
        : `${name} did not claim. All ${amount} came back to you on ${returnedDate}.`;
    case 'cancelled':
      return isReceived
        ? `${name} cancelled this transfer.`
        : `You cancelled this. All ${amount} came back on ${returnedDate}.`;
    default:
      return '';
  }
}

/**
 * Rounds down, so that the member is never promised more time than is left: 71 hours give "2 days"
 * and 47 give "1 day". Zero or less gives "less than an hour".
 */
function timeLeft(hours: number): string {
  // Starting at 48 means that the number here is at least 2, so the plural is always right.
  if (hours >= 48) return `${Math.floor(hours / 24)} days`;
  if (hours >= 24) return '1 day';
  return hours > 0 ? pluralize(hours, 'hour') : 'less than an hour';
}

/**
 * 7 days of 24 hours. The limit is inclusive: 168 hours left counts as soon, 169 does not, and
 * neither does 0.
 */
const WEEK_HOURS = 168;

/** Whether the member will lose received diamonds within a week. */
export const isArchivedSoon = (transfer: DiamondTransfer): boolean =>
  transfer.direction === 'received' &&
  transfer.state === 'claimed' &&
  transfer.archiveHoursLeft > 0 &&
  transfer.archiveHoursLeft <= WEEK_HOURS;
