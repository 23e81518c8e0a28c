import { Button, EmptyState } from '../../../member-frame/kit';

/** For who opens the pages of work that isn't theirs to do, or not any more. */
export function NoPlace({ onTasks }: { onTasks: () => void }) {
  return (
    <EmptyState
      icon="lock-closed-outline"
      title="You have no place on this task"
      hint="A place ends with the time for the work, or when the work is rejected."
      action={<Button title="My tasks" onPress={onTasks} />}
    />
  );
}
