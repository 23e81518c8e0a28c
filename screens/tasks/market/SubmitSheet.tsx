/*
 * Shows a sheet in which the member enters a proof link and notes for one task and sends them. The
 * drafts live in the parent, keyed by participant id, so closing the sheet or switching tasks does
 * not discard them. Each keystroke passes through `changeDraft` to `onDrafts` and comes back in
 * `drafts`. The button starts `sending`, which gets the current draft and the callbacks for
 * clearing it and for finishing.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { useSubmitWork } from '@/member-frame/cards/task/useSubmitWork';
import type { TaskParticipant } from '@/member-frame/data/tasks/mine';
import { Button, Sheet } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';

/**
 * Stands in for a task without a draft, and also serves as the cleared value after sending.
 */
const EMPTY_DRAFT = { link: '', notes: '' };

/** What the member has typed, by participant id. */
export type Drafts = Readonly<Record<number, typeof EMPTY_DRAFT>>;

interface SubmitSheetProps {
  /** The sheet is open unless it is `undefined`. */
  task: TaskParticipant | undefined;
  drafts: Drafts;
  /**
   * Receives only the entry that changed, so the parent has to merge it into its drafts. Replacing
   * the whole record would lose what was typed for other tasks.
   */
  onDrafts: (changes: Drafts) => void;
  onClose: () => void;
  onDone: () => void;
}

const CHECKS = [
  'Work matches the task brief exactly',
  'All deliverables are included',
  'Proof link is accessible to the client',
];

/** Submits work. Keeps what the member has typed for a task until the server has accepted it. */
export function SubmitSheet(props: SubmitSheetProps) {
  const { task, drafts, onDrafts, onClose, onDone } = props;
  // The contents read `lastTask` while the open state follows `task`. This lets the sheet keep its
  // text while it closes, after `task` has become undefined.
  const lastTask = useLastDefined(task);
  const { fmtWalletUSD } = useMoney();
  // The 0 is only a placeholder for renders without a task, because the hooks below must run on
  // every render. Nothing can be sent with it, as no sheet is returned then.
  const participantId = lastTask?.participantId ?? 0;
  const draft = drafts[participantId] ?? EMPTY_DRAFT;
  // Spreads the current draft first so that the other field survives: with link 'a' and notes 'b',
  // changing the notes to 'c' gives link 'a' and notes 'c'.
  const changeDraft = (changes: Partial<typeof EMPTY_DRAFT>) =>
    onDrafts({ [participantId]: { ...draft, ...changes } });

  const sending = useSubmitWork({
    taskId: lastTask?.taskId ?? 0,
    work: draft,
    // The submission is addressed by participant id, not by the task id given above.
    send: (work) => api.submitTaskWork(participantId, work.link, work.notes),
    alert: 'Not submitted',
    refusal: 'That submission was refused. Your work has been kept.',
    failure: 'That did not reach the server. Your work has been kept.',
    // Overwrites the entry with empty fields instead of removing it, since a merged change cannot
    // delete a key.
    forgetDraft: () => onDrafts({ [participantId]: EMPTY_DRAFT }),
    onDone,
  });

  // Must stay below the hooks: returning before them would change the number of hooks between
  // renders, which React does not allow.
  if (!lastTask) return null;
  // The entry fee appears only when it is above 0, and an empty deadline reads "72h review". A
  // link of only spaces keeps the button disabled, while the notes may stay empty.
  return (
    <Sheet
      open={task !== undefined}
      onClose={onClose}
      title={`Submit work — ${lastTask.name}`}
      withCross
      maxHeight="92%"
      scroll
    >
      <View style={styles.figures}>
        <Fact label="PAYOUT" value={fmtWalletUSD(lastTask.pipelinePay)} />
        {lastTask.entryUsd > 0 && <Fact label="ENTRY" value={fmtWalletUSD(lastTask.entryUsd)} />}
        <Fact label="DEADLINE" value={lastTask.deadline || '72h review'} />
      </View>
      <Text style={styles.label}>BEFORE YOU SUBMIT</Text>
      {CHECKS.map((check) => (
        <View key={check} style={styles.check}>
          <Icon name="checkmark-circle" size={17} color={colors.greenVal} />
          <Text style={styles.text}>{check}</Text>
        </View>
      ))}
      <Field
        label="Proof link"
        value={draft.link}
        onChangeText={(link) => changeDraft({ link })}
        placeholder="https:// link to the published work"
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <Field
        label="Notes for the client (optional)"
        value={draft.notes}
        onChangeText={(notes) => changeDraft({ notes })}
        placeholder="Anything they need to know to review this quickly"
        multiline
      />
      <Button
        title={sending.busy ? 'Submitting...' : 'Submit work'}
        busy={sending.busy}
        disabled={!draft.link.trim()}
        onPress={() => void sending.run()}
        style={styles.button}
      />
      <Text style={styles.note}>
        The client has 72 hours to review. If they do not respond, the submission auto-approves and
        pays out. Rejected work can be revised once.
      </Text>
    </Sheet>
  );
}

/**
 * Groups the label and value into one accessible element, so a screen reader announces them
 * together, as in "PAYOUT: $5.00", and not as two separate texts.
 */
function Fact({ label, value }: { label: string; value: string }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.fact}>
      <Text style={styles.label}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: 10, marginBottom: 14 },
  fact: { flex: 1 },
  label: { fontSize: 12, fontWeight: '700', color: colors.text3 },
  value: { marginTop: 2, fontSize: 15, fontWeight: '800', color: colors.text1 },
  check: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 7 },
  text: { flex: 1, fontSize: 14, color: colors.text1 },
  button: { marginTop: 16 },
  note: { marginTop: 10, fontSize: 12, lineHeight: 17, color: colors.text3 },
});
