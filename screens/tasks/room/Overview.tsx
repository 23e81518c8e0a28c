/*
 * Lays out the main view of one task: the reward and its payment state, the progress steps, the
 * checklist, the way to hand in work, and the brief. All of it is drawn from the room and
 * checklist passed in; the only state held here is the text of a to-do being typed. Taps leave
 * through the callbacks or through the checklist's own functions. Two parts are conditional: the
 * checklist needs a checklist object, and the deliverable card needs room.takesWork.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { TaskRoom } from '@/member-frame/data/tasks/room';
import { Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { ListRow, ValueRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import type { Checklist } from './useChecklist';

interface OverviewProps {
  room: TaskRoom;
  /** Undefined if the member can't change it now. */
  checklist: Checklist | undefined;
  /**
   * Reached only through the deliverable card, so it can't be called from here while
   * room.takesWork is false.
   */
  onSubmit: () => void;
  onMessage: () => void;
}

/**
 * PAID, FUNDED and UNPAID have the same four keys, so Overview can unpack whichever one it picks
 * without further checks. With “as const”, the icon names keep their literal types instead of
 * widening to string.
 */
const PAID = {
  icon: 'checkmark-circle',
  label: 'PAID',
  title: 'Work approved',
  text: 'It is in your Task Earnings.',
} as const;

const FUNDED = {
  icon: 'lock-closed',
  label: 'IN ESCROW',
  title: 'Payment protected',
  text: 'Released to your Task Wallet after approval.',
} as const;

/**
 * The title is empty on purpose: Overview leaves out the title line in that case, so no blank line
 * appears above the text.
 */
const UNPAID = {
  icon: 'wallet-outline',
  label: 'REWARD',
  title: '',
  text: 'Paid into your Task Wallet after approval.',
} as const;

export function Overview({ room, checklist, onSubmit, onMessage }: OverviewProps) {
  const { fmtWalletUSD } = useMoney();
  // The order matters: isPaid is tested first, so a room that is both funded and paid shows PAID.
  // FUNDED needs isFunded without isPaid, and UNPAID is left for rooms with neither.
  const { icon, label, title, text } = room.isPaid ? PAID : room.isFunded ? FUNDED : UNPAID;
  return (
    <>
      <Card tone="good" style={styles.pay}>
        <Icon name={icon} size={22} color={colors.greenVal} />
        <View>
          <Text style={styles.tiny}>{label}</Text>
          <Text style={styles.reward}>{fmtWalletUSD(room.reward)}</Text>
        </View>
        <View style={styles.words}>
          {title !== '' && <Text style={styles.strong}>{title}</Text>}
          <Text style={styles.small}>{text}</Text>
        </View>
      </Card>
      <Steps steps={room.steps} />
      {checklist && <Todos checklist={checklist} />}
      {room.takesWork && <Deliverable onSubmit={onSubmit} />}
      <Card>
        <Text style={styles.strong}>Task brief</Text>
        {room.description !== '' && (
          <LinkedText selectable text={room.description} style={styles.text} />
        )}
        <ValueRow label="Turnaround" value={room.turnaround} />
      </Card>
      <ListRow
        icon="chatbubble-outline"
        title={`Message ${room.employerName}`}
        text="Questions about the brief? Ask here."
        onPress={onMessage}
      />
    </>
  );
}

/**
 * The whole card is one button, so the “Add” at its end is plain text with no press handler. The
 * accessibility label gives screen readers one sentence that also says where the press leads.
 */
function Deliverable({ onSubmit }: Pick<OverviewProps, 'onSubmit'>) {
  return (
    <>
      <Heading style={styles.head}>Deliverable</Heading>
      <Card
        onPress={onSubmit}
        accessibilityLabel="Add your proof. Opens the submission screen."
        style={styles.proof}
      >
        <Icon name="cloud-upload-outline" size={22} color={colors.greenVal} />
        <View style={styles.words}>
          <Text style={styles.strong}>Add your proof</Text>
          <Text style={styles.small}>Paste a link or attach supporting files.</Text>
        </View>
        <Text style={styles.add}>Add</Text>
      </Card>
    </>
  );
}

/**
 * Draws each step as a circle on a rail beside its words. The circle is filled if the step is done
 * or active, but the line below it is coloured only if the step is done, and the last step has no
 * line. With three steps, the first done and the second active, the rail shows a tick and a
 * coloured line, then a filled 2 and a plain line, then an outlined 3.
 */
function Steps({ steps }: Pick<TaskRoom, 'steps'>) {
  // An empty list is treated as a failed load, not as a task without steps. In the rows, the index
  // replaces an empty key, so that such steps still get distinct React keys.
  return (
    <>
      <Heading style={styles.head}>Task progress</Heading>
      {steps.length === 0 && (
        <Card>
          <Text style={styles.strong}>Progress unavailable</Text>
          <Text style={styles.small}>
            We could not load the steps for this task. Pull down to retry.
          </Text>
        </Card>
      )}
      {steps.map(({ key, label, sub, done, active }, index) => (
        <View key={key || index} style={styles.step}>
          <View style={styles.rail}>
            <View style={[styles.dot, (done || active) && styles.reached]}>
              {done ? (
                <Icon name="checkmark" size={15} color={colors.btnInk} />
              ) : (
                <Text style={[styles.number, active && styles.onReached]}>{index + 1}</Text>
              )}
            </View>
            {index < steps.length - 1 && <View style={[styles.way, done && styles.walked]} />}
          </View>
          <View style={styles.stepWords}>
            <View style={styles.stepHead}>
              <Text style={[styles.strong, done && styles.past]}>{label}</Text>
              {active && <StatusPill dot={false} tone="full" label="YOU ARE HERE" />}
            </View>
            {sub !== '' && <Text style={styles.small}>{sub}</Text>}
          </View>
        </View>
      ))}
    </>
  );
}

/**
 * Until the items have loaded, the count and the rows are left out, but the input still works:
 * useChecklist keeps early changes and applies them once it has the list.
 */
function Todos({ checklist }: { checklist: Checklist }) {
  const { items, problem, toggleTodo, addTodo } = checklist;
  // Kept apart from the checklist, so typing neither changes the list nor starts a save.
  const [draft, setDraft] = useState('');
  // Runs from both the plus button and the keyboard's “done” key.
  function addDraft(): void {
    // The plus button is disabled for blank text, but the “done” key is not, so this check is what
    // keeps blank to-dos out.
    if (!draft.trim()) return;
    addTodo(draft.trim());
    // Cleared without waiting for the save. If the save fails, the new to-do stays in the list and
    // the problem is shown below the field.
    setDraft('');
  }
  return (
    <>
      <View style={styles.line}>
        <Heading style={[styles.head, styles.words]}>Your checklist</Heading>
        {items && (
          <Text style={styles.small}>
            {`${items.filter(({ done }) => done).length} of ${items.length} done`}
          </Text>
        )}
      </View>
      {items?.map((todo) => (
        <Pressable
          key={todo.id}
          role="checkbox"
          aria-checked={todo.done}
          onPress={() => toggleTodo(todo)}
          style={({ pressed }) => [styles.todo, pressed && styles.pressed]}
        >
          <Icon
            name={todo.done ? 'checkmark-circle' : 'ellipse-outline'}
            size={23}
            color={todo.done ? colors.greenVal : colors.text3}
          />
          <Text style={[styles.todoText, todo.done && styles.ticked]}>{todo.text}</Text>
        </Pressable>
      ))}
      <View style={styles.line}>
        <Field
          label="New to-do"
          unlabelled
          value={draft}
          onChangeText={setDraft}
          placeholder="Add a to-do..."
          returnKeyType="done"
          onSubmitEditing={addDraft}
          maxLength={500}
          style={styles.draft}
        />
        <Pressable
          role="button"
          aria-label="Add to-do"
          disabled={!draft.trim()}
          onPress={addDraft}
          style={[styles.plus, !draft.trim() && styles.off]}
        >
          <Icon name="add" size={24} color={colors.btnInk} />
        </Pressable>
      </View>
      {problem && (
        <LiveRegionText urgent style={styles.problem}>
          {problem}
        </LiveRegionText>
      )}
    </>
  );
}

/**
 * The rail's line has flex 1, so it grows with the words beside it and reaches the next circle. In
 * the pay card, the wrap and the minimum width of 130 move the words to a new line when a narrow
 * screen would squeeze them.
 */
const styles = StyleSheet.create({
  pay: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  words: { flex: 1, minWidth: 130 },
  tiny: { fontSize: 11, fontWeight: '700', letterSpacing: 0.4, color: colors.text2 },
  reward: { fontSize: 24, fontWeight: '800', color: colors.greenVal },
  strong: mintType.label,
  small: { ...mintType.small, marginTop: 2 },
  text: { marginVertical: 8, fontSize: 15, lineHeight: 22, color: colors.text1 },
  head: { ...mintType.h2, marginTop: 16, marginBottom: 10 },
  step: { flexDirection: 'row', gap: 12 },
  rail: { alignItems: 'center' },
  dot: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: colors.text3,
    borderRadius: 14,
  },
  reached: { borderColor: colors.greenVal, backgroundColor: colors.greenVal },
  number: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  onReached: { color: colors.btnInk },
  way: { flex: 1, width: 2, minHeight: 14, backgroundColor: colors.border },
  walked: { backgroundColor: colors.green },
  stepWords: { flex: 1, paddingTop: 3, paddingBottom: 16 },
  stepHead: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  past: { color: colors.text3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  todo: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 46,
    paddingVertical: 8,
  },
  pressed: { opacity: 0.7 },
  off: { opacity: 0.45 },
  todoText: { flex: 1, fontSize: 15, lineHeight: 21, color: colors.text1 },
  ticked: { textDecorationLine: 'line-through', color: colors.text3 },
  draft: { flex: 1, marginTop: 4 },
  plus: {
    width: 50,
    height: 50,
    marginTop: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 15,
    backgroundColor: colors.btnBg,
  },
  problem: { marginTop: 8, fontSize: 13, lineHeight: 18, color: colors.red },
  proof: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  add: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
});
