/*
 * Collects a question and two options, previews them, creates the poll and then offers to share
 * it. The parent owns the typed texts: each keystroke goes up through `onChange` and comes back in
 * `texts`. Submitting checks the trimmed texts and runs the creating action, whose result is a
 * ready share message. That message feeds the closing alert, and each of its buttons leads to
 * `onShared`.
 */
import { StyleSheet, Text } from 'react-native';
import {
  createPoll,
  type PollTexts,
  pollLink,
  pollMessage,
  readPolls,
} from '@/member-frame/data/polls';
import { Button, Card } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerOnWhatsApp, offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { useBackButton } from '@/platform/backButton';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { Options } from './Options';

export const EMPTY_POLL: PollTexts = { question: '', a: '', b: '' };

interface PollFormProps {
  texts: PollTexts;
  /**
   * Gets only the field that changed, such as `{ a: 'Tea' }`, so the parent must merge it into the
   * other texts.
   */
  onChange: (changes: Partial<PollTexts>) => void;
  /** Called with the texts as they were sent, after the poll was created. */
  onCreated: (sentTexts: PollTexts) => void;
  onClose: () => void;
  /** Called after the member has shared the poll or chosen not to. */
  onShared: () => void;
}

/** Creates a poll, and then offers to share it. */
export function PollForm({ texts, onChange, onCreated, onClose, onShared }: PollFormProps) {
  // The trimmed copy is what gets checked and sent, while the fields keep showing the raw texts;
  // trimming those would swallow a space typed before the next word. " Tea " is sent as "Tea", and
  // a text of spaces alone becomes '' and counts as missing.
  const poll = { question: texts.question.trim(), a: texts.a.trim(), b: texts.b.trim() };
  // Both ways to a result, a normal reply and a `match` in the list, give the same `{ message }`
  // shape, which `onDone` relies on. `draft.args` holds the trimmed poll, but `forget` hands
  // `onCreated` the untrimmed `texts`, so the parent gets back the same strings it passed in.
  const creating = useAction(
    async (newPoll: PollTexts) => ({ message: pollMessage(newPoll, await createPoll(newPoll)) }),
    {
      alert: 'Error',
      failure: 'Failed to create poll',
      draft: { args: [poll], forget: () => onCreated(texts) },
      once: {
        name: 'poll',
        describe: ({ question }) => [`your poll “${question}”`, 'created'],
        list: readPolls,
        // Recognises the sent poll by its three texts, since no id is known at this point. The
        // comparison is exact, so an entry that differs by one space or capital is not a match,
        // and the result is then undefined.
        match: (newEntries, newPoll) => {
          const { question, a, b } = newPoll;
          const match = newEntries.find(
            (one) => one.question === question && one.a === a && one.b === b,
          );
          return match && { message: pollMessage(newPoll, pollLink(match.id)) };
        },
        awayButton: 'Share it',
      },
      // "Later" calls `onShared` directly; the two sharing buttons wait until the sharing promise
      // has resolved, so the parent doesn't move on while the share is still being offered.
      onDone: ({ message }) => {
        bvAlert('Poll Created!', 'Share it with friends?', [
          { text: 'Later', style: 'cancel', onPress: onShared },
          { text: 'WhatsApp', onPress: () => void offerOnWhatsApp(message).then(onShared) },
          { text: 'Share', onPress: () => void offerToShare({ message }).then(onShared) },
        ]);
      },
    },
  );
  useBackButton(() => {
    onClose();
    return true;
  });
  // Used for the preview as well as the check in `submit`, so the preview appears only for a poll
  // that would pass.
  const hasOptions = poll.a !== '' && poll.b !== '';
  // Shows one alert at a time, the question first: with all three fields empty, the member sees
  // only "Enter a question".
  const submit = () => {
    if (!poll.question) bvAlert('Required', 'Enter a question');
    else if (!hasOptions) bvAlert('Required', 'Enter both options');
    else void creating.run(poll);
  };
  return (
    <MintPage
      title="Create a Poll"
      subtitle="Ask a question, share to WhatsApp, see what people think!"
      onBack={onClose}
      backLabel="← Back to polls"
    >
      <Field
        label="Your question"
        placeholder="e.g. Who is the greatest runner: Kipchoge or Rudisha?"
        multiline
        value={texts.question}
        onChangeText={(question) => onChange({ question })}
        maxLength={MAX_LENGTHS.line}
        style={styles.first}
      />
      <Field
        label="Option A"
        placeholder="e.g. Kipchoge"
        value={texts.a}
        onChangeText={(a) => onChange({ a })}
        maxLength={MAX_LENGTHS.pollOption}
      />
      <Field
        label="Option B"
        placeholder="e.g. Rudisha"
        value={texts.b}
        onChangeText={(b) => onChange({ b })}
        maxLength={MAX_LENGTHS.pollOption}
      />
      {poll.question !== '' && hasOptions && (
        <Card style={styles.preview}>
          <Text style={styles.label}>Preview</Text>
          <Text style={styles.question}>{texts.question}</Text>
          <Options a={poll.a} b={poll.b} />
        </Card>
      )}
      <Button title="Create & Share" busy={creating.busy} onPress={submit} style={styles.submit} />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  first: { marginTop: 0 },
  preview: { marginTop: space.lg, marginBottom: 0 },
  label: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  question: {
    marginVertical: space.sm,
    fontSize: 18,
    fontWeight: '700',
    lineHeight: 25,
    color: colors.text1,
  },
  submit: { marginTop: space.lg },
});
