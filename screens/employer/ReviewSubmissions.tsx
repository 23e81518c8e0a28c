/*
 * Shows the submissions that wait for an employer's decision, one card each. The queue comes from
 * the server once and again on a reload, while decisions made here are kept in decidedActivities
 * and filtered out on the next render, so a card disappears without a new load. All cards share
 * one note draft, which goes to the card whose id and time it holds. An error appears in the
 * header if there is data to keep showing, and otherwise in place of the list.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { type TaskActivity, toTaskActivity } from '@/member-frame/data/tasks/activities';
import { Card, EmptyState, ErrorState, LoadingState } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { number, records, text } from '@/utils/json';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { SubmissionCard } from './review/SubmissionCard';

type Props = Pick<ScreenProps, 'params' | 'onBack'>;

/**
 * The draft starts with this and returns to it once the submission it belongs to has been decided.
 */
const NO_NOTE = { id: 0, submittedAt: '', text: '' };

/**
 * A refusal throws, so it ends up as an error of the load and isn't mistaken for an empty queue.
 */
async function loadQueue() {
  const { activities, unfunded_count } = await api.getReviewQueue().then(requireSuccess);
  return {
    activities: records(activities).map(toTaskActivity),
    unfundedCount: number(unfunded_count),
  };
}

/**
 * The work on all of an employer's tasks that they have yet to review. The work on the task that
 * they came from is first.
 */
export default function ReviewSubmissionsScreen({ params, onBack }: Props) {
  const load = useAsync(loadQueue, []);
  // Holds activities and not just ids, because work that is submitted again keeps its id and has
  // to show up for a new decision.
  const [decidedActivities, setDecidedActivities] = useState<readonly TaskActivity[]>([]);
  /** There is only one note on the page, for the card where the employer opened it last. */
  const [note, setNote] = useFormDraft('note to a worker', () => NO_NOTE, 'sent');
  // A note from an earlier visit stays closed, or the first press on “Reject” would reject the work.
  const [isNoteOpen, setNoteOpen] = useState(false);
  const { data, error } = load;
  const isOfChosenTask = ({ taskName }: TaskActivity) => taskName === text(params.taskName);
  // filter returns a new array, so sort leaves the loaded data alone. The difference is 1 if only
  // the second one is of the chosen task, which moves it ahead, and 0 if both or neither are,
  // which keeps their order. With “Flyer” chosen, Logo, Flyer, Logo becomes Flyer, Logo, Logo.
  const activities = data?.activities
    .filter((one) => !decidedActivities.some((other) => isSame(other, one)))
    .sort((one, other) => Number(isOfChosenTask(other)) - Number(isOfChosenTask(one)));
  const problem = error && toMemberText(error, 'Could not load the review queue.');
  return (
    <MintPage
      title="Review submissions"
      subtitle={
        activities &&
        (activities.length ? `${activities.length} waiting on you` : 'Nothing waiting.')
      }
      backLabel="‹ Back"
      onBack={onBack}
      scroll={false}
    >
      <List
        // If a later load fails, the cards stay below the error.
        load={{ ...load, error: undefined }}
        rows={activities}
        keyOf={({ id }) => id}
        header={
          data && (
            <>
              {problem && (
                <Card tone="bad">
                  <LiveRegionText urgent style={styles.problem}>
                    {problem}
                  </LiveRegionText>
                </Card>
              )}
              {data.unfundedCount > 0 && <UnfundedNotice count={data.unfundedCount} />}
            </>
          )
        }
        empty={<EmptyQueue problem={problem} hasData={data !== undefined} onRetry={load.reload} />}
      >
        {(activity) => (
          <SubmissionCard
            activity={activity}
            note={isNoteOpen && isSame(note, activity) ? note.text : undefined}
            onNoteOpen={() => {
              const { id, submittedAt } = activity;
              // The same submission keeps its text, which is how a draft from an earlier visit
              // reappears. Any other one starts blank and takes over the only draft, so the text
              // for the previous card is lost.
              if (!isSame(note, activity)) setNote({ id, submittedAt, text: '' });
              setNoteOpen(true);
            }}
            onNote={(text) => setNote({ text })}
            onDecided={() => {
              // Both updates start from the latest state, since the employer may have moved on to
              // another card before this decision is through. A note that belongs to other work by
              // then is kept.
              setDecidedActivities((previous) => [...previous, activity]);
              setNote((previous) => (isSame(previous, activity) ? NO_NOTE : previous));
            }}
          />
        )}
      </List>
    </MintPage>
  );
}

type Submission = Pick<TaskActivity, 'id' | 'submittedAt'>;

/** Work that was sent back and submitted again has the same id, but another time. */
const isSame = (one: Submission, other: Submission): boolean =>
  one.id === other.id && one.submittedAt === other.submittedAt;

function UnfundedNotice({ count }: { count: number }) {
  // Shown only for counts above zero, so 1 is the one case that needs the singular.
  const subject = count === 1 ? '1 submission is' : `${count} submissions are`;
  return (
    <Card style={styles.blocked}>
      <Text style={styles.warning}>
        {`${subject} on a task with no budget left. Approving pays the worker, so it is blocked until the task is funded.`}
      </Text>
    </Card>
  );
}

interface EmptyQueueProps {
  problem: string | undefined;
  /**
   * Also true if the load brought no submissions.
   */
  hasData: boolean;
  onRetry: () => void;
}

/**
 * The order of the checks matters. With data, the header already shows the problem, so the empty
 * view avoids repeating it or claiming that there is nothing to review. Without data, the problem
 * has to be checked before the loading state, or a failed first load would seem to go on forever.
 */
function EmptyQueue({ problem, hasData, onRetry }: EmptyQueueProps) {
  if (problem && hasData) return <View />;
  if (problem) return <ErrorState text={problem} onRetry={onRetry} />;
  if (!hasData) return <LoadingState />;
  return (
    <EmptyState
      icon="checkmark-done-outline"
      title="Nothing to review"
      hint="When someone submits work on a task you posted, it appears here."
    />
  );
}

const styles = StyleSheet.create({
  problem: { fontSize: 14, lineHeight: 20, color: colors.red },
  blocked: { borderColor: colors.orangeBorder, backgroundColor: colors.orangeBg },
  warning: { fontSize: 14, lineHeight: 20, color: colors.orange },
});
