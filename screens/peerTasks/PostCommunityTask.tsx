/*
 * Collects a title, a description, a type and a reward, checks them and posts them as a new peer
 * task. Nearly all behaviour is in the options given to useForm: check runs on the typed values,
 * request shapes them for the server, send posts them and onDone follows a success. The fields
 * below only bind to that form by name.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Button } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { Field } from '@/member-frame/kit/forms/Field';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { bvAlert } from '@/services/alert';
import { refreshDiamonds } from '@/services/balance';
import { mintType } from '@/theme/colors';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { amountIn } from '@/utils/typed';
import { listPeerTasks } from './peerTask';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * The keys go to the server as task_type and the values are the labels on the pills, so a label
 * can be reworded freely but a key can't. The pills appear in this order.
 */
const TYPES = {
  resume_review: 'Resume Review',
  interview_practice: 'Interview Practice',
  skill_tutoring: 'Skill Tutoring',
  project_help: 'Project Help',
  career_advice: 'Career Advice',
  code_review: 'Code Review',
  design_feedback: 'Design Feedback',
  other: 'Other',
} as const;

type Type = keyof typeof TYPES;

/**
 * The reward is text because it is bound to an input; amountIn turns it into a number. The cast
 * widens the type from the single value 'other' to all keys, or no other pill could be chosen.
 */
const EMPTY = { name: '', description: '', type: 'other' as Type, reward: '100' };

/**
 * Inclusive: a reward of 10 passes and 9 is refused. The error message takes its number from here.
 */
const MIN_COINS = 10;

export default function PostCommunityTaskScreen({ onNavigate, onBack }: Props) {
  const form = useForm({
    name: 'peer task',
    lifetime: 'sent',
    whenSent: 'empty',
    initial: EMPTY,
    check({ name, description, reward }) {
      // The first failing test wins, so an empty form complains about the title alone. If all of
      // them pass, the chain ends in false.
      const problem =
        (!name && 'Task title is required') ||
        (!description && 'Description is required') ||
        (amountIn(reward) < MIN_COINS && `Minimum reward is ${MIN_COINS} coins`);
      // Hands on false when nothing is wrong; otherwise it returns the title and the message of
      // the alert.
      return problem && ['Error', problem];
    },
    // Uses the same amountIn as the check, so the number that passed the minimum is the number
    // that is sent.
    request: ({ name, description, type, reward }) => ({
      name,
      description,
      task_type: type,
      coin_reward: amountIn(reward),
    }),
    // The reply has to pass requireSuccess before the form sees it, so a reply that this rejects
    // ends as a failure and not in onDone.
    send: (task) => api.createCommunityTask(task).then(requireSuccess),
    alert: 'Error',
    failure: 'Could not create task',
    once: {
      name: 'peer task',
      describe: ({ name }) => [`your task “${name}”`, 'posted'],
      // Reads the tasks posted by the member, which is where a task that did arrive would turn up.
      list: () => listPeerTasks('posted'),
      // Looks for the title among the new entries. The empty object stands for a match and
      // undefined for none; since {} is truthy, the two can't be confused.
      match: (newEntries, { name }) =>
        newEntries.some((entry) => entry.name === name) ? {} : undefined,
    },
    onDone: () => {
      // Posting takes the reward from the diamonds, so the balance is fetched again. It isn't
      // awaited, and the alert appears without waiting for it.
      void refreshDiamonds();
      bvAlert('Task Posted!', 'Your task is now live for the community.', [
        { text: 'OK', style: 'cancel', onPress: () => onNavigate('community-tasks') },
      ]);
    },
  });
  // The pills are built from TYPES; Object.keys returns plain strings, hence the cast back to the
  // key type.
  return (
    <MintPage
      title="Post a Task"
      subtitle="Create a task for the community to complete and earn coins"
      onBack={onBack}
    >
      <Field
        label="Task Title *"
        placeholder="e.g. Write a blog post about Brivano"
        {...form.text('name')}
      />
      <Field
        label="Description *"
        placeholder="Describe what needs to be done..."
        multiline
        {...form.text('description')}
      />
      <PillSelector
        label="Task Type"
        options={(Object.keys(TYPES) as Type[]).map((key) => ({ key, label: TYPES[key] }))}
        {...form.field('type')}
      />
      <AmountField label="Coin Reward *" placeholder="100" {...form.text('reward')} />
      <Text style={styles.hint}>
        When you post the task, we take the reward from your diamonds and hold it. Your helper gets
        it when you approve the work. You can’t pay with Gold.
      </Text>
      <Button title="Post Task" busy={form.busy} onPress={form.submit} />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  hint: { ...mintType.small, marginTop: 8, marginBottom: 18 },
});
