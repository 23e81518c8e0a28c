import { Button, EmptyState } from '@/member-frame/kit';

/** Shown to members who open a task on which they have no place, or no longer have one. */
export function NoPlace({ onTasks }: { onTasks: () => void }) {
  return (
    <EmptyState
      icon="lock-closed-outline"
      title="You don’t have a place on this task"
      hint="Your tasks are under “My tasks”."
      action={<Button title="My tasks" onPress={onTasks} />}
    />
  );
}
