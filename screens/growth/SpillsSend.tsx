/*
 * Loads the question behind a link and sends the visitor's answer to it without a name. The token
 * drives both requests, and the form passes its text through `request` to `send`. Rendering goes
 * through the states in a fixed order: error, loading, sent, and then the form. The later ones
 * rely on the loaded question, so the checks can't be swapped freely.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { readSpillQuestion } from '@/member-frame/data/spills';
import { Button, Card, Heading, LoadingState } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { Refused, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { UnopenedLink } from './UnopenedLink';

type Props = Pick<ScreenProps, 'onNavigate'> & { token: string };

/**
 * Serves both as the message of a replaced error and as the fallback on the error page, so the
 * visitor reads the same words either way.
 */
const FAILURE = 'Could not load this spill';

/**
 * Passes on a refusal by the server unchanged, because its own words can explain why the link
 * doesn't work. Other errors, such as a lost connection, are replaced by the general text.
 */
async function readPrompt(token: string) {
  try {
    return await readSpillQuestion(token);
  } catch (error) {
    // An empty token makes an invalid path, so the request fails before it is sent.
    throw error instanceof Refused ? error : new Error(FAILURE);
  }
}

/** Opened by the link of a spill. Sends an anonymous message to its creator. */
export default function SpillsSendScreen({ token, onNavigate: go }: Props) {
  const { data, error, reload } = useAsync(() => readPrompt(token), [token], { neverAgain: true });
  // Only a finished send sets this, and nothing sets it back, so the thank-you page stays until
  // the visitor leaves.
  const [isSent, setSent] = useState(false);
  const form = useForm({
    name: 'spill message',
    initial: { message: '' },
    // Reduces the form's values to the plain text that `send` receives as its argument.
    request: ({ message }) => message,
    // A reply alone isn't enough: one without success, such as {}, has to count as a failure, or
    // the visitor would be told that a lost message was delivered.
    send: async (message) => requireSuccess(await api.sendSpill(token, message), 'Failed to send'),
    failure: 'Failed to send',
    once: {
      name: `spill ${token}`,
      // The name above includes the token, which keeps the attempts for two different spills
      // apart.
      describe: () => ['your anonymous message', 'delivered'],
      retryHint: 'If you send it again, it may arrive twice.',
    },
    onDone: () => setSent(true),
  });
  // The error page and the thank-you page both spread this object, so their buttons have the same
  // title and target.
  const ownSpillsButton = { title: 'Create your own Spills', onPress: () => go('spills') };
  // Comes before the check for data, since a failed first read leaves no data and would otherwise
  // look like endless loading. Without a token there is no retry, because the same request would
  // fail again.
  if (error) {
    return (
      <UnopenedLink
        symbol="🚫"
        error={error}
        failure={FAILURE}
        onRetry={token ? reload : undefined}
        {...ownSpillsButton}
      />
    );
  }
  // From here on, the question is loaded, so the code below can read its creator and prompt
  // without further checks.
  if (!data) {
    return (
      <MintPage>
        <LoadingState />
      </MintPage>
    );
  }
  const { creator, prompt } = data;
  if (isSent) {
    return (
      <MintPage centred step="sent">
        <Headline
          symbol="🎉"
          title="Message sent!"
          text={`Your anonymous message has been delivered to ${creator}`}
        />
        <Button {...ownSpillsButton} />
      </MintPage>
    );
  }
  // The button stays disabled while the text is empty or consists of spaces. The trim is just for
  // this check: the field keeps what the visitor typed. A problem is shown above the button and
  // leaves the form in place for another attempt.
  return (
    <MintPage>
      <Card tone="good" style={styles.card}>
        <Text style={styles.creator}>{`${creator} asks:`}</Text>
        <Heading level={1} style={styles.prompt}>
          {prompt}
        </Heading>
      </Card>
      <Field
        label="Your message"
        unlabelled
        placeholder="Type your anonymous message..."
        multiline
        maxLength={MAX_LENGTHS.spillMessage}
        autoFocus
        style={styles.field}
        {...form.text('message')}
      />
      {form.problem && (
        <LiveRegionText urgent style={styles.problem}>
          {form.problem}
        </LiveRegionText>
      )}
      <Button
        title="Send Anonymously"
        busy={form.busy}
        disabled={!form.values.message.trim()}
        onPress={form.submit}
      />
      <Text style={styles.hint}>Your name won’t be shown.</Text>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 8, padding: space.lg },
  creator: { fontSize: 15, fontWeight: '600', textAlign: 'center', color: colors.text2 },
  prompt: {
    fontSize: 21,
    fontWeight: '800',
    lineHeight: 28,
    textAlign: 'center',
    color: colors.text1,
  },
  field: { marginTop: 0, marginBottom: space.md },
  problem: { marginBottom: space.sm, fontSize: 14, lineHeight: 20, color: colors.red },
  hint: { marginTop: space.md, fontSize: 13, textAlign: 'center', color: colors.text2 },
});
