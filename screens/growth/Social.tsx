import { StyleSheet, View } from 'react-native';
import { Chips } from '@/member-frame/kit/Chips';
import { usePageWidth } from '@/member-frame/kit/Column';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { useAuth } from '@/services/auth';
import { pageCache } from '@/services/pageCache';
import type { ScreenProps } from '@/utils/routes';
import { DaresTab } from './social/DaresTab';
import { type Friend, readFriends } from './social/hub';
import { PollsTab } from './social/PollsTab';
import { QuizzesTab } from './social/QuizzesTab';
import { ReferTab } from './social/ReferTab';
import { SideNotes } from './social/SideNotes';
import { SpillTab } from './social/SpillTab';

const TABS = [
  {
    key: 'Polls',
    label: '📊 Polls',
    title: 'Polls',
    text: 'Quick community questions with diamond rewards for voting. No stake, no wrong answer — the payout is for turning up, and the result is public once it closes.',
  },
  {
    key: 'Quizzes',
    label: '⚔️ Friend quizzes',
    title: 'Friend quizzes',
    text: 'Send someone the same ten questions you just answered. Free challenges pay diamonds; a staked challenge holds both entries in escrow until the second tasker finishes.',
  },
  {
    key: 'Dares',
    label: '🔥 Dares',
    title: 'Dares',
    text: 'Someone bets diamonds that you cannot hit a target. Accept and the stake is held; decline and nothing moves. Dares never touch your cash wallets.',
  },
  {
    key: 'Refer',
    label: '🎁 Refer & earn',
    title: 'Refer & earn',
    text: 'Both sides get bonus diamonds when the person you invited tests their first round — not when they install, and not before they have answered anything.',
  },
  {
    key: 'Spill',
    label: '💬 Spill',
    title: 'Spill',
    text: 'The anonymous room. Post a result, a near-miss or a complaint without your name on it. Nobody sees who posted.',
  },
] as const;

const GROUPS_TAB = { key: 'Groups', label: '👥 Groups', note: 'Soon', disabled: true } as const;

type Tab = (typeof TABS)[number]['key'];

/** From this width, the notes are shown next to the tab. */
const WIDE = 760;
/**
 * The tab and the notes load their own data, so pulling down only marks the cached data as
 * outdated.
 */
const REFRESH = { refreshing: false, onRefresh: pageCache.invalidate };
const NO_FRIENDS: readonly Friend[] = [];

export default function SocialScreen({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const [tab, setTab] = useKeptState<Tab>('tab', 'Polls');
  const isWide = usePageWidth() >= WIDE;
  const userId = Number(useAuth().user?.uid) || 0;
  const friends = useCached('friends', () => readFriends(userId), [userId]).data ?? NO_FRIENDS;
  const { title, text } = TABS.find(({ key }) => key === tab) ?? TABS[0];
  const notes = <SideNotes friends={friends} isWide={isWide} onNavigate={onNavigate} />;
  return (
    <MintPage title={title} description={text} refresh={REFRESH}>
      <Chips
        value={tab}
        options={[...TABS, GROUPS_TAB]}
        onChange={(key) => key !== GROUPS_TAB.key && setTab(key)}
      />
      <View style={isWide && styles.columns}>
        <View style={isWide && styles.main}>
          {tab === 'Polls' && <PollsTab />}
          {tab === 'Quizzes' && <QuizzesTab friends={friends} onNavigate={onNavigate} />}
          {tab === 'Dares' && <DaresTab />}
          {tab === 'Refer' && <ReferTab />}
          {tab === 'Spill' && <SpillTab />}
        </View>
        {isWide ? <View style={styles.side}>{notes}</View> : notes}
      </View>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: 20 },
  main: { flex: 1, minWidth: 0 },
  side: { width: 340 },
});
