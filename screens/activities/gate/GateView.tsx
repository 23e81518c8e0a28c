/*
 * Draws the page on which a member checks a task's requirements and applies for it. It keeps no
 * state: the parent passes in the load state, the requirements and the handlers. While the gate
 * loads, a loading view takes the place of the whole content. Afterwards the footer offers either
 * to open the task or to apply, and the requirements are listed with the met ones highlighted. The
 * footer and the fee warning need loaded data, so without it there is no way to apply.
 */
import { StyleSheet, Text, View } from 'react-native';
import { MAY_BE_PAID, quitWarning } from '@/member-frame/data/tasks/quiz';
import { Async, Button, Card, Heading, LoadingState } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { type AsyncState, pullToRefresh } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import type { GateTask, Requirement } from './requirements';

interface GateViewProps {
  task: GateTask;
  requirements: readonly Requirement[];
  /**
   * The data has an unknown type because this view only checks whether it is there. What it means
   * for the member arrives separately, in the requirements.
   */
  gate: AsyncState<unknown>;
  busy: boolean;
  /** The member has applied before, and may have paid already. */
  mayBePaid: boolean;
  onApply: () => void;
  /** Opens the task. Set if the member has a place on it, or a quiz that is paid for. */
  onOpenTask: (() => void) | undefined;
  onBack: () => void;
}

export function GateView(props: GateViewProps) {
  const { task, requirements, gate, busy, mayBePaid, onApply, onOpenTask, onBack } = props;
  const { name, tier, fee } = task;
  // Stays false after a load that gave no data. The requirements may then rest on an assumed
  // status, so neither the apply button nor the text about a missing requirement is shown.
  const isLoaded = gate.data !== undefined;
  // The first unmet requirement in list order, which is the one that the page names as still
  // missing. An empty list has none and so counts as meeting them all.
  const unmet = requirements.find(({ isMet }) => !isMet);
  const meetsAll = !unmet;
  if (gate.loading) {
    return (
      <MintPage title="Apply to task" onBack={onBack}>
        <LoadingState />
      </MintPage>
    );
  }
  // A set onOpenTask takes precedence over applying. With mayBePaid the apply button works even if
  // a requirement is unmet, so a member whose diamonds already went to the fee isn't locked out. A
  // fee of 5 gives the title "Pay 5 💎 & start quiz", a fee of 0 gives "Apply", and busy overrides
  // both.
  return (
    <MintPage
      title="Apply to task"
      onBack={onBack}
      refresh={pullToRefresh(gate)}
      missing={
        isLoaded && !onOpenTask && !mayBePaid && unmet && { text: `Still missing: ${unmet.title}` }
      }
      footer={
        isLoaded &&
        (onOpenTask ? (
          <Button title="View task" onPress={onOpenTask} />
        ) : (
          <>
            {mayBePaid && <Text style={styles.paid}>{MAY_BE_PAID}</Text>}
            <Button
              title={busy ? 'Applying...' : fee > 0 ? `Pay ${fee} 💎 & start quiz` : 'Apply'}
              busy={busy}
              disabled={!meetsAll && !mayBePaid}
              onPress={onApply}
            />
          </>
        ))
      }
    >
      <Card style={styles.task}>
        <Text aria-hidden allowFontScaling={false} style={styles.sign}>
          ✍️
        </Text>
        <View style={styles.words}>
          <StatusPill tone="good" label={tier.toUpperCase()} dot={false} />
          <Text style={styles.name}>{name}</Text>
        </View>
      </Card>
      <Heading style={styles.label}>
        {meetsAll ? 'THE GATE — YOU MEET ALL 3' : 'THE GATE — CHECK REQUIREMENTS'}
      </Heading>
      <Async load={gate}>
        {() =>
          requirements.map(({ icon, title, text, note, isMet }) => (
            <Card key={title} style={[styles.requirement, isMet && styles.met]}>
              <ListRow
                icon={icon}
                title={title}
                text={text}
                right={<Text style={[styles.note, isMet && styles.good]}>{note}</Text>}
              />
            </Card>
          ))
        }
      </Async>
      <Card tone="good">
        <Text style={styles.title}>🎓 Two different quizzes</Text>
        <Text style={styles.text}>
          <Text style={styles.strong}>Quiz Challenge (Solo Play)</Text> = earn 💎 Diamonds
        </Text>
        <Text style={styles.text}>
          <Text style={styles.strong}>Skill Gate (this quiz)</Text> = prove you can do the work
        </Text>
      </Card>
      {isLoaded && fee > 0 && (
        <Card tone="warn">
          <Text style={styles.text}>
            ⚠️ The <Text style={styles.strong}>{fee} 💎</Text> entry is non-refundable and charged
            when you start the skill gate quiz. {quitWarning(fee)}
          </Text>
        </Card>
      )}
    </MintPage>
  );
}

const styles = StyleSheet.create({
  task: { flexDirection: 'row', gap: 12 },
  sign: { fontSize: 30 },
  words: { flex: 1, minWidth: 0, gap: 6 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
  label: { marginTop: 4, marginBottom: 8, fontSize: 12, fontWeight: '700', color: colors.text3 },
  requirement: { marginBottom: 8, paddingVertical: 2, borderWidth: 1 },
  met: { borderColor: colors.green },
  note: { fontSize: 14, fontWeight: '700', color: colors.red },
  paid: { marginBottom: 8, fontSize: 13, lineHeight: 18, color: colors.goldVal },
  good: { color: colors.greenVal },
  title: { ...mintType.label, marginBottom: 4 },
  text: { fontSize: 14, lineHeight: 21, color: colors.text2 },
  strong: { fontWeight: '700', color: colors.text1 },
});
