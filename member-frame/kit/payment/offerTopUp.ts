import { type AlertButton, bvAlert } from '../../../services/alert';
import { readDeposits } from '../../../services/balance';
import { isCode, Refused, refusalOf } from '../../../utils/reply';
import type { Navigate } from '../../../utils/routes';
import { within } from '../../../utils/within';

/** Nobody waits longer to read why something was refused. */
const PATIENCE_MS = 4_000;

const cents = (dollars: number): number => Math.round(dollars * 100);

/**
 * What My Deposits hold, where that is less than something costs in US dollars; none where it is
 * enough, or where nobody can tell.
 */
export async function tooLowFor(cost: number): Promise<number | undefined> {
  const deposits = await within(readDeposits(), PATIENCE_MS, undefined).catch(() => undefined);
  return deposits === undefined || cents(deposits) >= cents(cost) ? undefined : deposits;
}

/** Shows the way to the wallet, and back. */
export function offerTopUp(
  go: Navigate,
  deposits: number,
  why: string,
  otherwise: AlertButton = { text: 'Not now', style: 'cancel' },
): void {
  const there = `In My Deposits: $${deposits.toFixed(2)}`;
  bvAlert('Not enough money', [why, there].filter(Boolean).join('\n\n'), [
    otherwise,
    // The page for a top-up alone takes small sums only.
    { text: 'Add money', onPress: () => go('wallet') },
  ]);
}

/** How a server says that there is too little money, in words or by a code. */
const TOO_LITTLE = /not.enough|insufficient|too.low|top.up|add.money/i;

/**
 * Both for the `refused` of what is paid from there. More money mends no other refusal. `cost` is 0
 * where the page doesn't know it: then the server's words decide.
 */
export async function orTopUp(error: unknown, cost: number, go: Navigate): Promise<boolean> {
  // Nobody who has chosen not to play for money is asked for more of it.
  if (!(error instanceof Refused) || error.reply.code === 'excluded') return false;
  const said = refusalOf(error.reply) ?? error.message;
  if (said && !TOO_LITTLE.test(`${error.code} ${said}`)) return false;
  const deposits = await tooLowFor(cost || (said ? Number.POSITIVE_INFINITY : 0));
  if (deposits === undefined) return false;
  offerTopUp(go, deposits, isCode(said) ? '' : said);
  return true;
}
