/*
 * Brings the ways to get and give gifts together behind three tabs, under the progress to the next
 * box. Box progress and received gifts load separately, and a pull refreshes both. The problem
 * message and the loading state follow the box progress alone. The tabs mostly lead to other
 * pages, but gifts from friends can be claimed right here, and a claim is reported through
 * onBalanceChange.
 */
import { Text } from 'react-native';
import { ReceivedGifts } from '@/member-frame/cards/ReceivedGifts';
import { NO_PROGRESS, readGiftBoxProgress } from '@/member-frame/data/giftBoxes';
import { type GiftSend, getReceivedGifts } from '@/member-frame/data/gifts';
import { Card, LoadingState } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { colors } from '@/theme/colors';
import { pluralize } from '@/utils/pluralize';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { BoxProgress } from './boxes/BoxProgress';
import { LoadProblem } from './boxes/LoadProblem';

const TABS = [
  { key: 'boxes', label: 'Gift Boxes' },
  { key: 'send', label: 'Send Gift' },
  { key: 'mine', label: 'My Gifts' },
] as const;

/**
 * Derived from the keys above, so a new entry there is accepted as a tab at once. It also needs
 * its own branch in TabContent, which shows the gift box rows for a key it doesn't test for.
 */
type Tab = (typeof TABS)[number]['key'];

/**
 * Gifts that can't be claimed are dropped here, so “My Gifts” shows its empty text even if the
 * member has received some before.
 */
const readUnclaimed = async () =>
  (await getReceivedGifts()).gifts.filter(({ canClaim }) => canClaim);

/** Leads to the gift boxes, the daily challenge and the gift link, and shows gifts from friends. */
export default function GiftsHubScreen({
  onNavigate: go,
  onBack,
  onBalanceChange,
}: Pick<ScreenProps, 'onNavigate' | 'onBack' | 'onBalanceChange'>) {
  const load = useAsync(readGiftBoxProgress, []);
  const gifts = useAsync(readUnclaimed, []);
  const [tab, setTab] = useKeptState<Tab>('tab', 'boxes');
  // While the first load runs, the bar and figures show these placeholder counts. After a failed
  // load without data they are hidden, so the placeholder doesn't pass for a real result.
  const { gameCount, gamesPerBox, unopenedCount, boxCount } = load.data ?? NO_PROGRESS;
  const countText = `${gameCount}/${gamesPerBox}`;
  return (
    <MintPage title="Gifts" backLabel="‹ Back" onBack={onBack} refresh={pullToRefresh(load, gifts)}>
      <LoadProblem load={load} />
      {(load.data || load.loading) && (
        <>
          <BoxProgress
            title="Progress to next gift box"
            gameCount={gameCount}
            gamesPerBox={gamesPerBox}
            countText={countText}
            hint={
              gameCount >= gamesPerBox
                ? 'Gift box ready! Open below'
                : `Play ${gamesPerBox - gameCount} more to earn a gift box`
            }
          />
          <Figures
            figures={[
              { value: unopenedCount, label: 'unopened' },
              { value: boxCount, label: 'earned' },
              { value: countText, label: 'progress' },
            ]}
          />
        </>
      )}
      <Tabs value={tab} options={TABS} onChange={setTab} />
      {load.loading ? (
        <LoadingState />
      ) : (
        <TabContent
          tab={tab}
          unopenedCount={load.data && unopenedCount}
          gifts={gifts.data}
          onNavigate={go}
          onClaimed={onBalanceChange}
        />
      )}
    </MintPage>
  );
}

/**
 * Everything the tabs show comes in from the screen, so switching tabs starts no request in
 * TabContent.
 */
interface ContentProps {
  tab: Tab;
  /** Undefined if it could not be loaded. */
  unopenedCount: number | undefined;
  /**
   * Undefined until the gifts have loaded.
   */
  gifts: readonly GiftSend[] | undefined;
  onNavigate: Navigate;
  /**
   * Runs the screen's onBalanceChange, as a claim can change the balance shown elsewhere.
   */
  onClaimed: () => void;
}

/**
 * Tests for two of the keys and treats the remaining one, “boxes”, as the default at the end.
 */
function TabContent({ tab, unopenedCount, gifts, onNavigate: go, onClaimed }: ContentProps) {
  if (tab === 'mine') {
    // An empty list and undefined are both falsy here, so each leads to the card below.
    if (gifts?.length) return <ReceivedGifts gifts={gifts} onClaimed={onClaimed} />;
    return (
      <Card>
        <Text style={{ fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.text2 }}>
          No gifts yet. Ask a friend to send you one!
        </Text>
      </Card>
    );
  }
  if (tab === 'send') {
    return (
      <ListRow
        icon="paper-plane-outline"
        title="Send a Gift Link"
        text="Share Gold with a friend"
        onPress={() => go('send-gift')}
      />
    );
  }
  return (
    <>
      <ListRow
        icon="gift-outline"
        title="Open Gift Boxes"
        text={describeUnopened(unopenedCount)}
        onPress={() => go('gift-box')}
      />
      <ListRow
        icon="flash-outline"
        title="Daily Challenge"
        text="Play free, earn Gold + streak"
        onPress={() => go('daily-challenge')}
      />
    </>
  );
}

/**
 * Keeps “unknown” apart from “none”. The caller passes undefined without data but lets a real 0
 * through, so a member is told to play for boxes only when the count is known to be 0.
 */
function describeUnopened(count: number | undefined): string {
  // Must be an exact comparison: a plain falsy test would catch 0 as well.
  if (count === undefined) return 'See your gift boxes';
  if (count === 0) return 'Play quizzes to earn boxes';
  return `${pluralize(count, 'box', 'boxes')} waiting`;
}
