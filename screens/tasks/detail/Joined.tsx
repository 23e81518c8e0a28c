/*
 * Draws the two pages a member can see after applying for a task: one worded by the application's
 * state, one for a place in the queue. Both open with the same tick and headline and end with a
 * button to "my-tasks". Neither loads anything or keeps state: the state and the queue arrive as
 * props, so the caller picks the page.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TaskPage } from '@/member-frame/data/tasks/page';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { lookUp } from '@/utils/lookUp';
import type { ScreenProps } from '@/utils/routes';
import type { Queue } from './useApplying';

type Props = { task: TaskPage } & Pick<ScreenProps, 'onNavigate'>;

/**
 * The text is a function because the task's name is known only when the page is drawn.
 */
type JoinedText = { title: string; text: (name: string) => string };

const JOINED: JoinedText = {
  title: "You're in!",
  text: (name) => `Submit your proof for "${name}" to get paid.`,
};

/**
 * One object serves both submitted and under_review, so the member reads the same words in either
 * state.
 */
const SUBMITTED: JoinedText = {
  title: 'Submitted',
  text: (name) => `You submitted work for "${name}". See "My tasks" for the result.`,
};

/**
 * States in which the member must not be asked for work: they haven't been chosen yet, or have
 * submitted it.
 */
const STATE_TEXTS: Readonly<Record<string, JoinedText | undefined>> = {
  applied: { title: 'Applied', text: (name) => `The client is still choosing who gets "${name}".` },
  submitted: SUBMITTED,
  under_review: SUBMITTED,
  completed: { title: 'Approved', text: (name) => `Your work for "${name}" was approved.` },
  paid: { title: 'Paid', text: (name) => `Your work for "${name}" has been paid.` },
};

export function Applied({ task, state, onNavigate }: Props & { state: string }) {
  // A state without an entry in STATE_TEXTS falls back to JOINED, which asks for proof. A new
  // state in which no work is wanted therefore needs its own entry. For example, "paid" gives the
  // title "Paid", while an unlisted state gives "You're in!".
  const { title, text } = lookUp(STATE_TEXTS, state) ?? JOINED;
  return (
    <View style={styles.page}>
      <Headline symbol={<Tick />} title={title} text={text(task.name)} />
      <Button title="View My Tasks" onPress={() => onNavigate('my-tasks')} />
    </View>
  );
}

/**
 * A queue.total of 0 means that the size is not known, so only the position is drawn: position 3
 * with total 0 shows "#3", and total 12 adds "of 12 in queue". useApplying passes such a 0 right
 * after a passed quiz.
 */
export function Queued({ task, queue, onNavigate }: Props & { queue: Queue }) {
  return (
    <View style={styles.page}>
      <Headline
        symbol={<Tick />}
        title="Accepted!"
        text={`You qualified for "${task.name}". Start only once you get the task.`}
      />
      <Card tone="good" style={styles.queue}>
        <Text style={styles.small}>YOUR QUEUE POSITION</Text>
        <Text style={styles.position}>{`#${queue.position}`}</Text>
        {queue.total > 0 && <Text style={styles.small}>{`of ${queue.total} in queue`}</Text>}
      </Card>
      <Card>
        <Heading style={styles.head}>While you wait</Heading>
        <ListRow
          icon="flash-outline"
          title={`Play ${task.category || 'Quiz'} Challenges`}
          text="Earn diamonds + climb the queue"
          onPress={() => onNavigate('quiz', { category: task.quizCategory })}
        />
        <ListRow
          icon="trophy-outline"
          title="Join a Cash Pool"
          text="Compete vs others for cash prizes"
          onPress={() => onNavigate('compete')}
        />
        <ListRow
          icon="briefcase-outline"
          title="Browse Microtasks"
          text="Earn while queued"
          onPress={() => onNavigate('tasks-marketplace')}
        />
      </Card>
      <Button title="View My Tasks" onPress={() => onNavigate('my-tasks')} />
    </View>
  );
}

function Tick() {
  return (
    <Disc size={72} background={colors.greenVal}>
      <Icon name="checkmark" size={38} color={colors.btnInk} />
    </Disc>
  );
}

const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: 560, alignSelf: 'center', paddingTop: 20 },
  queue: { alignItems: 'center', paddingVertical: 20 },
  small: { fontSize: 12, fontWeight: '700', letterSpacing: 0.5, color: colors.text2 },
  position: { fontSize: 44, fontWeight: '800', color: colors.greenVal },
  head: mintType.h3,
});
