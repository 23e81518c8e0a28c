/*
 * Shows a host their progress: name and status, invite link, four impact figures, total rake, and
 * tips for growing. One reply from the backend is flattened by toDashboard into a plain record,
 * cached by useCached, and handed by Async to the render function once it is there. The same load
 * object also drives pull-to-refresh, so both work on one copy of the data. The figures are worked
 * out in impactFigures, which has no state of its own.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { numberOr, recordOf, textFrom } from '@/api/fields';
import { Async, Badge, Button, Card, Heading, Row } from '@/member-frame/kit';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Steps } from '@/member-frame/kit/mint/Steps';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { CopyCard } from './referral/CopyCard';

/**
 * Maps the nested reply to flat fields, so the screen never touches the backend's paths. Counts
 * and rake name 0 as their fallback, and the checks for '' below rely on texts being empty strings
 * when there is nothing to show.
 */
const toDashboard = recordOf({
  link: textFrom('referral_url'),
  name: textFrom('agent.name'),
  status: textFrom('agent.status'),
  paidCount: numberOr('funnel.paid', 0),
  signupCount: numberOr('funnel.signups', 0),
  retainedCount: numberOr('funnel.retained', 0),
  poolCount: numberOr('funnel.referral_count', 0),
  rake: numberOr('earnings.total', 0),
});

type Dashboard = ReturnType<typeof toDashboard>;

/**
 * The reply passes through requireReply before it is mapped, so a refused reply should surface as
 * a failed load rather than as a dashboard full of zeros.
 */
const readDashboard = async () => toDashboard(requireReply(await api.getAgentDashboardData('all')));

/**
 * Takes the whole record apart from the link, so the figures can be computed without one. With 12
 * paid, 5 retained and 3 pools, the player figure is 12, the return rate 42% and the pools 3. With
 * 0 paid and 7 signups, the player figure falls back to 7 and the rate is 0%.
 */
export function impactFigures({
  paidCount,
  signupCount,
  retainedCount,
  poolCount,
}: Omit<Dashboard, 'link'>) {
  // Both counts must be above zero, which also keeps the division from running with a zero
  // divisor. 5 of 12 is 41.67 and rounds to 42.
  const rate =
    retainedCount > 0 && paidCount > 0 ? Math.round((retainedCount / paidCount) * 100) : 0;
  // The const assertion keeps each entry a fixed triple, so destructuring in the screen gets exact
  // types. The labels also serve as React keys there, so they must stay distinct.
  return [
    ['👥', 'Unique Players', paidCount || signupCount],
    ['🔄', 'Return Rate', `${rate}%`],
    ['🏟️', 'Pools Hosted', poolCount],
    ['📅', 'Active Weeks', Math.ceil(paidCount / 5)],
  ] as const;
}

/**
 * The XP threshold is written out by hand here, apart from the minXp values of the ladder on the
 * ambassador screen, so a change to one doesn't reach the other.
 */
const TIPS = [
  'Host squad pools with your friends',
  'Bring new players. More players give you more XP',
  'Keep them coming back. That counts towards Legend',
  'Reach Legend Host at 2000+ XP to apply for Ambassador',
];

/**
 * Raises the first letter of each word and leaves the rest alone: "in review" becomes "In Review".
 * An underscore counts as part of a word, so "on_hold" becomes "On_hold".
 */
const capitalize = (words: string) => words.replace(/\b\p{L}/gu, (letter) => letter.toUpperCase());

export default function AgentDashboardScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('host dashboard', readDashboard, []);
  const { fmtWalletUSD } = useMoney();
  // An empty name is turned into undefined so that the headline gets no text at all, while an
  // empty status or link drops its whole block.
  return (
    <MintPage onBack={onBack} backLabel="Back" refresh={pullToRefresh(load)}>
      <Async load={load} loadingText="Loading host dashboard..." failure={{ retryTitle: 'Retry' }}>
        {(host) => (
          <>
            <Headline title="Host Progress" text={host.name || undefined} />
            {host.status !== '' && (
              <Row style={styles.status}>
                <Badge label={capitalize(host.status)} tone="green" />
              </Row>
            )}
            {host.link !== '' && (
              <CopyCard
                label="YOUR INVITE LINK"
                text={host.link}
                copiedMessage="Referral link copied"
                isOneLine
              />
            )}
            <Heading style={styles.title}>Your Mobilization Impact</Heading>
            <Row style={styles.figures}>
              {impactFigures(host).map(([icon, label, value]) => (
                <Figure key={label} label={`${icon} ${label}`} value={value} />
              ))}
            </Row>
            <Card>
              <Heading style={styles.title}>Host Earnings</Heading>
              <Row style={styles.rake}>
                <Text style={styles.text}>Total Rake Earned</Text>
                <Text style={styles.money}>{fmtWalletUSD(host.rake)}</Text>
              </Row>
              <Text style={styles.text}>
                You earn 5% of every squad pool pot when 5+ real players complete the pool. This is
                funded from the 20% house cut — not from players' winnings.
              </Text>
            </Card>
            <Steps title="How to Grow" steps={TIPS} />
            <Button title="View Ambassador Path" onPress={() => onNavigate('ambassador')} />
          </>
        )}
      </Async>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  status: { justifyContent: 'center', marginBottom: 16 },
  title: { ...mintType.h3, marginBottom: 10 },
  figures: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10, marginBottom: 14 },
  rake: { justifyContent: 'space-between', gap: 10, marginBottom: 10 },
  text: { ...mintType.body, flexShrink: 1 },
  money: { fontSize: 20, fontWeight: '800', color: colors.greenVal },
});
