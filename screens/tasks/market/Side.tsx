/*
 * Provides the cards for a column beside a task list, and the layout that decides whether the
 * column appears. The two earnings cards take the same possibly undefined `earnings` and show a
 * dash until it arrives, so that a missing value is not mistaken for zero. The tier card works out
 * its rows from the tasks it is given. None of them holds state; presses go to the callbacks of
 * the parent.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Task } from '@/member-frame/data/tasks/market';
import type { TaskEarnings } from '@/member-frame/data/tasks/mine';
import { TIER_CODES, TIERS } from '@/member-frame/data/tasks/tiers';
import { Button, Card } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { TIER_COLORS } from './filters';

/** From this width, cards fit next to a list. */
const WIDE = 1080;

/**
 * Below the limit, `side` is not rendered at all, rather than moved under the list. A caller that
 * needs its content on narrow pages has to place it elsewhere.
 */
export function Beside({ side, children }: { side: ReactNode; children: ReactNode }) {
  const isWide = usePageWidth() > WIDE;
  if (!isWide) return children;
  return (
    <View style={styles.columns}>
      <View style={styles.main}>{children}</View>
      <View style={styles.side}>{side}</View>
    </View>
  );
}

/** Shown until the member's own tasks have loaded, which contain the figures. */
const UNKNOWN = '—';

interface ClockProps {
  earnings: TaskEarnings | undefined;
  /**
   * Replaces the pending count when earnings are loaded but nothing is pending. It does not
   * replace the dash shown before loading.
   */
  fallback?: string;
  note: string;
}

export function ApprovalClock({ earnings, fallback = 'No pending submissions', note }: ClockProps) {
  // A count of 3 gives "3 pending", while 0 is falsy and gives `fallback`. Undefined earnings also
  // end up with `fallback` here, so the render below checks `earnings` again before using this
  // text.
  const pendingText = earnings?.pending ? `${earnings.pending} pending` : fallback;
  return (
    <Card>
      <Text style={styles.name}>APPROVAL CLOCK</Text>
      <Text style={styles.figure}>{earnings ? pendingText : UNKNOWN}</Text>
      <Text style={styles.note}>{note}</Text>
    </Card>
  );
}

interface PaidProps {
  earnings: TaskEarnings | undefined;
  note?: string;
  onWallet: () => void;
}

export function PaidSoFar(props: PaidProps) {
  // Without a `note`, the card shows the unlock text. An empty string counts as given and leaves
  // the line blank.
  const { earnings, note = 'Task Earnings unlock at $40.00.', onWallet } = props;
  const { fmtWalletUSD } = useMoney();
  return (
    <Card>
      <Text style={styles.name}>Paid so far</Text>
      <Text style={styles.figure}>{earnings ? fmtWalletUSD(earnings.total) : UNKNOWN}</Text>
      <Text style={styles.note}>{note}</Text>
      <TextLink title="Open wallet →" onPress={onWallet} />
    </Card>
  );
}

/** Shows which tiers are unlocked: those with a task on this page that the member may apply for. */
export function TierAccess({ tasks, onTest }: { tasks: readonly Task[]; onTest: () => void }) {
  return (
    <Card>
      <Text style={styles.name}>Tier access</Text>
      {TIER_CODES.map((code) => {
        // One unlocked task is enough to open a tier. A task with an undefined tier counts as L0,
        // so a single unlocked task without a tier shows L0 as unlocked and the other tiers as
        // locked. An empty task list shows each tier as locked.
        const isOpen = tasks.some(({ tier = 'L0', isLocked }) => tier === code && !isLocked);
        return (
          <ValueRow
            key={code}
            label={TIERS[code].name}
            value={isOpen ? 'Unlocked' : 'Locked'}
            color={isOpen ? TIER_COLORS[code] : colors.text3}
          />
        );
      })}
      <Button title="Start an assessment" variant="secondary" onPress={onTest} />
    </Card>
  );
}

const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row', gap: 40 },
  main: { flex: 1, minWidth: 0 },
  side: { width: 300 },
  name: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  figure: { marginVertical: 4, fontSize: 21, fontWeight: '800', color: colors.text1 },
  note: mintType.small,
});
