/*
 * Lists peer tasks under three tabs and leads on to the detail page or the form for a new task.
 * The chosen tab is the only state: it goes into the request, marks the active filter and picks
 * the hint for an empty list. Each row is a card that passes its task id along when pressed.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useCached } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { formatCount } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { listPeerTasks, type PeerTask } from './peerTask';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Declared as const so that the keys stay literal types. The order is the order of the tabs on
 * screen.
 */
const TABS = [
  { key: 'browse', label: 'Browse' },
  { key: 'posted', label: 'Posted' },
  { key: 'applied', label: 'Applied' },
] as const;

/**
 * Derived from the list, so a tab added above is at once allowed in the state and in the call to
 * listPeerTasks, which has to accept it.
 */
type Tab = (typeof TABS)[number]['key'];

/** Lists tasks that members have posted for each other. */
export default function CommunityTasksScreen({ onNavigate, onBack }: Props) {
  const [tab, setTab] = useState<Tab>('browse');
  // The tab is a dependency, so a switch asks for the list again with the new key.
  const load = useCached('community-tasks', () => listPeerTasks(tab), [tab]);
  // The hint about being the first to post belongs to Browse alone, where an empty list means that
  // there are no tasks to show; the other two tabs are about the member's own.
  return (
    <MintPage
      title="Community Tasks"
      onBack={onBack}
      right={<Button title="+ Post Task" onPress={() => onNavigate('post-community-task')} />}
      scroll={false}
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }) => id}
        filters={{ value: tab, options: TABS, onChange: setTab }}
        empty={{
          emoji: '📋',
          title: 'No tasks yet',
          hint: tab === 'browse' ? 'Be the first to post a task!' : 'Nothing here yet.',
        }}
      >
        {(task) => (
          <TaskCard
            task={task}
            onPress={() => onNavigate('community-task-detail', { taskId: task.id })}
          />
        )}
      </List>
    </MintPage>
  );
}

/**
 * Sums up one task: title and description are cut at two lines each, and an empty description
 * takes no space. A task without a type reads "General". An open task gets the good tone, and any
 * other state gets the off tone under its own name.
 */
function TaskCard({ task, onPress }: { task: PeerTask; onPress: () => void }) {
  const { name, coins, description, type, state } = task;
  return (
    <Card onPress={onPress} style={styles.card}>
      <Row style={styles.head}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.coins}>{`${formatCount(coins)} coins`}</Text>
      </Row>
      {description !== '' && (
        <Text numberOfLines={2} style={styles.text}>
          {description}
        </Text>
      )}
      <Row style={styles.foot}>
        <Text style={styles.type}>{type || 'General'}</Text>
        <StatusPill tone={state === 'open' ? 'good' : 'off'} label={state || 'open'} dot={false} />
      </Row>
    </Card>
  );
}

/**
 * The title takes the free width and wraps, while the reward stays beside it. Both have a line
 * height of 21 and the row aligns at the top, so the reward lines up with the first line of a long
 * title.
 */
const styles = StyleSheet.create({
  card: { gap: 8 },
  head: { alignItems: 'flex-start', gap: 10 },
  name: { flex: 1, fontSize: 16, lineHeight: 21, fontWeight: '700', color: colors.text1 },
  coins: { fontSize: 15, lineHeight: 21, fontWeight: '800', color: colors.goldVal },
  text: mintType.body,
  foot: { justifyContent: 'space-between', gap: 8 },
  type: { flexShrink: 1, fontSize: 13, color: colors.text3 },
});
