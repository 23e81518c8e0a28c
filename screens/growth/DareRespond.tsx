/*
 * Lets someone open a dare by its token and accept or pass on it. The loaded dare decides the
 * view: an error page, a loading page, the result if it has been answered, a waiting note for its
 * sender, or the answer form. When an answer goes through, the form hands an updated dare up to
 * the screen, which keeps it in state and so moves on to the result without loading again. Name
 * and photo live in a form draft until then.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { answerDare, answerOnce, type Dare, readDare } from '@/member-frame/data/dares';
import { Button, Card, Heading, LoadingState } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { pickSmallPhoto } from '@/platform/pickers';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';
import { UnopenedLink } from './UnopenedLink';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'> & { token: string };

/**
 * Being async, it turns the throw for an empty token into a rejected promise, so a missing token
 * reaches the same error page as a failed read.
 */
async function readDareByToken(token: string): Promise<Dare> {
  if (!token) throw new Error('No dare token provided');
  return readDare(token);
}

/** Opened by the link of a dare. The friend accepts it, with or without a photo, or passes. */
export default function DareRespondScreen({ token, onNavigate: go, onBack }: Props) {
  const {
    data: loadedDare,
    error,
    reload,
  } = useAsync(() => readDareByToken(token), [token], {
    neverAgain: true,
  });
  // Set only after a successful answer. It takes precedence over the loaded dare, which still says
  // pending.
  const [answeredDare, setAnsweredDare] = useState<Dare>();
  const dare = answeredDare ?? loadedDare;
  const openDeck = () => go('dares');
  // Without a token a retry could only fail the same way, so no retry handler is passed and
  // browsing dares is the way on.
  if (error) {
    return (
      <UnopenedLink
        symbol="😔"
        error={error}
        failure="Failed to load dare"
        onRetry={token ? reload : undefined}
        title="Browse Dares"
        onPress={openDeck}
      />
    );
  }
  if (!dare) {
    return (
      <MintPage onBack={onBack} backLabel="‹ Back">
        <LoadingState />
      </MintPage>
    );
  }
  // Comes before the check for the sender, so a sender who opens an answered dare sees the outcome
  // and not the waiting note. Past this line the dare is pending.
  if (dare.status !== 'pending') return <Result dare={dare} onCreate={openDeck} />;
  if (dare.isMine) {
    return (
      <MintPage centred onBack={onBack} backLabel="‹ Back">
        <Headline
          symbol={dare.emoji}
          title={dare.text}
          text={`You dared ${dare.recipient}. They haven’t answered yet.`}
        />
        <Button title="Create your own dare" onPress={openDeck} />
      </MintPage>
    );
  }
  // Passing the state setter directly is enough: storing the answered dare renders this screen
  // again, and the status check above then picks the result.
  return (
    <AnswerForm dare={dare} onBack={onBack} onCreate={openDeck} onAnswered={setAnsweredDare} />
  );
}

interface AnswerFormProps {
  dare: Dare;
  onBack: () => void;
  onCreate: () => void;
  onAnswered: (dare: Dare) => void;
}

/**
 * Mounted only for a pending dare that isn't the user's own.
 */
function AnswerForm({ dare, onBack, onCreate, onAnswered }: AnswerFormProps) {
  const { token, emoji, category, text, sender, recipient } = dare;
  // The draft holds the name as typed and the photo as bare base64 text, with '' meaning no photo.
  // Each change passes just the field that differs.
  const [{ name, proof }, change, forget] = useFormDraft('response', () => ({
    name: '',
    proof: '',
  }));
  // The trimmed name is what gets checked and sent, while the field keeps the typed spaces. A name
  // of spaces alone becomes '' and counts as missing.
  const responder = name.trim();
  const answering = useAction(answerDare, {
    alert: 'Error',
    failure: 'Failed to respond',
    draft: { args: [], forget },
    once: answerOnce(token),
    // The action yields the new status. Combined with the name just entered, it gives the result
    // page all it needs; the remaining fields come from the dare already loaded.
    onDone: (status) => onAnswered({ ...dare, responder, status }),
  });
  // Both buttons end here, and both need a name. A pass sends '' for the proof even if a photo was
  // picked, so the photo leaves the device only with an acceptance.
  const answer = (action: 'accept' | 'pass') => {
    if (responder) void answering.run(token, action, responder, action === 'accept' ? proof : '');
    else bvAlert('Enter your name', 'Let the sender know who responded!');
  };
  // A picker that returns nothing leaves any earlier photo in place. Failures are caught here
  // because the press handler discards the promise, so nothing further up would report them.
  const addPhoto = async () => {
    try {
      const photo = await pickSmallPhoto({ maxSide: 1280, quality: 0.6, isSquare: true });
      if (photo) change({ proof: photo });
    } catch {
      bvAlert('Error', 'Could not pick image');
    }
  };
  // One busy flag covers both buttons: while an answer is under way, Accept shows as busy and Pass
  // is disabled. The data URI prefix is added only for the preview, so the draft and the request
  // carry the bare base64.
  return (
    <MintPage onBack={onBack} backLabel="‹ Back">
      <Headline symbol={emoji} title={text} text={`${sender} dared ${recipient || 'you'}`} />
      <View style={styles.category}>
        <StatusPill dot={false} tone="good" label={category} />
      </View>
      <Field
        label="Your name"
        placeholder="Enter your name..."
        value={name}
        onChangeText={(newName) => change({ name: newName })}
        maxLength={MAX_LENGTHS.nickname}
      />
      <Text style={styles.label}>Upload proof (optional)</Text>
      <Pressable
        role="button"
        aria-label={proof ? 'Your photo. Tap to choose another one' : 'Tap to add photo'}
        onPress={() => void addPhoto()}
        style={[styles.proof, proof === '' && styles.noProof]}
      >
        {proof ? (
          <Image source={{ uri: `data:image/jpeg;base64,${proof}` }} style={styles.photo} />
        ) : (
          <>
            <Text aria-hidden style={styles.camera}>
              📷
            </Text>
            <Text style={styles.hint}>Tap to add photo</Text>
          </>
        )}
      </Pressable>
      <Button
        title="Accept Dare"
        busy={answering.busy}
        onPress={() => answer('accept')}
        style={styles.button}
      />
      <Button
        title="Pass"
        variant="secondary"
        disabled={answering.busy}
        onPress={() => answer('pass')}
      />
      <TextLink title="Create your own dare" onPress={onCreate} />
    </MintPage>
  );
}

/**
 * Serves both a dare answered just now and one that was already answered when the link was opened.
 */
function Result({ dare, onCreate }: { dare: Dare; onCreate: () => void }) {
  const { emoji, text, status, sender, responder } = dare;
  // Covers an answered dare that carries no responder name.
  const responderName = responder || 'Someone';
  // Accepting is sent as 'accept' but recorded as 'completed'. Every other status that gets here
  // is worded as a pass.
  const isAccepted = status === 'completed';
  return (
    <MintPage centred step="result">
      <Headline symbol={emoji} title={text} />
      <Card tone={isAccepted ? 'good' : undefined} style={styles.result}>
        <Heading style={[styles.outcome, isAccepted && { color: colors.greenVal }]}>
          {isAccepted ? 'Dare Accepted!' : 'Dare Passed'}
        </Heading>
        <Text style={styles.hint}>
          {isAccepted
            ? `${responderName} accepted this dare from ${sender}!`
            : `${responderName} passed on this dare.`}
        </Text>
      </Card>
      <Button title="Create your own dare" onPress={onCreate} />
    </MintPage>
  );
}

/**
 * The dashed frame in noProof applies only while there is no photo; with one, the square preview
 * sets the height and the rounded box clips its corners.
 */
const styles = StyleSheet.create({
  category: { flexDirection: 'row', justifyContent: 'center', marginTop: -space.sm },
  label: { marginTop: 14, marginBottom: 6, fontSize: 14, fontWeight: '700', color: colors.text2 },
  proof: { borderRadius: radius.md, overflow: 'hidden' },
  noProof: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 110,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.text3,
    backgroundColor: colors.bg1,
  },
  photo: { width: '100%', aspectRatio: 1 },
  camera: { fontSize: 28 },
  hint: {
    alignSelf: 'stretch',
    fontSize: 15,
    lineHeight: 22,
    textAlign: 'center',
    color: colors.text2,
  },
  button: { marginTop: space.lg, marginBottom: space.sm },
  result: { alignItems: 'center', gap: 6, padding: space.lg },
  outcome: { fontSize: 20, fontWeight: '800', color: colors.text3 },
});
