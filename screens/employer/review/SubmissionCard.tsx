/*
 * Shows one submission to the employer, with its facts, caption and proofs, and lets them approve
 * it, send it back or reject it. The parent owns the note: the card asks for it to be opened,
 * reports each change, and reports when a decision makes it obsolete. Whether `note` is undefined
 * decides what the buttons do, so the first press on "Ask for changes" or "Reject" opens the field
 * and the next one sends. All decisions go through `useDeciding`, whose `busy` state disables the
 * buttons meanwhile.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { isOurs } from '@/api/media';
import { fileKind, proofPage } from '@/member-frame/cards/task/proofPage';
import { type Decision, useDeciding } from '@/member-frame/cards/task/useDeciding';
import type { TaskActivity } from '@/member-frame/data/tasks/activities';
import { Button, Card, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { NOT_OPENED, openOutside } from '@/member-frame/kit/openOutside';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { focusPart } from '@/platform/focus';
import { POST_TASK_TIERS } from '@/screens/employer/post/form';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { withoutGaps } from '@/utils/gaps';
import { lookUp } from '@/utils/lookUp';
import { serverNow, serverTime } from '@/utils/time';
import { siteOf } from '@/utils/url';

/**
 * A state that is missing here is shown as the server sent it.
 */
const STATES: Readonly<Record<string, string | undefined>> = {
  submitted: 'Submitted',
  pending_review: 'Awaiting review',
  in_review: 'In review',
};

/** The most that a microtask pays, in dollars. Larger payments need a second press. */
const [{ max: MAX_UNCONFIRMED }] = POST_TASK_TIERS;

interface SubmissionCardProps {
  activity: TaskActivity;
  /** The note to the worker. Undefined while its field is closed. */
  note: string | undefined;
  /**
   * The parent must answer this by passing a defined `note`, such as an empty string. Otherwise
   * the field stays closed and the next press asks for it again.
   */
  onNoteOpen: () => void;
  onNote: (note: string) => void;
  onDecided: () => void;
}

export function SubmissionCard(props: SubmissionCardProps) {
  const { activity, note, onNoteOpen, onNote, onDecided } = props;
  // `canFund` limits only the approval. Sending back and rejecting stay possible without it, and
  // `blockedReason` is shown to explain the disabled button.
  const { state, caption, payout, proofUrl, fileUrl, canFund, blockedReason } = activity;
  const { fmtWalletUSD } = useMoney();
  const workerName = activity.workerName || 'Member';
  const deciding = useDeciding(activity, {
    alert: 'Not done',
    failure: 'The action failed.',
    // The worker may submit again, and must not get the same note.
    forget: onDecided,
    onDone: ({ outcome, paidAmount }) => {
      // A missing or zero amount leaves the payment out, so the sentence ends after the outcome.
      const paymentText = paidAmount ? ` — ${fmtWalletUSD(paidAmount)} paid` : '';
      bvAlert('Done', `${workerName}'s submission was ${outcome}${paymentText}.`);
    },
  });
  const approve = () => {
    // A payout equal to the limit is still approved at once. An open note also leads to the
    // question, even for a small payout, because neither way of approving passes the note on.
    if (payout > MAX_UNCONFIRMED || note !== undefined) deciding.askToApprove();
    else deciding.run('approve');
  };
  // A ref, not state: it only carries a fact from the press to the moment when the note's view
  // appears, and needs no render of its own.
  const isOpening = useRef(false);
  /** The first press opens the note, and the second sends the decision. */
  const decideWithNote = (decision: Decision) => {
    // Must be set before `onNoteOpen`, because the view that reads it appears as a result of that
    // call. An empty note counts as open, so it is sent as it is.
    isOpening.current = note === undefined;
    if (note === undefined) onNoteOpen();
    else deciding.run(decision, note);
  };
  /** The pressed button loses the keyboard's focus, because it is replaced. */
  const focusNewNote = (noteView: View | null) => {
    // This function is made anew on each render, so React may call it again while the employer
    // types. Clearing the flag below limits the focus to the first time. A card that appears with
    // its note already open doesn't take the focus at all.
    if (noteView && isOpening.current) focusPart(noteView);
    isOpening.current = false;
  };
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <View style={styles.names}>
          <Text style={styles.worker}>{workerName}</Text>
          <Text numberOfLines={1} style={styles.text}>
            {activity.taskName}
          </Text>
        </View>
        <StatusPill label={lookUp(STATES, state) ?? state} dot={false} />
      </Row>
      <Facts activity={activity} />
      {caption !== '' && <Caption text={withoutGaps(caption)} />}
      {(proofUrl !== '' || fileUrl !== '') && (
        <Row style={styles.proofs}>
          {proofUrl !== '' && <Proof address={proofUrl} title="View proof ↗" />}
          {fileUrl !== '' && <Proof address={fileUrl} title={`View ${fileKind(fileUrl)} ↗`} />}
        </Row>
      )}
      {!canFund && (
        <View style={styles.blocked}>
          <Text style={styles.reason}>{blockedReason}</Text>
        </View>
      )}
      {note !== undefined && (
        <View ref={focusNewNote}>
          <Field
            label={`Note to ${workerName}`}
            unlabelled
            multiline
            placeholder="What needs to change? (shown to the worker)"
            value={note}
            onChangeText={onNote}
            style={styles.note}
          />
        </View>
      )}
      <Button
        title={deciding.busy ? '…' : 'Approve & pay'}
        disabled={!canFund || deciding.busy}
        onPress={approve}
      />
      <Row
        // The first press replaces these buttons, so that a double tap can't send a decision.
        key={note === undefined ? 'open' : 'send'}
        style={styles.actions}
      >
        <Button
          title={note === undefined ? 'Ask for changes' : 'Send back'}
          variant="secondary"
          disabled={deciding.busy}
          onPress={() => decideWithNote('revise')}
          style={styles.action}
        />
        <Button
          title="Reject"
          variant="danger"
          disabled={deciding.busy}
          onPress={() => decideWithNote('reject')}
        />
      </Row>
    </Card>
  );
}

/**
 * Joins the known facts with dots. After 5 hours, with 2 revisions and a payout, it reads "5h ago
 * · revision 2 · " and then the amount. The payout is a separate element because it has its own
 * style, so its dot is added by hand, and only if something stands before it.
 */
function Facts({ activity }: { activity: TaskActivity }) {
  const { submittedAt, revisionCount, payout } = activity;
  const { fmtWalletUSD } = useMoney();
  const revisionText = revisionCount > 0 && `revision ${revisionCount}`;
  // Drops the empty string of an unreadable date and the `false` of a first submission, which
  // would otherwise leave stray dots.
  const facts = [timeSince(submittedAt), revisionText].filter(Boolean);
  return (
    <Text style={styles.text}>
      {facts.join(' · ')}
      {payout > 0 && facts.length > 0 && ' · '}
      {payout > 0 && <Text style={styles.pay}>{`${fmtWalletUSD(payout)} on approval`}</Text>}
    </Text>
  );
}

/** More than this may not fit into three lines. */
const SHORT_LENGTH = 100;

/** What the worker wrote. It may be the whole work, so pressing it shows the full text. */
function Caption({ text }: { text: string }) {
  const [isOpen, setOpen] = useState(false);
  // Exactly 100 characters on up to three lines count as short. Line breaks are counted too,
  // because four lines of one word each are short in length but would still be cut.
  const isLong = text.length > SHORT_LENGTH || text.split('\n').length > 3;
  if (!isLong) return <Text style={styles.caption}>{text}</Text>;
  return (
    <Pressable role="button" aria-expanded={isOpen} onPress={() => setOpen(!isOpen)}>
      <Text numberOfLines={isOpen ? undefined : 3} style={styles.caption}>
        {text}
      </Text>
      <Text style={styles.more}>{isOpen ? 'Show less' : 'Show all'}</Text>
    </Pressable>
  );
}

function Proof({ address, title }: { address: string; title: string }) {
  // Without a page to open, the address is shown as plain text, so the employer can still read
  // what the worker sent.
  const pageUrl = proofPage(address);
  if (!pageUrl) return <Text style={styles.text}>{address}</Text>;
  const openProof = () => void openOutside(pageUrl, NOT_OPENED);
  // Files are on our own server.
  const site = isOurs(pageUrl) ? undefined : siteOf(pageUrl);
  return (
    <View style={styles.proof}>
      <TextLink title={title} onPress={openProof} />
      {site && <Text style={[styles.text, styles.site]}>{`Opens ${site}`}</Text>}
    </View>
  );
}

const HOUR_MS = 3_600_000;

/** Returns how long ago this was, in whole hours or days. */
function timeSince(submittedAt: string, now = serverNow()): string {
  const hours = Math.floor((now - serverTime(submittedAt)) / HOUR_MS);
  // NaN is neither below 1 nor below 24, so without this line an unreadable date would show as
  // "NaNd ago".
  if (Number.isNaN(hours)) return '';
  // Also covers a time slightly in the future, which gives negative hours.
  if (hours < 1) return 'just now';
  // Days are rounded down: 23 hours give "23h ago", and 47 hours give "1d ago".
  return hours < 24 ? `${hours}h ago` : `${Math.floor(hours / 24)}d ago`;
}

/**
 * `action` lets the first button of its row take the width that "Reject" leaves. The negative
 * margin of `site` draws the name of the site up towards its link.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  head: { alignItems: 'flex-start', gap: 10 },
  names: { flex: 1, gap: 2 },
  worker: mintType.name,
  text: mintType.body,
  pay: { fontWeight: '700', color: colors.greenVal },
  caption: { fontSize: 15, lineHeight: 21, color: colors.text1 },
  more: { marginTop: 4, fontSize: 14, fontWeight: '700', color: colors.greenVal },
  blocked: { padding: 10, borderRadius: 10, backgroundColor: colors.orangeBg },
  reason: { fontSize: 14, lineHeight: 20, color: colors.orange },
  proof: { alignItems: 'flex-start' },
  site: { marginTop: -10, marginLeft: 8 },
  proofs: { flexWrap: 'wrap', columnGap: 20 },
  note: { marginTop: 0 },
  actions: { gap: 8 },
  action: { flex: 1 },
});
