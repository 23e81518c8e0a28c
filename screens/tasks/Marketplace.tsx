/*
 * Hosts the three task tabs below a heading that changes with them. Only the chosen tab is
 * mounted, so the filters, the stage, the drafts and the earnings are held here, passed down as
 * props and changed through callbacks. The earnings are set by the pipeline tab and read by all
 * three, so they are undefined until that tab has reported them.
 */
import { useState } from 'react';
import type { TaskEarnings } from '@/member-frame/data/tasks/mine';
import { tierCode } from '@/member-frame/data/tasks/tiers';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { ActivitiesTab } from './market/ActivitiesTab';
import { Closing } from './market/Closing';
import { FindTab } from './market/FindTab';
import { type Choices, NO_CHOICES } from './market/filters';
import { PipelineTab } from './market/PipelineTab';
import type { Drafts } from './market/SubmitSheet';

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

const TABS = [
  { key: 'find', label: 'Find tasks' },
  { key: 'pipeline', label: 'My tasks' },
  { key: 'activities', label: 'Activities' },
] as const;

type MarketTab = (typeof TABS)[number]['key'];

/**
 * The Record type makes a tab without a heading a type error.
 */
const HEADINGS: Record<MarketTab, { title: string; subtitle: string }> = {
  find: {
    title: 'Find work',
    subtitle: 'Browse open tasks matched to your verified skills and tier.',
  },
  pipeline: {
    title: 'My tasks',
    subtitle: 'Track your applications, active work and completed tasks.',
  },
  activities: {
    title: 'Activities',
    subtitle: 'Your task activity history with earnings and status.',
  },
};

/** Lists open tasks, the member's own tasks and their earnings. Each tab keeps its filters. */
export default function TaskMarketplaceScreen({ params, onNavigate }: Props) {
  const [tab, setTab] = useState<MarketTab>('find');
  // The tier in the route only sets the starting choice. It follows the spread so that it replaces
  // the value from NO_CHOICES; if tierCode finds no tier, the choice is left empty.
  const [choices, changeChoices] = useFormDraft<Choices>('choices', () => ({
    ...NO_CHOICES,
    tier: tierCode(text(params.tier)) ?? '',
  }));
  const [stage, setStage] = useState('All');
  // The tab reports just the fields that changed, and they are merged into the previous ones.
  // Typing a search therefore keeps the chosen status.
  const [activityFilter, setActivityFilter] = useState({ status: 'All', search: '' });
  // Android may close the app while the member copies the link from another one.
  const [drafts, setDrafts] = useFormDraft<Drafts>('drafts', () => ({}), {
    copy: 'work of several tasks',
  });
  const [earnings, setEarnings] = useState<TaskEarnings>();
  // In very large text, the search needs this space above the keyboard.
  const hasRoom = useHasRoom(200);
  const { title, subtitle } = HEADINGS[tab];
  // The page itself has scrolling turned off, so the footer is handed to the current tab, which
  // decides where it goes.
  const footer = <Closing onNavigate={onNavigate} />;
  // The subtitle is the part that gives way when there is little room; the title and the tabs
  // stay.
  return (
    <MintPage title={title} subtitle={hasRoom ? subtitle : undefined} scroll={false}>
      <Tabs value={tab} options={TABS} onChange={setTab} />
      {tab === 'find' && (
        <FindTab
          choices={choices}
          earnings={earnings}
          onChoose={changeChoices}
          onNavigate={onNavigate}
          footer={footer}
        />
      )}
      {tab === 'pipeline' && (
        <PipelineTab
          stage={stage}
          onStage={setStage}
          earnings={earnings}
          onEarnings={setEarnings}
          drafts={drafts}
          onDrafts={setDrafts}
          onFind={() => setTab('find')}
          onNavigate={onNavigate}
          footer={footer}
        />
      )}
      {tab === 'activities' && (
        <ActivitiesTab
          filter={activityFilter}
          earnings={earnings}
          onChoose={(changes) => setActivityFilter((previous) => ({ ...previous, ...changes }))}
          onNavigate={onNavigate}
          footer={footer}
        />
      )}
    </MintPage>
  );
}
