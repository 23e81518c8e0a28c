/*
 * Shows one of three lists below a row of tabs. Only the chosen tab is mounted, so state that a
 * tab holds itself is lost on switching. Both task lists open a task through the same callback.
 */
import { useState } from 'react';
import { Screen } from '@/member-frame/kit';
import { Tabs } from '@/member-frame/kit/Tabs';
import type { ScreenProps } from '@/utils/routes';
import { FeedTab } from './feed/FeedTab';
import { OwnActivitiesTab, OwnTasksTab } from './feed/OwnTabs';

type Props = Pick<ScreenProps, 'onNavigate'>;

/**
 * `as const` keeps the keys as literal types, so the tab state accepts these three and no other
 * string.
 */
const TABS = [
  { key: 'find', label: 'Find tasks' },
  { key: 'mine', label: 'My tasks' },
  { key: 'activities', label: 'Activities' },
] as const;

/** Lists open tasks with their pay, the member's own tasks and their activities. */
export default function V1FindWork({ onNavigate }: Props) {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('find');
  const openTask = (taskId: number) => onNavigate('task-detail', { taskId });
  return (
    <Screen title="Find work" scroll={false}>
      <Tabs value={tab} options={TABS} onChange={setTab} />
      {tab === 'find' && <FeedTab onOpen={openTask} />}
      {tab === 'mine' && <OwnTasksTab onOpen={openTask} />}
      {tab === 'activities' && <OwnActivitiesTab />}
    </Screen>
  );
}
