/*
 * Lists the earning programmes with their progress, and the payments already made, under an active
 * and a completed tab. A single summary feeds the totals, the tabs and the lists; it has two
 * parts, bonus and earn, and either can be missing. With both missing, just a retry card is shown.
 * With one missing, the rest of the page still works, and the retry card stands above the list.
 * The tab is held at the top because the history link in the totals panel switches it too.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type EarnSummary, loadEarnSummary } from '@/member-frame/data/earn';
import { Async, Button, Card, Heading, Row, Screen, Section, Stat } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { dayAndTime } from '@/member-frame/kit/portal/texts';
import { Tabs } from '@/member-frame/kit/Tabs';
import { type AsyncState, pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { RoundIcon } from './Head';
import { ProgrammeCard } from './ProgrammeCard';
import { buildCards, listPayments, type Payment } from './programmes';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;
type Tab = 'active' | 'completed';

/** The ways to earn, apart from tasks and quizzes. */
export default function EarnHub({ onNavigate, onBack }: Props) {
  // The loader passes the summary held so far to loadEarnSummary. It reads load.data when it runs,
  // not when it is created, so it must not run before this statement has finished: reading a const
  // too early throws. The written type is needed because TypeScript can't infer a variable from an
  // initializer that refers to it.
  const load: AsyncState<EarnSummary> = useCached('earn hub', () => loadEarnSummary(load.data), []);
  const [tab, setTab] = useState<Tab>('active');
  return (
    <Screen onBack={onBack} refresh={pullToRefresh(load)}>
      <Heading level={1} style={type.h1}>
        Earn while you chat
      </Heading>
      <Text style={styles.intro}>
        Complete simple activities, track your progress and claim your rewards.
      </Text>
      <Async load={load}>
        {(summary) => {
          const { bonus, earn, activeCount } = summary;
          // This is false when both parts are there, which React renders as nothing, and the retry
          // card otherwise. If bonus is missing and earn is loaded, the card appears with isAll
          // false and speaks of some rewards. The value also serves as a flag: isAllLoaded below
          // is its negation.
          const loadProblem = !(bonus && earn) && (
            <LoadProblem isAll={!bonus && !earn} busy={load.refreshing} onRetry={load.refresh} />
          );
          // Without this return, the page would show totals and tabs with no data behind them.
          // Past this point at least one part is present.
          if (!bonus && !earn) return loadProblem;
          return (
            <>
              <Rewards summary={summary} onHistory={() => setTab('completed')} />
              <Tabs
                value={tab}
                options={[
                  { key: 'active', label: 'Active', badge: activeCount },
                  { key: 'completed', label: 'Completed' },
                ]}
                onChange={setTab}
              />
              {loadProblem}
              <Programmes
                cards={buildCards(summary, onNavigate)}
                payments={listPayments(summary)}
                tab={tab}
                isAllLoaded={!loadProblem}
              />
              <Row style={styles.foot}>
                <Icon name="shield-checkmark-outline" size={18} color={c.muted} />
                <Text style={type.small}>Rewards are reviewed before payment.</Text>
              </Row>
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

/**
 * The second figure depends on the bonus part. If that is missing, a dash takes its place, so that
 * a failed load is not read as nothing to claim; with bonus loaded and readyUsd at 0, it shows $0.
 */
function Rewards({ summary, onHistory }: { summary: EarnSummary; onHistory: () => void }) {
  const { bonus, activeCount, readyUsd } = summary;
  return (
    <Card style={styles.panel}>
      <Row style={styles.line}>
        <RoundIcon icon="cash-outline" />
        <Heading style={[type.h2, styles.grow]}>Your rewards</Heading>
      </Row>
      <Row>
        <Stat label="Active bonuses" value={activeCount} />
        <Stat label="Ready to claim" value={bonus ? `$${readyUsd}` : '–'} tone="green" />
      </Row>
      <TextLink title="Reward history →" accessibilityLabel="Reward history" onPress={onHistory} />
    </Card>
  );
}

interface ProgrammesProps {
  cards: ReturnType<typeof buildCards>;
  payments: Payment[];
  tab: Tab;
  /** All programmes could be loaded, so an empty list really means that there are none. */
  isAllLoaded: boolean;
}

/**
 * Splits the cards by tab and adds the payments on the completed one. The empty text waits for
 * isAllLoaded and for both lists to be empty, so a member with payments but no finished programme
 * is not told that nothing is completed.
 */
function Programmes({ cards, payments, tab, isAllLoaded }: ProgrammesProps) {
  const isCompleted = tab === 'completed';
  // Comparing two booleans puts a card in exactly one tab. A card with status 'ready' gives false,
  // which equals isCompleted on the active tab and differs on the completed one; 'done' does the
  // opposite.
  const tabCards = cards.filter(({ status }) => (status === 'done') === isCompleted);
  const tabPayments = isCompleted ? payments : [];
  return (
    <>
      {tabCards.map((card) => (
        <ProgrammeCard key={card.key} card={card} />
      ))}
      {isAllLoaded && tabCards.length === 0 && tabPayments.length === 0 && (
        <Text style={styles.none}>
          {isCompleted ? 'Nothing completed yet.' : 'You have done them all. Well done.'}
        </Text>
      )}
      {tabPayments.length > 0 && <PaymentHistory payments={tabPayments} />}
    </>
  );
}

/**
 * A payment without paidAt keeps its row and just loses the date line.
 */
function PaymentHistory({ payments }: { payments: Payment[] }) {
  return (
    <Section title="Paid to you" cards>
      <Card>
        {payments.map(({ key, label, amount, paidAt }) => (
          <Row key={key} style={styles.payment}>
            <View style={styles.grow}>
              <Text style={styles.strong}>{label}</Text>
              {paidAt && <Text style={type.small}>{dayAndTime(paidAt)}</Text>}
            </View>
            <Text style={[styles.strong, styles.amount]}>{amount}</Text>
          </Row>
        ))}
      </Card>
    </Section>
  );
}

interface LoadProblemProps {
  /**
   * Neither part of the summary loaded; this changes the wording alone, not what the retry does.
   */
  isAll: boolean;
  busy: boolean;
  onRetry: () => void;
}

const LoadProblem = ({ isAll, busy, onRetry }: LoadProblemProps) => (
  <Card style={styles.unread}>
    <Text style={type.body}>
      {isAll ? 'Rewards could not load just now.' : 'Some rewards could not load just now.'}
    </Text>
    <Button title="Try again" variant="secondary" busy={busy} onPress={onRetry} />
  </Card>
);

/**
 * In grow, minWidth 0 lets a column become narrower than its text, so that a long label wraps
 * instead of pushing the amount out of the row.
 */
const styles = StyleSheet.create({
  intro: { ...type.body, marginTop: 4, marginBottom: space.lg, lineHeight: 20, color: c.muted },
  panel: { gap: space.md, paddingBottom: space.xs, backgroundColor: c.surface },
  line: { gap: 12 },
  grow: { flex: 1, minWidth: 0 },
  foot: { justifyContent: 'center', gap: space.sm, marginTop: space.sm },
  none: { ...type.body, marginVertical: space.xl, textAlign: 'center', color: c.muted },
  payment: { gap: space.md, paddingVertical: space.sm },
  strong: { fontSize: 15, fontWeight: '700', color: c.text },
  amount: { color: c.greenDark },
  unread: { gap: space.md },
});
