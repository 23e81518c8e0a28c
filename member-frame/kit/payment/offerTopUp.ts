import { type AlertButton, bvAlert } from '@/services/alert';
import { readDeposits } from '@/services/balance';
import { isCode, Refused, refusalOf } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { withTimeout } from '@/utils/withTimeout';

/** Members shouldn't wait longer than this to read why something was refused. */
const PATIENCE_MS = 4_000;

const toCents = (dollars: number): number => Math.round(dollars * 100);

/**
 * Returns the balance of My Deposits if it is lower than `cost`, in US dollars. Returns undefined
 * if there is enough, or if the balance can't be loaded.
 */
export async function balanceBelow(cost: number): Promise<number | undefined> {
  const deposits = await withTimeout(readDeposits(), PATIENCE_MS, undefined).catch(() => undefined);
  return deposits === undefined || toCents(deposits) >= toCents(cost) ? undefined : deposits;
}

/** Tells the member that there is too little money, and offers to open the wallet. */
export function offerTopUp(
  go: Navigate,
  deposits: number,
  reason: string,
  otherButton: AlertButton = { text: 'Not now', style: 'cancel' },
): void {
  const balance = `In My Deposits: $${deposits.toFixed(2)}`;
  bvAlert('Not enough money', [reason, balance].filter(Boolean).join('\n\n'), [
    otherButton,
    // Opens the wallet and not the top-up page, which only takes small amounts.
    { text: 'Add money', onPress: () => go('wallet') },
  ]);
}

/** How servers say that there is too little money, in a sentence or a code. */
const TOO_LITTLE_MONEY = /not.enough|insufficient|too.low|top.up|add.money/i;

/**
 * For `onFailure` in `useAction`, if an action is paid from My Deposits. Offers a top-up if there
 * is too little money. Returns false for all other failures. `cost` is 0 if the page doesn't know
 * it: then the server's message decides.
 */
export async function offerTopUpIfShort(
  error: unknown,
  cost: number,
  go: Navigate,
): Promise<boolean> {
  // Members who have excluded themselves from paid games mustn't be asked for more money.
  if (!(error instanceof Refused) || error.reply.code === 'excluded') return false;
  const reason = refusalOf(error.reply) ?? error.message;
  if (reason && !TOO_LITTLE_MONEY.test(`${error.code} ${reason}`)) return false;
  const deposits = await balanceBelow(cost || (reason ? Number.POSITIVE_INFINITY : 0));
  if (deposits === undefined) return false;
  offerTopUp(go, deposits, isCode(reason) ? '' : reason);
  return true;
}
