/*
 * Draws one activity of a work history with its times, review note, amount and status. If a
 * microtask's activity was sent back and the caller passes onResend, a button below the row hands
 * the activity's link to that callback. ClientTask passes no onResend, so its rows never have the
 * button.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TaskActivity } from '@/member-frame/data/tasks/activities';
import { Button, Heading } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { listLookFor } from '@/screens/activities/states';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';

const lookOf = listLookFor(['submitted', 'in_review', 'pending_review', 'verifying']);

export const HistoryTitle = () => <Heading style={styles.title}>ACTIVITY HISTORY</Heading>;

interface HistoryRowProps {
  activity: TaskActivity;
  busy?: boolean;
  /** A new picture for the proof is being uploaded. */
  uploading?: boolean;
  /** Submits the same link again. */
  onResend?: (link: string) => void;
}

export function HistoryRow({ activity, busy, uploading, onResend }: HistoryRowProps) {
  const { fmtWalletUSD } = useMoney();
  const { ownName, submittedOn, time, shownState, ownAmount, isMicrotask, proofUrl } = activity;
  const badge = lookOf(shownState);
  const amount = fmtWalletUSD(ownAmount);
  // Empty parts are dropped before joining, so a missing time leaves no stray separator.
  const when = [submittedOn, time].filter(Boolean).join(' · ');
  const isSentBack = isMicrotask && shownState === 'revision';
  // Each part gets a line of its own. If the work wasn't sent back, the last part is false and is
  // filtered out like an empty string, so the link appears only on work that was returned.
  const text = [when, activity.reviewNote, isSentBack && proofUrl].filter(Boolean).join('\n');
  const row = (
    <ListRow
      icon={isMicrotask ? 'videocam-outline' : 'briefcase-outline'}
      title={ownName}
      text={text}
      right={
        <View style={styles.outcome}>
          <Text style={styles.amount}>{amount}</Text>
          <StatusPill {...badge} dot={false} />
        </View>
      }
    />
  );
  // The button below is disabled while a picture uploads, so that the link isn't sent again before
  // the new picture is ready.
  if (!isSentBack || !onResend) return row;
  return (
    <View>
      {row}
      <Button
        title="Send again"
        variant="secondary"
        busy={busy}
        disabled={uploading}
        onPress={() => onResend(proofUrl)}
        style={styles.again}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  title: {
    marginTop: 18,
    marginBottom: 8,
    fontSize: 12,
    fontWeight: '700',
    color: colors.text3,
  },
  again: { marginBottom: 10 },
  outcome: { alignItems: 'flex-end', gap: 4 },
  amount: { fontSize: 14, fontWeight: '800', color: colors.text1 },
});
