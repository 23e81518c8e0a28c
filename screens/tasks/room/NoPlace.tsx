import { Button, EmptyState } from '../../../member-frame/kit';

/** For who opens the pages of work that isn't theirs to do, or not any more. */
export function NoPlace({ onTasks }: { onTasks: () => void }) {
  return (
    <EmptyState
      icon="lock-closed-outline"
      title="You have no place on this task"
      hint="Your tasks are under “My tasks”."
      action={<Button title="My tasks" onPress={onTasks} />}
    />
  );
}
