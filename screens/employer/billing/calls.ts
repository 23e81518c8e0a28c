import { api } from '../../../api/backend';
import { count, countOr, recordOf, words } from '../../../api/fields';
import { rowsIn } from '../../../member-frame/data/unwrap';
import { filled, text } from '../../../utils/json';
import { requireReply } from '../../../utils/reply';

/** All amounts are in dollars. */
const toSummary = recordOf({
  balance: count('escrow_balance'),
  held: count('escrow_held'),
  released: count('escrow_released'),
  spent: count('total_spent'),
  activeTasks: count('active_tasks'),
  plan: words('plan', 'Pay as you go'),
  nextInvoice: words('next_invoice_date'),
});

export type BillingSummary = ReturnType<typeof toSummary>;

const toTransaction = recordOf({
  id: countOr('id', 0),
  kind: ({ type }) => text(filled(type, 'payment')).toLowerCase().replace(/\s+/g, '_'),
  name: words('name'),
  date: words(['date', 'create_date']),
  task: words('task_name'),
  /** Negative for money that went out. */
  amount: count('amount'),
});

export type Transaction = ReturnType<typeof toTransaction>;

const toInvoice = recordOf({
  id: countOr('id', 0),
  name: ({ name, id }) => text(name) || `Invoice #${text(id)}`,
  date: words('date'),
  amount: count('amount'),
  isPaid: ({ state }) => state === 'paid',
});

export type Invoice = ReturnType<typeof toInvoice>;

export const employerBilling = {
  summary: async () => {
    const sent = requireReply(await api.read('/api/employer/billing'));
    // An empty reply doesn't mean that the balance is 0.
    if (Object.keys(sent).length === 0) throw new Error('request_failed');
    return toSummary(sent);
  },
  history: async () =>
    rowsIn(await api.read('/api/employer/billing/history'), 'transactions').map(toTransaction),
  invoices: async () =>
    rowsIn(await api.read('/api/employer/billing/invoices'), 'invoices').map(toInvoice),
};
