/*
 * Shows an employer's escrow figures, plan and an explanation of escrow, or a retry card above
 * dashes if the summary is undefined. It loads nothing itself: the summary comes in as a prop, and
 * retrying or posting a task is handed back through callbacks. Amounts pass through one helper,
 * which keeps an unknown amount distinct from zero.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { FitText } from '@/platform/FitText';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import type { BillingSummary } from './calls';
import { dayOf } from './dayOf';

/**
 * The numbers on screen come from the position in this list, so the order matters. The sentences
 * also serve as React keys and must therefore differ.
 */
const STEPS = [
  'Fund escrow when you post a task. Money is held, not spent.',
  'Workers complete the task and submit proof of work.',
  'You approve the submission. Escrow is released to the worker instantly.',
  'If you cancel or a task expires, unused escrow is refunded to your balance.',
];

interface OverviewProps {
  /** Undefined if it could not be loaded, because the balance must not be shown as 0 then. */
  summary: BillingSummary | undefined;
  /**
   * Called by "Try again", which is drawn only while the summary is undefined.
   */
  onRetry: () => void;
  /**
   * Called by the button at the bottom, which stays available even without a summary.
   */
  onPost: () => void;
}

export function Overview({ summary, onRetry, onPost }: OverviewProps) {
  const { fmtWalletUSD } = useMoney();
  // Compares with undefined instead of testing for a falsy value, so a real balance of 0 is
  // formatted as money and only a missing one becomes a dash.
  const moneyText = (dollars?: number) => (dollars === undefined ? '—' : fmtWalletUSD(dollars));
  // A missing summary hides the plan card but not the figures, which then show dashes. The count
  // of active tasks uses ?? for the same reason as the amounts: 0 tasks must appear as 0. An empty
  // next invoice date drops its line, because dayOf might otherwise print a lone dash after the
  // label.
  return (
    <View style={styles.overview}>
      {!summary && (
        <Card tone="bad" style={styles.card}>
          <LiveRegionText urgent style={styles.problem}>
            We could not load your balance.
          </LiveRegionText>
          <Button title="Try again" variant="secondary" onPress={onRetry} />
        </Card>
      )}
      <Card style={styles.card}>
        <View accessible aria-label={`Escrow balance: ${moneyText(summary?.balance)}`}>
          <Text style={styles.label}>ESCROW BALANCE</Text>
          <FitText size={34} style={styles.balance}>
            {moneyText(summary?.balance)}
          </FitText>
        </View>
        <Row style={styles.figures}>
          <Figure
            label="HELD"
            value={moneyText(summary?.held)}
            note="Reserved for active tasks"
            color={colors.goldVal}
          />
          <Figure
            label="RELEASED"
            value={moneyText(summary?.released)}
            note="Paid to workers"
            color={colors.greenVal}
          />
        </Row>
      </Card>
      <Row style={styles.figures}>
        <Figure label="Total spent" value={moneyText(summary?.spent)} />
        <Figure label="Active tasks" value={summary?.activeTasks ?? '—'} />
      </Row>
      {summary && (
        <Card style={styles.card}>
          <Text style={styles.title}>{summary.plan}</Text>
          <Text style={styles.text}>Post tasks, fund escrow, pay workers on completion.</Text>
          {summary.nextInvoice !== '' && (
            <Text style={styles.text}>{`Next invoice: ${dayOf(summary.nextInvoice)}`}</Text>
          )}
        </Card>
      )}
      <Card style={styles.card}>
        <Heading style={styles.title}>How escrow works</Heading>
        {STEPS.map((step, index) => (
          <Row key={step} style={styles.step}>
            <Text style={styles.number}>{index + 1}</Text>
            <Text style={[styles.text, styles.grow]}>{step}</Text>
          </Row>
        ))}
      </Card>
      <Button title="Post a task" onPress={onPost} />
    </View>
  );
}

/**
 * The gap of the outer view separates the cards, so the card style sets its own bottom margin to 0
 * to keep the spacing from adding up.
 */
const styles = StyleSheet.create({
  overview: { gap: 12 },
  card: { gap: 8, marginBottom: 0 },
  problem: { fontSize: 15, lineHeight: 21, color: colors.red },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.5, color: colors.text2 },
  balance: { fontWeight: '800', color: colors.text1 },
  figures: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10 },
  title: mintType.name,
  text: mintType.body,
  step: { alignItems: 'flex-start', gap: 10 },
  number: { width: 16, fontSize: 15, lineHeight: 20, fontWeight: '800', color: colors.greenVal },
  grow: { flex: 1 },
});
