/*
 * Reads one submission by the id in the page's params and shows it as a column of labelled cards,
 * leaving out the cards that have nothing to show. The load decides between spinner, submission,
 * error and "not found". Its reload function is passed down to the review buttons as onDecided, so
 * the status after a decision comes from a new read and isn't set locally.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { fileKind } from '@/member-frame/cards/task/proofPage';
import {
  isReviewable,
  type TaskActivity,
  toTaskActivity,
} from '@/member-frame/data/tasks/activities';
import { EmptyState, ErrorState, LoadingState } from '@/member-frame/kit';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { withoutGaps } from '@/utils/gaps';
import { isRecord, toNumericId } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { LabelledCard } from './detail/LabelledCard';
import { ProofLink } from './detail/ProofLink';
import { Rating } from './detail/Rating';
import { ReviewActions } from './detail/ReviewActions';
import { Timeline } from './detail/Timeline';
import { activityLook } from './states';

type Props = Pick<ScreenProps, 'params' | 'onBack'>;

/**
 * Shows one submission with its proof and status. The task's employer can approve or reject it
 * here.
 */
export default function ActivityDetailScreen({ params, onBack }: Props) {
  const id = toNumericId(params.activityId);
  // The id is a dependency, so the page reads again when it is opened for another submission.
  const load = useAsync(() => readActivity(id), [id], { staysShown: true });
  const { data: activity, loading, error } = load;
  // An error replaces the page only if there is no activity. When a refresh fails while one is
  // held, that activity stays on screen. "Not found" needs a finished load without an error, which
  // is the case where readActivity returned null.
  return (
    <MintPage
      title="Activity Detail"
      backLabel="< Back"
      onBack={onBack}
      refresh={activity ? pullToRefresh(load) : undefined}
    >
      {loading && <LoadingState />}
      {!loading && activity && <Activity activity={activity} onDecided={load.reload} />}
      {error && !activity && <ErrorState code={error} onRetry={load.reload} />}
      {!loading && !error && !activity && (
        <EmptyState icon="document-text-outline" title="Activity not found" />
      )}
    </MintPage>
  );
}

/**
 * Null and a thrown error lead to different pages: null to "Activity not found", which has no
 * retry, and an error to ErrorState with one. An id of 0 returns null without asking the server.
 */
async function readActivity(id: number): Promise<TaskActivity | null> {
  if (!id) return null;
  const { activity } = await api.getActivity(id).then(requireReply);
  return isRecord(activity) ? toTaskActivity(activity) : null;
}

/**
 * onDecided takes no arguments, because the page reads the outcome from the server again.
 */
interface ActivityProps {
  activity: TaskActivity;
  onDecided: () => void;
}

/**
 * The rest props hold only onDecided, which goes on to ReviewActions unchanged.
 */
function Activity({ activity, ...review }: ActivityProps) {
  const { fmtWalletUSD } = useMoney();
  const { state, proofUrl, fileUrl, proofText, amountPaid, reviewNote } = activity;
  // Missing texts are empty strings and missing numbers are 0, so the conditions compare
  // explicitly. A bare `proofUrl && …` or `rating && …` could hand '' or 0 itself to React Native,
  // which fails on text outside a Text element. The review buttons need both a state that can be
  // reviewed and a member who may review it.
  return (
    <>
      <View style={styles.state}>
        <StatusPill {...activityLook(state)} />
      </View>
      <LabelledCard label="Task">{activity.taskName}</LabelledCard>
      <LabelledCard label="Worker">{activity.workerName}</LabelledCard>
      {proofUrl !== '' && <ProofLink label="Proof URL" address={proofUrl} />}
      {fileUrl !== '' && (
        <ProofLink label="Attached" address={fileUrl} linkText={`View ${fileKind(fileUrl)} ↗`} />
      )}
      {proofText !== '' && <LabelledCard label="Proof Text">{withoutGaps(proofText)}</LabelledCard>}
      {amountPaid > 0 && (
        <LabelledCard label="Amount Paid">
          <Text style={styles.amount}>{fmtWalletUSD(amountPaid)}</Text>
        </LabelledCard>
      )}
      {reviewNote !== '' && (
        <LabelledCard label="Revision Note" color={colors.orange}>
          <LinkedText text={reviewNote} />
          <Text style={styles.small}>{`\nRevisions: ${activity.revisionCount}/2`}</Text>
        </LabelledCard>
      )}
      <Timeline activity={activity} />
      {activity.rating !== 0 && <Rating stars={activity.rating} feedback={activity.feedback} />}
      {isReviewable(state) && activity.canReview && (
        <ReviewActions activity={activity} {...review} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  state: { marginBottom: 14 },
  amount: { fontSize: 24, lineHeight: 30, fontWeight: '800', color: colors.greenVal },
  small: { fontSize: 13, color: colors.text2 },
});
