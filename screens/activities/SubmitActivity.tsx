/*
 * Renders a proof form whose fields depend on the submission mode, and sends what the member
 * entered. The draft comes from useWork under a key with the task id, and each render builds
 * newProof from it without the kinds that the mode doesn't take. Pressing the button hands that
 * object to useAction, which calls sendProof. If the reply is lost, the list of activities is
 * searched for the sent proof instead. Both ways end in the same activityId and activityName,
 * which the confirmation page receives.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { BAD_LINK } from '@/member-frame/cards/task/badLink';
import { ProofRow } from '@/member-frame/cards/task/ProofRow';
import { pickDocument } from '@/member-frame/cards/task/proofFiles';
import { useWork } from '@/member-frame/cards/task/useWork';
import {
  findArrival,
  notesOf,
  readArrivals,
  type Work,
  workRefusalIn,
} from '@/member-frame/data/tasks/activities';
import { Button, Card } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { hasSameArgs } from '@/member-frame/kit/once';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { number, record, text } from '@/utils/json';
import { Refused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { ProofText } from './ProofText';
import { PROOF_MODES, type ProofMode, proofModeNamed, startsLikeLink } from './proofModes';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Submits one proof of work, in the form that the task requires. */
export default function SubmitActivityScreen({ params, onNavigate, onBack }: Props) {
  // Route params can be strings. '7' becomes 7 here, so the draft key, the request and the name
  // under `once` agree on one number.
  const taskId = number(params.taskId);
  const modeKey = proofModeNamed(params.submissionMode);
  const mode: ProofMode = PROOF_MODES[modeKey];
  const work = useWork(`proof ${taskId}`, pickDocument, 'Please try again.');
  const { link, notes, proof } = work;
  const { file } = proof;
  const isEnough = mode.isEnough({ link, text: notes, hasFile: file !== undefined });

  // The draft may contain fields from another form for the same task. Don't send those that this
  // form doesn't show.
  const canAttach = (kind: ProofMode['takes'][number]) => mode.takes.includes(kind);
  const attachedFile = canAttach('file') ? file : undefined;
  // Empty strings become undefined, so an unfilled field counts as absent instead of as an empty
  // answer. The url, name and size come from the same attachedFile and can't disagree.
  const newProof = {
    proof_url: (canAttach('link') && link) || undefined,
    proof_text: (canAttach('text') && notes) || undefined,
    proof_file_url: attachedFile?.url,
    proof_filename: attachedFile?.filename,
    proof_file_size: attachedFile?.bytes,
    submission_mode: modeKey,
  };

  // The pair of taskId and newProof appears in draft.args and in the call to run, in the order of
  // sendProof's parameters. If one of them changes, the others must follow.
  const sending = useAction(sendProof, {
    alert: { refused: 'Cannot Submit', failed: 'Error' },
    failure: 'Submission failed',
    draft: { args: [taskId, newProof], forget: work.forget },
    once: {
      name: `task proof ${taskId}`,
      describe: () => ['your proof', 'submitted'],
      list: readArrivals,
      // Looks for the proof that was sent, not for what the form holds now, since the member can
      // go on typing meanwhile. The result needs the shape that sendProof returns, because onDone
      // takes either.
      match(newEntries, _, sentProof) {
        const activity = findArrival(newEntries, workIn(sentProof));
        return activity && { activityId: activity.id, activityName: activity.ownName };
      },
    },
    onDone(activity, [, sentProof]) {
      // newProof is the form as it stands now. A link changed from /1 to /12 while sending makes
      // the two differ, and the member is told. The page still moves on, because the earlier
      // version did arrive.
      if (!hasSameArgs(sentProof, newProof))
        bvAlert('Proof submitted', 'What you changed since then was not sent.');
      onNavigate('submission-confirmed', activity);
    },
  });

  return (
    <MintPage
      title="Submit Proof"
      backLabel="< Back"
      onBack={onBack}
      missing={!isEnough && !proof.isUploading && { text: mode.hint }}
      footer={
        <Button
          title={isEnough ? 'Submit Proof' : 'Complete the form to submit'}
          busy={sending.busy}
          disabled={!isEnough || proof.isUploading}
          onPress={() => void sending.run(taskId, newProof)}
        />
      }
    >
      <Card style={styles.task}>
        <Text style={styles.name}>{text(params.taskName) || 'Task'}</Text>
        <StatusPill tone="good" label={`${mode.icon} ${mode.title.toUpperCase()}`} dot={false} />
      </Card>
      {canAttach('link') && (
        <Field
          label="Proof URL"
          value={link}
          onChangeText={work.setLink}
          placeholder="https://www.tiktok.com/@you/video/123"
          keyboardType="url"
          autoCapitalize="none"
          autoCorrect={false}
          error={link && !startsLikeLink(link) ? 'Please enter a valid https:// URL' : undefined}
        />
      )}
      {canAttach('text') && (
        <ProofText
          value={notes}
          onChange={work.setNotes}
          isRequired={mode.takes.length === 1}
          usedLength={notesOf({ link, notes: '', file: attachedFile?.url }).length}
        />
      )}
      {canAttach('file') && (
        <>
          <Text style={styles.label}>Upload File</Text>
          <ProofRow
            proof={proof}
            icon="document-attach-outline"
            label="Select File (PDF, DOCX, XLSX, CSV, ZIP)"
            note={file && `${megabytes(file.bytes)} MB attached. Tap to replace.`}
            isReplaceable
          />
          {!file && <Text style={styles.hint}>Max 20MB.</Text>}
        </>
      )}
      <Text style={styles.hint}>{mode.hint}</Text>
    </MintPage>
  );
}

interface SubmittedActivity {
  activityId: number;
  activityName: string;
}

/**
 * Taken from the API method's second parameter, so a change there shows up as a type error here.
 */
type NewProof = Parameters<typeof api.submitActivityV2>[1];

/**
 * Absent links and notes become '', while an absent file stays undefined. Both the text to send
 * and the search after a lost reply go through here, so they work from the same three values.
 */
const workIn = ({ proof_url = '', proof_text = '', proof_file_url }: NewProof): Work => ({
  link: proof_url,
  notes: proof_text,
  file: proof_file_url,
});

async function sendProof(taskId: number, proof: NewProof): Promise<SubmittedActivity> {
  // The notes that the member typed are replaced by the combined text from notesOf. In the call
  // below, proof_text has to come after the spread, or the bare notes would win.
  const proof_text = notesOf(workIn(proof)) || undefined;
  const reply = await api.submitActivityV2(taskId, { ...proof, proof_text });
  // A refusal comes back as an ordinary reply. Unless it is thrown here, the action would count as
  // done and the confirmation page would open.
  const refusal = workRefusalIn(reply);
  if (refusal) {
    const fallback = refusal.isLinkRefused ? BAD_LINK : 'Please check your submission';
    throw new Refused('', refusal.error || fallback);
  }
  const { activity_id, name } = record(reply);
  return { activityId: number(activity_id), activityName: text(name) };
}

/**
 * Counts 1024 × 1024 bytes as one megabyte: 1,572,864 bytes give "1.5", and 10,240 bytes give
 * "0.0".
 */
const megabytes = (bytes: number): string => (bytes / 1024 / 1024).toFixed(1);

const styles = StyleSheet.create({
  task: { gap: 8 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
  label: { marginBottom: 6, fontSize: 13, fontWeight: '600', color: colors.text2 },
  hint: { ...mintType.small, marginTop: 8 },
});
