/*
 * Sorts withdrawals for the history's filters and the totals. Every key but 'all' is compared with
 * the state itself, so both must be spelt alike.
 */
import type { MerchantPayout } from '@/screens/merchant/calls';

export const FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'pending', label: 'Processing' },
  { key: 'paid', label: 'Paid' },
  { key: 'failed', label: 'Not sent' },
] as const;

export type Filter = (typeof FILTERS)[number]['key'];

export const filterWithdrawals = ({ withdrawals }: MerchantPayout, filter: Filter) =>
  withdrawals.filter(({ state }) => filter === 'all' || state === filter);
