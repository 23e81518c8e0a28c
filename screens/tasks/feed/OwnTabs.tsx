/*
 * Provides two read-only lists, one of the member's own tasks and one of their submitted
 * activities. Both take the rows out of a cached read and give them to List, and they differ
 * mainly in that a task card can be opened while an activity card can't be pressed.
 */
import { StyleSheet, Text } from 'react-native';
import { readActivities } from '@/member-frame/data/tasks/activities';
import { readOwnTasks } from '@/member-frame/data/tasks/mine';
import { Card } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { useCached } from '@/member-frame/kit/useCached';
import { type } from '@/theme/tokens';
import { withSpaces } from '@/utils/pluralize';

/**
 * A verdict takes the place of the state on the card, but an empty shownState hides that line even
 * if there is a verdict. Rows without an id are keyed by position, such as "at 2", and pressing a
 * card passes on taskId, not the row's own id.
 */
export function OwnTasksTab({ onOpen }: { onOpen: (taskId: number) => void }) {
  // The dependency list is empty because the read takes no input that could change.
  const load = useCached('find-work-mine', async () => (await readOwnTasks()).rows, []);
  return (
    <List
      load={load}
      rows={load.data}
      keyOf={({ id }, index) => id || `at ${index}`}
      empty={{
        icon: 'briefcase-outline',
        title: 'You have not applied to anything yet',
        hint: 'Tasks you apply to appear here.',
      }}
    >
      {({ taskId, name, shownState, verdict }) => (
        <Card onPress={() => onOpen(taskId)}>
          <Text style={type.h3}>{name || 'Task'}</Text>
          {shownState !== '' && (
            <Text style={styles.state}>{verdict?.toLowerCase() ?? withSpaces(shownState)}</Text>
          )}
        </Card>
      )}
    </List>
  );
}

/**
 * Falls back to the title "Activity" for a missing task name and leaves out an empty state.
 */
export function OwnActivitiesTab() {
  const load = useCached('find-work-activities', async () => (await readActivities()).rows, []);
  return (
    <List
      load={load}
      rows={load.data}
      keyOf={({ id }, index) => id || `at ${index}`}
      empty={{
        icon: 'document-text-outline',
        title: 'No activities yet',
        hint: 'Work you submit on a task shows up here while it is reviewed.',
      }}
    >
      {({ taskName, state }) => (
        <Card>
          <Text style={type.h3}>{taskName || 'Activity'}</Text>
          {state !== '' && <Text style={styles.state}>{withSpaces(state)}</Text>}
        </Card>
      )}
    </List>
  );
}

const styles = StyleSheet.create({
  state: { ...type.small, marginTop: 3 },
});
