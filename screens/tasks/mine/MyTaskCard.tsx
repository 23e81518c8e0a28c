/*
 * Draws one of the member's own tasks as a card whose press leads to the screen that fits its
 * state. The values derived at the top decide which optional parts appear: progress, due text,
 * payment date and a call to action. Two states are in play: `state` drives the action, the due
 * text and the room link, while `shownState` picks the label and the route to the quiz.
 */
import { StyleSheet, Text, View } from 'react-native';
import { taskLooks } from '@/member-frame/cards/task/states';
import { dueOf, type OwnTask } from '@/member-frame/data/tasks/mine';
import { Card, Progress } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { longDate } from '@/utils/dates';
import { lookUp } from '@/utils/lookUp';
import type { ScreenProps } from '@/utils/routes';

const lookOf = taskLooks('applied');

/**
 * States without an entry get no action bar, though the card itself can still be pressed.
 */
const ACTIONS: Record<string, string> = {
  active: 'Continue task',
  queued: 'View queue position',
  qualifying: 'See the task',
};

type Props = { task: OwnTask } & Pick<ScreenProps, 'onNavigate'>;

export function MyTaskCard({ task, onNavigate }: Props) {
  const { fmtWalletUSD } = useMoney();
  const { state, stepCount, stepsDone, verdict } = task;
  // Shows the step being worked on, capped at the last one: 2 of 5 done reads "Step 3 of 5", and 5
  // of 5 done stays at "Step 5 of 5" instead of reaching 6.
  const stepNumber = Math.min(stepsDone + 1, stepCount);
  const isPaid = state === 'completed' || state === 'paid';
  // The due text is computed for a task with a verdict in whatever state, or for an active one
  // with a due time. The empty string hides the line.
  const dueText = verdict || (state === 'active' && task.dueIn) ? dueOf(task) : '';
  const action = lookUp(ACTIONS, state);
  // A verdict replaces the usual label and colour of the state.
  const look = verdict ? { label: verdict, tone: colors.orange } : lookOf(task.shownState);

  // The order of the tests matters: an active task goes to its room even if `shownState` is
  // 'qualifying'. States matched by neither test open the member's detail page.
  function openTask(): void {
    // `wire` goes along as the `task` parameter to the room and the member's detail page; the quiz
    // route gets only the id.
    const { taskId, wire } = task;
    if (state === 'active') onNavigate('task-room', { taskId, task: wire });
    // The task's own page can start the quiz.
    else if (task.shownState === 'qualifying') onNavigate('task-detail', { taskId });
    else onNavigate('my-task-detail', { taskId, task: wire });
  }

  // Progress needs at least one step, which also avoids dividing by zero; 2 of 5 steps fill 40
  // percent. If `longDate` gives nothing, the raw payment date is shown. The empty `View` in the
  // foot takes the place of the review label, so that `space-between` keeps the reward on the
  // right. The action bar has no handler of its own and relies on the press of the card.
  return (
    <Card onPress={openTask}>
      <View style={styles.line}>
        <StatusPill {...look} />
        <View style={styles.platform}>
          <Icon name="globe-outline" size={14} color={colors.text3} />
          <Text numberOfLines={1} style={styles.small}>
            {task.platform}
          </Text>
        </View>
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {task.name}
      </Text>
      <Text numberOfLines={1} style={styles.small}>
        {task.subtitle}
      </Text>
      {stepCount > 0 && (
        <View style={styles.progress}>
          <View style={styles.line}>
            <Text style={styles.small}>Progress</Text>
            <Text style={styles.small}>{`Step ${stepNumber} of ${stepCount}`}</Text>
          </View>
          <Progress pct={(stepsDone / stepCount) * 100} />
        </View>
      )}
      {dueText !== '' && <Text style={styles.due}>{dueText}</Text>}
      {isPaid && task.paidOn !== '' && (
        <Text style={styles.paid}>{`Paid · ${longDate(task.paidOn) || task.paidOn}`}</Text>
      )}
      <View style={[styles.line, styles.foot]}>
        {state === 'applied' && task.isUnderReview ? <StatusPill label="Under review" /> : <View />}
        <Text style={styles.small}>
          reward <Text style={styles.pay}>{fmtWalletUSD(task.pay)}</Text>
        </Text>
      </View>
      {action && (
        <View style={styles.lead}>
          <Text style={styles.leadText}>{action}</Text>
          <Icon name="arrow-forward" size={17} color={colors.btnInk} />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
  },
  platform: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  small: { flexShrink: 1, fontSize: 13, color: colors.text3 },
  name: { ...mintType.name, marginTop: 10, marginBottom: 2 },
  progress: { gap: 6, marginTop: 12 },
  due: { marginTop: 10, fontSize: 13, fontWeight: '600', color: colors.red },
  paid: { marginTop: 10, fontSize: 13, fontWeight: '600', color: colors.greenVal },
  foot: { marginTop: 10 },
  pay: { fontSize: 17, fontWeight: '800', color: colors.greenVal },
  lead: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 44,
    marginTop: 12,
    borderRadius: radius.sm,
    backgroundColor: colors.btnBg,
  },
  leadText: { fontSize: 15, fontWeight: '700', color: colors.btnInk },
});
