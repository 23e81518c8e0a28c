import { StyleSheet, Text } from 'react-native';
import { api } from '../../api/backend';
import type { NewCommunityTask } from '../../api/methods/tasks';
import { Button } from '../../member-frame/kit';
import { Field } from '../../member-frame/kit/forms/Field';
import { PillSelector } from '../../member-frame/kit/forms/PillSelector';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { useAction } from '../../member-frame/kit/useAction';
import { bvAlert } from '../../services/alert';
import { refreshDiamonds } from '../../services/balance';
import { colors } from '../../theme/colors';
import { requireSuccess } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { amountIn, toAmountText } from '../../utils/typed';
import { listPeerTasks } from './peerTask';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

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

const EMPTY = { name: '', description: '', type: 'other' as Type, reward: '100' };

const MIN_COINS = 10;

export default function PostCommunityTaskScreen({ onNavigate, onBack }: Props) {
  const [task, change, , clearForm] = useFormDraft('peer task', () => EMPTY, 'sent');
  const name = task.name.trim();
  const description = task.description.trim();
  const newTask = { name, description, task_type: task.type, coin_reward: amountIn(task.reward) };

  const posting = useAction(
    (sentTask: NewCommunityTask) => api.createCommunityTask(sentTask).then(requireSuccess),
    {
      alert: 'Error',
      failure: 'Could not create task',
      draft: { args: [newTask], forget: clearForm },
      once: {
        name: 'peer task',
        describe: (sentTask) => [`your task “${sentTask.name}”`, 'posted'],
        list: () => listPeerTasks('posted'),
        match: (newEntries, sentTask) =>
          newEntries.some((one) => one.name === sentTask.name) ? {} : undefined,
      },
      onDone: () => {
        void refreshDiamonds();
        bvAlert('Task Posted!', 'Your task is now live for the community.', [
          { text: 'OK', style: 'cancel', onPress: () => onNavigate('community-tasks') },
        ]);
      },
    },
  );
  function submit(): void {
    const problem =
      (!name && 'Task title is required') ||
      (!description && 'Description is required') ||
      (newTask.coin_reward < MIN_COINS && `Minimum reward is ${MIN_COINS} coins`);
    if (problem) bvAlert('Error', problem);
    else void posting.run(newTask);
  }

  return (
    <MintPage
      title="Post a Task"
      subtitle="Create a task for the community to complete and earn coins"
      onBack={onBack}
    >
      <Field
        label="Task Title *"
        placeholder="e.g. Write a blog post about Brivano"
        value={task.name}
        onChangeText={(typed) => change({ name: typed })}
      />
      <Field
        label="Description *"
        placeholder="Describe what needs to be done..."
        multiline
        value={task.description}
        onChangeText={(typed) => change({ description: typed })}
      />
      <PillSelector
        label="Task Type"
        options={(Object.keys(TYPES) as Type[]).map((key) => ({ key, label: TYPES[key] }))}
        value={task.type}
        onChange={(type) => change({ type })}
      />
      <Field
        label="Coin Reward *"
        placeholder="100"
        keyboardType="number-pad"
        value={task.reward}
        onChangeText={(typed) => change({ reward: toAmountText(typed) })}
      />
      <Text style={styles.hint}>
        When you post the task, we take the reward from your diamonds and hold it. Your helper gets
        it when you approve the work. You can’t pay with Gold.
      </Text>
      <Button title="Post Task" busy={posting.busy} onPress={submit} />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  hint: { marginTop: 8, marginBottom: 18, fontSize: 13, lineHeight: 18, color: colors.text2 },
});
