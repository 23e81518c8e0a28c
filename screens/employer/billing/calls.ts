/*
 * Reads an employer's billing summary, history and invoices from the server and converts the raw
 * records into typed objects. The exported types are inferred from the converters, so a changed
 * field reaches the screens through the compiler.
 */
import { api } from '@/api/backend';
import { numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';
import { firstFilled, text } from '@/utils/json';
import { requireReply } from '@/utils/reply';

/** All amounts are in dollars. */
const toSummary = recordOf({
  balance: numberFrom('escrow_balance'),
  held: numberFrom('escrow_held'),
  released: numberFrom('escrow_released'),
  spent: numberFrom('total_spent'),
  activeTasks: numberFrom('active_tasks'),
  plan: textFrom('plan', 'Pay as you go'),
  nextInvoice: textFrom('next_invoice_date'),
});

export type BillingSummary = ReturnType<typeof toSummary>;

const toTransaction = recordOf({
  id: numberOr('id', 0),
  // Brings the type into the form used as a lookup key: "Escrow  Release" becomes
  // "escrow_release". An unfilled type counts as "payment".
  kind: ({ type }) => text(firstFilled(type, 'payment')).toLowerCase().replace(/\s+/g, '_'),
  name: textFrom('name'),
  date: textFrom(['date', 'create_date']),
  task: textFrom('task_name'),
  /** Negative for money that went out. */
  amount: numberFrom('amount'),
});

export type Transaction = ReturnType<typeof toTransaction>;

const toInvoice = recordOf({
  id: numberOr('id', 0),
  // An invoice whose name gives empty text is called by its number, such as "Invoice #12".
  name: ({ name, id }) => text(name) || `Invoice #${text(id)}`,
  date: textFrom('date'),
  amount: numberFrom('amount'),
  // The comparison is exact, so "Paid" or a missing state counts as unpaid.
  isPaid: ({ state }) => state === 'paid',
});

export type Invoice = ReturnType<typeof toInvoice>;

export const employerBilling = {
  summary: async () => {
    const reply = requireReply(await api.read('/api/employer/billing'));
    // An empty reply doesn't mean that the balance is 0.
    if (Object.keys(reply).length === 0) throw new Error('request_failed');
    return toSummary(reply);
  },
  history: async () =>
    rowsIn(await api.read('/api/employer/billing/history'), 'transactions').map(toTransaction),
  invoices: async () =>
    rowsIn(await api.read('/api/employer/billing/invoices'), 'invoices').map(toInvoice),
};
