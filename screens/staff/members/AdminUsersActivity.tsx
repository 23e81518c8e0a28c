/*
 * Shows staff a dashboard of member activity for a chosen period. The period held in the screen is
 * both the argument and the dependency of the load, so changing it fetches a new report, which is
 * then handed down to the sections. Tiles, shortcuts and recent events all lead to other staff
 * screens through the one navigate function, mostly the user list with a filter or a user ID. The
 * two Export controls run the same action, which shares the daily series as comma-separated text.
 */
import { type ComponentProps, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Async, Card, Screen, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { AdminHead, PeriodButton } from '@/member-frame/kit/portal';
import { bvShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { type ActivityReport, adminApi, type Scope } from '@/screens/staff/calls';
import { bvAlert } from '@/services/alert';
import { c, space, type } from '@/theme/tokens';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { Attention } from './Attention';
import { Bars } from './Bars';
import { dayLabel, shortCount } from './figures';
import { RecentEvents } from './RecentEvents';
import { Shortcut } from './Shortcut';
import { Tile } from './Tile';

/**
 * The period button steps through these by `next`: today, 7 days, 30 days, then today again.
 * `days` sets only the length of the chart, so "Today" still draws a week of bars while the report
 * itself is asked for one day. Each `next` has to keep the circle closed, or a period could no
 * longer be reached.
 */
const RANGES: Record<Scope, { label: string; days: number; next: Scope }> = {
  today: { label: 'Today', days: 7, next: '7d' },
  '7d': { label: 'Last 7 days', days: 7, next: '30d' },
  '30d': { label: 'Last 30 days', days: 30, next: 'today' },
};

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function AdminUsersActivity({ onNavigate, onBack }: Props) {
  // The screen opens on the last 7 days, not on the first entry of the circle.
  const [range, setRange] = useState<Scope>('7d');
  // Listing the range as a dependency is what makes a press on the period button load again;
  // without it, the label would change and the figures would stay.
  const load = useAsync(() => adminApi.usersActivity(range), [range]);
  const { label, days, next } = RANGES[range];
  return (
    <Screen onBack={onBack} refresh={pullToRefresh(load)}>
      <AdminHead
        title="Users & activity"
        sub="Monitor growth, engagement and account safety."
        action={<PeriodButton label={label} onPress={() => setRange(next)} />}
      />
      <Async load={load}>
        {(report) => (
          <Report report={report} isToday={range === 'today'} days={days} go={onNavigate} />
        )}
      </Async>
    </Screen>
  );
}

interface ReportProps {
  report: ActivityReport;
  /**
   * Affects just the wording of the tile for new members; the figures come from the report as they
   * are.
   */
  isToday: boolean;
  /** How many days the chart shows. */
  days: number;
  go: Navigate;
}

/**
 * Lays out one loaded report. The chart gets the whole series together with the number of days to
 * draw, and cuts it itself. The line about app opens appears only if the start of tracking gives a
 * readable date.
 */
function Report({ report, isToday, days, go }: ReportProps) {
  const { series, stats, recent } = report;
  // Both Export controls start this one action, so they share its state: a second press while the
  // first is still running doesn't open a second share sheet. It sends the full series, even when
  // the chart shows fewer days.
  const sharing = useAction(() => shareDays(series));
  const share = () => void sharing.run();
  return (
    <>
      <Tiles report={report} isToday={isToday} go={go} />
      <Section title="Activity overview" action={<TextLink title="Export" onPress={share} />}>
        <Card style={styles.card}>
          <Text style={type.h3}>Members active each day</Text>
          <Bars series={series} dayCount={days} />
          <View style={styles.minis}>
            <MiniStat label="Joined" count={stats.newMembers} />
            <MiniStat label="Purchases" count={stats.purchases} isRuled />
            <MiniStat label="Reports" count={stats.reports} isRuled />
          </View>
          {dayLabel(report.trackingSince) !== '' && (
            <Text style={type.small}>
              {`App opens are counted from ${dayLabel(report.trackingSince)}; days before that count sign-ins only.`}
            </Text>
          )}
        </Card>
      </Section>
      <Section title="Needs attention">
        <Attention flaggedCount={stats.flaggedAccounts} reportCount={stats.openReports} go={go} />
      </Section>
      <Section title="Quick actions">
        <View style={styles.quick}>
          <Shortcut icon="search-outline" label="Find user" onPress={() => go('admin-users')} />
          <Shortcut
            icon="flag-outline"
            label="Review reports"
            onPress={() => go('admin-reports')}
          />
          <Shortcut
            icon="warning-outline"
            label="Flagged"
            onPress={() => go('admin-users', { filter: 'flagged' })}
          />
          <Shortcut icon="download-outline" label="Export" onPress={share} />
        </View>
      </Section>
      <Section
        title="Recent member activity"
        action={<TextLink title="View all" onPress={() => go('admin-users')} />}
      >
        <RecentEvents events={recent} onMember={(userId) => go('admin-users', { userId })} />
      </Section>
    </>
  );
}

/**
 * The four headline figures, each opening the user list filtered to match. The flagged tile asks
 * for a review only when its count isn't zero, but it can be pressed either way.
 */
function Tiles({ report: { series, stats }, isToday, go }: Omit<ReportProps, 'days'>) {
  // The series runs from old to new and ends today, so the second entry from the end is yesterday.
  // With fewer than two days this is undefined, and the tile then has no note.
  const yesterday = series.at(-2);
  // Returns an object to spread into a tile, so that the filter is the only thing that differs
  // between the four links.
  const linkTo = (filter: string): Pick<ComponentProps<typeof Tile>, 'onPress'> => ({
    onPress: () => go('admin-users', { filter }),
  });
  return (
    <View style={styles.tiles}>
      <Tile
        icon="people-outline"
        tone="green"
        count={stats.totalMembers}
        label="Total members"
        change={stats.totalGrowthPct}
        {...linkTo('all')}
      />
      <Tile
        icon="pulse-outline"
        tone="orange"
        count={stats.activeToday}
        label="Active today"
        note={yesterday && `${shortCount(yesterday.active)} yesterday`}
        {...linkTo('active')}
      />
      <Tile
        icon="person-add-outline"
        tone="blue"
        count={stats.newMembers}
        label={isToday ? 'New today' : 'New members'}
        change={stats.newChangePct}
        {...linkTo('new')}
      />
      <Tile
        icon="flag-outline"
        tone="red"
        count={stats.flaggedAccounts}
        label="Flagged"
        actionText={stats.flaggedAccounts === 0 ? undefined : 'Review'}
        {...linkTo('flagged')}
      />
    </View>
  );
}

/**
 * A small figure above its label. The outer view is a single accessible element, so a screen
 * reader says "12 Joined" in one go instead of stopping at two texts. The rule is drawn on the
 * left edge, so the first in a row goes without it.
 */
function MiniStat({ label, count, isRuled }: { label: string; count: number; isRuled?: boolean }) {
  return (
    <View
      accessible
      aria-label={`${shortCount(count)} ${label}`}
      style={[styles.mini, isRuled && styles.ruled]}
    >
      <Text style={type.h3}>{shortCount(count)}</Text>
      <Text style={type.small}>{label}</Text>
    </View>
  );
}

/**
 * Writes a header and then one line for each day: a day with 5 active and 1 new member becomes
 * "2026-03-06,5,1". The order of the values has to match the names in the header.
 */
async function shareDays(series: ActivityReport['series']): Promise<void> {
  const lines = series.map((one) => [one.day, one.active, one.new].join(','));
  const message = ['day,active_members,new_members', ...lines].join('\n');
  try {
    await bvShare({ title: 'Brivano members by day', message });
  } catch {
    // The failure ends here as an alert, so the action that called this sees a normal finish.
    bvAlert('Not shared', 'Try again.');
  }
}

/**
 * The tiles wrap in pairs: each has a basis of 45%, so two fit beside the gap and a third moves to
 * the next row.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.xl },
  card: { gap: space.md, marginBottom: 0 },
  minis: { flexDirection: 'row' },
  mini: { flex: 1, alignItems: 'center', gap: 2 },
  ruled: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: c.muted },
  quick: { flexDirection: 'row', gap: space.sm },
});
