/*
 * Loads five sets of figures side by side and shows them under three tabs. Nothing but a loading
 * state appears until all five have finished once; after that, reloads leave the tabs in place.
 * One pull refreshes all five, whichever tab is open. A refusal of access replaces the whole page.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import { Chip, EmptyState, LoadingState, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { AgentsTab } from './panel/AgentsTab';
import { CoinsTab } from './panel/CoinsTab';
import { OverviewTab } from './panel/OverviewTab';

/**
 * The keys are also the type of the `tab` state, so a new tab needs an entry here and a branch in
 * the page below.
 */
const TABS = [
  { key: 'overview', label: 'Overview' },
  { key: 'coins', label: 'Coin Economy' },
  { key: 'agents', label: 'Host Mobilization' },
] as const;

/** The figures of the older economy, and its agents, for operators. */
export default function OperatorPanelScreen() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('overview');
  const operations = useAsync(() => api.getAdminAnalytics(), []);
  const coins = useAsync(() => api.getAdminCoins(), []);
  const agents = useAsync(() => api.getAdminAgents(), []);
  const payout = useAsync(() => api.getAdminRtp(), []);
  const installs = useAsync(() => api.getAdminPwaStats(), []);
  // `isReady` turns true when none of these is loading, and `useLastDefined` then keeps it true
  // during later loads.
  const loads = [operations, coins, agents, payout, installs];
  // Later loads must not remove the form for an agent.
  const isReady = useLastDefined(loads.some(({ loading }) => loading) ? undefined : true) ?? false;
  // Comes before the loading state, so a refusal shows as soon as either load reports it, without
  // waiting for the rest.
  if ([operations, coins].some(({ data }) => data?.error === 'access_denied')) {
    return (
      <MintPage centred>
        <EmptyState
          emoji="🔒"
          title="Access Denied"
          hint="Admin panel is restricted to platform operators."
        />
      </MintPage>
    );
  }
  // If a load fails, the earlier figures stay.
  const refresh = { ...pullToRefresh(...loads), outdated: loads.some(({ error }) => error) };
  // Built once for all tabs, because `AgentsTab` takes the row as a prop and places it itself.
  const tabs = (
    <Row style={{ flexWrap: 'wrap', marginRight: -8, marginBottom: 6 }}>
      {TABS.map(({ key, label }) => (
        <Chip key={key} label={label} selected={key === tab} onPress={() => setTab(key)} />
      ))}
    </Row>
  );
  // The page stops scrolling on the agents tab once ready, and that tab is handed `refresh` for
  // its own use. Pulling is off until the first loads are done.
  return (
    <MintPage
      title="Admin Panel"
      subtitle="Platform operations & economy monitoring"
      scroll={!isReady || tab !== 'agents'}
      refresh={isReady ? refresh : undefined}
    >
      {!isReady && <LoadingState />}
      {isReady && tab === 'overview' && (
        <>
          {tabs}
          <OverviewTab operations={operations.data} payout={payout.data} installs={installs.data} />
        </>
      )}
      {isReady && tab === 'coins' && (
        <>
          {tabs}
          <CoinsTab coins={coins.data} />
        </>
      )}
      {isReady && tab === 'agents' && (
        <AgentsTab reply={agents.data} tabs={tabs} refresh={refresh} />
      )}
    </MintPage>
  );
}
