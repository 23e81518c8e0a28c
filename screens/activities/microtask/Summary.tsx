/*
 * Shows what a microtask pays, the member's figures and the task's terms. The figures come from
 * two lists with a different reach: the amount paid and the cap left cover today's work on all
 * microtasks, while the pending amount covers the submissions for this task, whatever their day. A
 * list that isn't available gives a dash in place of its amounts.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TaskActivity } from '@/member-frame/data/tasks/activities';
import { Card } from '@/member-frame/kit';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Icon } from '@/platform/Icon';
import { isPending, sumOf } from '@/screens/activities/sums';
import { colors } from '@/theme/colors';
import { ECONOMY, useMoney } from '@/utils/currency';
import type { RepeatTask } from './repeatTask';

interface SummaryProps {
  task: RepeatTask;
  /** All submissions for this task. Undefined if they could not be loaded. */
  history: readonly TaskActivity[] | undefined;
  /** Today's submissions for all microtasks. Undefined if they could not be loaded. */
  todaysWork: readonly TaskActivity[] | undefined;
}

const { MICROTASK_DAILY_CAP_USD: CAP, MICROTASK_DAILY_ACTIVITIES: MAX_ACTIVITIES } = ECONOMY;

/**
 * Submissions count against the cap whether they are paid or not, while the paid amount includes
 * only the paid ones. With a cap of 1 dollar, 0.50 paid and 0.25 waiting, this returns 0.50 paid
 * and 0.25 left. A sum above the cap gives 0, not a negative amount.
 */
function allowanceOf(todaysWork: readonly TaskActivity[]) {
  // Reaching the maximum number of activities uses up the allowance even if money remains under
  // the cap: with a maximum of 10, the tenth submission brings it to 0.
  const left = todaysWork.length < MAX_ACTIVITIES ? CAP - sumOf(todaysWork, () => true) : 0;
  return {
    paid: sumOf(todaysWork, ({ isPaid }) => isPaid),
    left: Math.max(0, left),
  };
}

/** Shows what the task pays, and how much the member can still earn today. */
export function Summary({ task, history, todaysWork }: SummaryProps) {
  const { fmtWalletUSD } = useMoney();
  // An empty list is truthy, so a day without work still goes through allowanceOf and shows real
  // amounts. Only an undefined list leaves the allowance undefined.
  const allowance = todaysWork && allowanceOf(todaysWork);
  // Zero is formatted as money and only undefined becomes a dash, so that an unknown amount
  // doesn't look like nothing earned.
  const amountText = (dollars?: number) => (dollars === undefined ? '—' : fmtWalletUSD(dollars));
  return (
    <>
      <Card style={styles.task}>
        <Icon name="videocam-outline" size={24} color={colors.greenVal} />
        <View style={styles.words}>
          <Text style={styles.name}>{task.name}</Text>
          <Text style={styles.text}>
            {task.platform}
            {task.reward > 0 && (
              <>
                {' · reward '}
                <Text style={styles.reward}>{fmtWalletUSD(task.reward)}</Text>
              </>
            )}
          </Text>
          {task.description !== '' && (
            <LinkedText selectable text={task.description} style={styles.text} />
          )}
        </View>
      </Card>
      <Figures
        figures={[
          { label: 'PAID TODAY', value: amountText(allowance?.paid), color: colors.greenVal },
          {
            label: 'PENDING',
            value: amountText(history && sumOf(history, isPending)),
            color: colors.goldVal,
          },
          { label: 'CAP LEFT', value: amountText(allowance?.left) },
        ]}
      />
      <Card>
        <ValueRow label="Platform" value={task.platform} />
        <ValueRow
          label="Type"
          value={`Microtask · ${task.isAutomatic ? 'auto-verify' : 'reviewed by the client'}`}
        />
        <ValueRow label="Turnaround" value={task.isAutomatic ? 'Instant' : 'Within 72 hours'} />
        <ValueRow label="Daily cap" value="$1.00 · 10 activities" />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  task: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
  text: { marginTop: 2, fontSize: 14, color: colors.text2 },
  reward: { fontWeight: '800', color: colors.greenVal },
});
