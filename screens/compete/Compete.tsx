/*
 * Shows the hub for playing against other members: a header, the crash games and own pools, then
 * chips that switch the main column between views. One useHub call feeds the chips, the current
 * view and the side panel. A view can switch to another view, leave the screen, or hand up a
 * payment, which opens the payment sheet until the member closes it.
 */
import { type ComponentType, useState } from 'react';
import { CrashGames } from '@/member-frame/cards/CrashGames';
import { OwnPools } from '@/member-frame/cards/OwnPools';
import { Chips } from '@/member-frame/kit/Chips';
import { TwoColumns } from '@/member-frame/kit/mint/hub';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import type { ScreenProps } from '@/utils/routes';
import BoardView from './hub/Board';
import CupView from './hub/Cup';
import DuelView from './hub/Duel';
import OverviewView from './hub/Overview';
import { type Payment, PaySheet } from './hub/PaySheet';
import PoolsView from './hub/Pools';
import { isFilling } from './hub/pool';
import SidePanel from './hub/SidePanel';
import { type HubData, useHub } from './hub/useHub';
import { VIEWS, type View, type ViewProps } from './hub/views';

const SIDE_WIDTH = 340;

/**
 * The Record type makes the type checker demand a component for each View. The chips and headers
 * come from VIEWS instead, so a view needs an entry in both.
 */
const COMPONENTS: Record<View, ComponentType<ViewProps>> = {
  Overview: OverviewView,
  Pools: PoolsView,
  Duel: DuelView,
  Tournament: CupView,
  Friends: BoardView,
};

interface CompeteProps extends Pick<ScreenProps, 'onNavigate'> {
  initialView: View;
}

/** Games against other members, in five views that share their data. */
export default function CompeteScreen({ initialView, onNavigate: go }: CompeteProps) {
  // Both the chips and the views themselves set this. It also serves as the page's step.
  const [view, setView] = useKeptState('view', initialView);
  const [payment, setPayment] = useState<Payment>();
  /** The price of a pool may arrive late, and must not replace the one that the member is reading. */
  const showPayment = (newPayment: Payment) => setPayment((shown) => shown ?? newPayment);
  // Called here rather than inside a view, because switching views unmounts the old one and would
  // drop state held there.
  const hub = useHub();
  const { title, line } = VIEWS.find(({ key }) => key === view) ?? VIEWS[0];
  const CurrentView = COMPONENTS[view];
  return (
    <MintPage title={title} description={line} step={view} refresh={hub.pull}>
      <CrashGames go={go} />
      <OwnPools go={go} />
      <Chips value={view} options={chipsFor(hub)} onChange={setView} />
      <TwoColumns secondWidth={SIDE_WIDTH}>
        <CurrentView hub={hub} onShow={setView} onPay={showPayment} onNavigate={go} />
        <SidePanel hub={hub} onNavigate={go} />
      </TwoColumns>
      <PaySheet payment={payment} onClose={() => setPayment(undefined)} />
    </MintPage>
  );
}

function chipsFor({ pools, cups }: HubData) {
  // Undefined until the pools have loaded. That and 0 are both falsy below, so the chip shows a
  // number from 1 up and otherwise nothing.
  const fillingCount = pools.data?.filter(isFilling).length;
  const notes: Partial<Record<View, string | undefined>> = {
    Pools: fillingCount ? String(fillingCount) : undefined,
    Tournament: cups.data?.[0]?.isLive ? 'Live' : undefined,
  };
  return VIEWS.map(({ key, label }) => ({ key, label, note: notes[key] }));
}
