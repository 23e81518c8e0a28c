/*
 * Draws the console's landing page from a single load. The chosen period lives in state here;
 * pressing the period button changes it, which starts another load. The reply is then split among
 * child components, which keep no data of their own and report presses through `onNavigate`. The
 * row for users and activity stands outside `Async`, so it does not depend on the load and can be
 * pressed before the figures arrive.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Async, Screen, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { AdminHead, dayAndTime, Panel, PeriodButton } from '@/member-frame/kit/portal';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { adminApi, type Scope } from '@/screens/staff/calls';
import { type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { Attention } from './Attention';
import { Figures } from './Figures';
import { QuickActions } from './QuickActions';
import { RecentActivity } from './RecentActivity';

/**
 * The periods form a ring: 'today' leads to '7d', that to '30d', and that back to 'today'. A new
 * `Scope` must also become the `next` of another entry, or the button never reaches it.
 */
const SCOPES: Record<Scope, { label: string; next: Scope }> = {
  today: { label: 'Today', next: '7d' },
  '7d': { label: '7 days', next: '30d' },
  '30d': { label: '30 days', next: 'today' },
};

export default function AdminDashboard({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const [scope, setScope] = useState<Scope>('today');
  // The cache key is the same for each period, so `scope` in the list is what makes a change of
  // period load again.
  const load = useCached('dashboard', () => adminApi.dashboard(scope), [scope]);
  const { label, next } = SCOPES[scope];
  return (
    <Screen refresh={pullToRefresh(load)}>
      <AdminHead
        title="Dashboard"
        sub="Merchants, listings and what needs you today."
        action={<PeriodButton label={label} onPress={() => setScope(next)} />}
      />
      <Panel>
        <ListRow
          icon="people-outline"
          title="Users & activity"
          text="Members, who is active, flags and reports"
          accessibilityLabel="Users and activity. Members, who is active, flags and reports"
          onPress={() => onNavigate('admin-users-activity')}
        />
      </Panel>
      <Async load={load}>
        {({ metrics, attention, activity, asOf }) => (
          <>
            <Figures metrics={metrics} onNavigate={onNavigate} />
            <Section cards title="Needs attention">
              <Attention counts={attention} onNavigate={onNavigate} />
            </Section>
            <Section title="Quick actions">
              <QuickActions onNavigate={onNavigate} />
            </Section>
            <Section cards title="Recent activity">
              <RecentActivity entries={activity} onNavigate={onNavigate} />
            </Section>
            <Text style={styles.updated}>{`Updated ${dayAndTime(asOf)}`}</Text>
          </>
        )}
      </Async>
    </Screen>
  );
}

const styles = StyleSheet.create({
  updated: { ...type.tiny, textAlign: 'center' },
});
