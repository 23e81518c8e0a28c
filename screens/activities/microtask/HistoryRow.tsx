import { StyleSheet, Text, View } from 'react-native';
import type { TaskActivity } from '../../../member-frame/data/tasks/activities';
import { ListRow } from '../../../member-frame/kit/ListRow';
import { StatusPill } from '../../../member-frame/kit/StatusPill';
import { colors } from '../../../theme/colors';
import { useMoney } from '../../../utils/currency';
import { lookWhere } from '../states';

const lookOf = lookWhere(['submitted', 'in_review', 'pending_review', 'verifying']);

export function HistoryRow({ activity }: { activity: TaskActivity }) {
  const { fmtWalletUSD } = useMoney();
  const { ownName, submittedOn, time, labelled, ownAmount, isMicrotask, proofUrl } = activity;
  const look = lookOf(labelled);
  const amount = fmtWalletUSD(ownAmount);
  const when = [submittedOn, time].filter(Boolean).join(' · ');
  // Another link would be new work, and this one stay unpaid.
  const again = isMicrotask && labelled === 'revision' && `Mend it and send ${proofUrl} again.`;
  const text = [when, activity.reviewNote, again].filter(Boolean).join('\n');
  return (
    <ListRow
      icon={isMicrotask ? 'videocam-outline' : 'briefcase-outline'}
      title={ownName}
      text={text}
      accessibilityLabel={[ownName, text, amount, look.label].join(', ')}
      right={
        <View style={styles.outcome}>
          <Text style={styles.amount}>{amount}</Text>
          <StatusPill {...look} dot={false} />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  outcome: { alignItems: 'flex-end', gap: 4 },
  amount: { fontSize: 14, fontWeight: '800', color: colors.text1 },
});
