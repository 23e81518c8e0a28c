/*
 * Shows one view of the studio at a time: the chips switch it, the matching page fills the main
 * column, and the side column stays. The data is held here and handed to both columns, so it
 * outlives a switch of views. The view and the choices within the views share one draft, so a page
 * can change either.
 */
import type { ComponentType } from 'react';
import { isContestRunning } from '@/member-frame/data/creatorContests';
import { Chips } from '@/member-frame/kit/Chips';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { TwoColumns } from '@/member-frame/kit/mint/hub';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import type { ScreenProps } from '@/utils/routes';
import ChallengesView from './hub/Challenges';
import ClipsView from './hub/Clips';
import ContestView from './hub/Contest';
import FeedView from './hub/Feed';
import OverviewView from './hub/Overview';
import RecordView from './hub/Record';
import RewardsView from './hub/Rewards';
import { SideColumn } from './hub/SideColumn';
import TiersView from './hub/Tiers';
import { type HubData, useHub } from './hub/useHub';
import { type Selection, VIEWS, type View, type ViewProps, WIDE } from './hub/views';

const SIDE_WIDTH = 340;

/**
 * The type demands a page for each `View`, so a new view without one doesn't compile.
 */
const PAGES: Record<View, ComponentType<ViewProps>> = {
  Studio: OverviewView,
  Record: RecordView,
  Challenges: ChallengesView,
  Contest: ContestView,
  Rewards: RewardsView,
  Clips: ClipsView,
  Tiers: TiersView,
  Feed: FeedView,
};

/** The studio for creators, in eight views that share their data. */
export default function CreatorStudioScreen({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  // `view` is split off here, so the pages get only the remaining choices as their `selection`.
  const [{ view, ...selection }, change] = useFormDraft<Selection & { view: View }>('view', () => ({
    view: 'Studio',
    clips: 'published',
    feed: 'newest',
  }));
  // Passes only the view and relies on `change` to merge it, so the choices for clips and feed
  // survive the switch.
  const showView = (next: View) => change({ view: next });
  const hub = useHub();
  const { title, line } = VIEWS.find(({ key }) => key === view) ?? VIEWS[0];
  // Each view is a component of its own, so a switch unmounts the old page and drops its local
  // state.
  const Page = PAGES[view];
  return (
    <MintPage title={title} description={line} step={view} refresh={hub.refresh}>
      <Chips value={view} options={chipsFor(hub)} onChange={showView} />
      <TwoColumns secondWidth={SIDE_WIDTH} minWidth={WIDE}>
        <Page
          hub={hub}
          selection={selection}
          onChoose={change}
          onShow={showView}
          onNavigate={onNavigate}
        />
        <SideColumn hub={hub} onNavigate={onNavigate} />
      </TwoColumns>
    </MintPage>
  );
}

/**
 * Adds the short notes to the chips: the number of topics if there are any, and "Live" if the
 * first contest is running. Later contests aren't looked at. Until the data is there, the chips
 * show no notes.
 */
function chipsFor({ topics, contests }: HubData) {
  const [contest] = contests.data ?? [];
  const notes: Partial<Record<View, string | undefined>> = {
    Challenges: topics.data?.length ? String(topics.data.length) : undefined,
    Contest: contest && isContestRunning(contest) ? 'Live' : undefined,
  };
  return VIEWS.map(({ key, label }) => ({ key, label, note: notes[key] }));
}
