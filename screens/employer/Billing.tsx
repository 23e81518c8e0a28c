/*
 * Loads an employer's billing summary, history and invoices when the screen opens, and shows one
 * of them at a time under tabs. The loads belong to the screen and not to a tab, so switching tabs
 * does not discard them. All lists share one pull-to-refresh built from the three loads.
 */
import { useState } from 'react';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { type AsyncState, pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import type { ScreenProps } from '@/utils/routes';
import { employerBilling } from './billing/calls';
import { Overview } from './billing/Overview';
import { InvoiceRow, TransactionRow } from './billing/rows';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * The const assertion keeps the keys as literals, and the tab state takes its type from them.
 */
const TABS = [
  { key: 'overview', label: 'Overview' },
  { key: 'history', label: 'History' },
  { key: 'invoices', label: 'Invoices' },
] as const;

const LOADING_TEXT = 'Loading billing...';

/** An employer's money: held for tasks, paid to workers, or returned. */
export default function EmployerBillingScreen({ onNavigate, onBack }: Props) {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('overview');
  const summary = useAsync(employerBilling.summary, [], { staysShown: true });
  const history = useAsync(employerBilling.history, [], { staysShown: true });
  const invoices = useAsync(employerBilling.invoices, [], { staysShown: true });
  const { refreshing, onRefresh } = pullToRefresh(summary, history, invoices);
  // Replaces just the refresh fields of a load, so each list keeps its own data and error while
  // the gesture covers all three. The comma in the type parameter is needed in a TSX file, where a
  // bare <T> would be read as an element.
  const withSharedRefresh = <T,>(load: AsyncState<T>) => ({
    ...load,
    refreshing,
    refresh: onRefresh,
  });
  // Overview is passed as the empty content of a List with no rows, so it shares the lists'
  // loading and pull-to-refresh handling. The summary's error is cleared so that List does not act
  // on it, and Overview gets the reload instead. The other two lists key a row by id and fall back
  // to its position, such as "at 2", when the id is empty.
  return (
    <MintPage title="Billing" onBack={onBack} scroll={false}>
      <Tabs value={tab} options={TABS} onChange={setTab} />
      {tab === 'overview' && (
        <List
          load={{ ...withSharedRefresh(summary), error: undefined }}
          rows={[]}
          keyOf={String}
          loadingText={LOADING_TEXT}
          empty={
            <Overview
              summary={summary.data}
              onRetry={summary.reload}
              onPost={() => onNavigate('post-task')}
            />
          }
        >
          {() => null}
        </List>
      )}
      {tab === 'history' && (
        <List
          load={withSharedRefresh(history)}
          rows={history.data}
          keyOf={({ id }, index) => id || `at ${index}`}
          loadingText={LOADING_TEXT}
          empty={{
            emoji: '📋',
            title: 'No billing history',
            hint: 'Escrow deposits, releases, and refunds will appear here.',
          }}
        >
          {(transaction) => <TransactionRow transaction={transaction} />}
        </List>
      )}
      {tab === 'invoices' && (
        <List
          load={withSharedRefresh(invoices)}
          rows={invoices.data}
          keyOf={({ id }, index) => id || `at ${index}`}
          loadingText={LOADING_TEXT}
          empty={{
            emoji: '🧾',
            title: 'No invoices yet',
            hint: 'Monthly invoices will appear here once you start using escrow.',
          }}
        >
          {(invoice) => <InvoiceRow invoice={invoice} />}
        </List>
      )}
    </MintPage>
  );
}
