/*
 * Shows a ranking of creators under two tabs, with the member's own place in the footer. The
 * chosen tab is kept state and also a dependency of the read, so switching tabs reads the ranking
 * for the new one. `readRanking` splits the reply into the rows, the member's own row and the time
 * of the update. The own row carries the tab that it was read for, because it is held on to after
 * the reply that brought it has been replaced. Pressing a row in the list opens that creator's
 * public profile.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { numberFrom, recordOf, textFrom, timeTextFrom } from '@/api/fields';
import { Card } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { BoardRow, MEDAL_COLORS } from '@/member-frame/kit/mint/BoardRow';
import { discColor } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { isRecord, records } from '@/utils/json';
import { type Reply, requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/**
 * These words also go to the server, as the `tab` of the request, so renaming one here changes
 * what is asked for.
 */
type Tab = 'all' | 'new';

/**
 * Used for the listed rows and for `my_rank` alike, so `scoreOf` and `BoardRow` can treat both in
 * the same way.
 */
const toRankedCreator = recordOf({
  rank: numberFrom('rank'),
  userId: numberFrom('user_id'),
  name: textFrom('name'),
  score: numberFrom('score'),
  taskers: numberFrom('taskers'),
});

type RankedCreator = ReturnType<typeof toRankedCreator>;

const updatedTimeIn = timeTextFrom('updated');

/**
 * `ownRow` is undefined when the reply has no record for the member, and the page then falls back
 * on the last one it had. That is why the row is stored together with its `tab`.
 */
async function readRanking(tab: Tab) {
  const reply = requireReply<Reply>(await api.read('/api/studio/leaderboard', { tab, limit: 50 }));
  return {
    rows: records(reply.rankings).map(toRankedCreator),
    ownRow: isRecord(reply.my_rank) ? { tab, ...toRankedCreator(reply.my_rank) } : undefined,
    updatedTime: updatedTimeIn(reply),
  };
}

/**
 * A score of 0 counts as none and gives way to the taskers: score 0 with 12 taskers reads "🎯 12".
 */
const scoreOf = ({ score, taskers }: RankedCreator) => `🎯 ${score || taskers}`;

/** The creators who brought the most taskers and were liked the most last week. */
export default function CreatorRankingScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const [tab, setTab] = useKeptState<Tab>('tab', 'all');
  // `tab` has to be in the dependencies, or the list would stay on the ranking of the tab before.
  const load = useCached('creator ranking', () => readRanking(tab), [tab]);
  // There is no data before the first reply. The empty object then leaves both undefined.
  const { rows, updatedTime } = load.data ?? {};
  // A reply may leave out the member's own place. The last one then stays under its tab.
  const ownRow = useLastDefined(load.data?.ownRow);
  // The footer compares tabs, so a place read under "All creators" isn't shown as the place among
  // new creators. Row keys are user IDs; a row whose ID is 0 gets a key from its position, such as
  // "at 3", which can't clash with an ID. Medal colours are looked up from rank 1 at index 0, and
  // ranks without a medal get the plain colour.
  return (
    <MintPage
      title="Creator ranking"
      subtitle={updatedTime ? `Updated ${updatedTime}` : load.error ? undefined : 'Loading...'}
      onBack={onBack}
      scroll={false}
      footer={ownRow?.tab === tab && <OwnRow creator={ownRow} />}
    >
      <List
        load={load}
        rows={rows}
        keyOf={({ userId }, index) => userId || `at ${index}`}
        header={
          <>
            <Tabs
              value={tab}
              onChange={setTab}
              options={[
                { key: 'all', label: 'All creators' },
                { key: 'new', label: 'New creators' },
              ]}
            />
            <Card>
              <Text style={styles.text}>
                Top 100 creators ranked by{' '}
                <Text style={styles.strong}>taskers brought & feed engagement</Text> last week, in
                your region — not TikTok views.
              </Text>
            </Card>
          </>
        }
        empty={{ emoji: '🎯', title: 'No creators ranked yet. Be the first!' }}
      >
        {(row, index) => (
          <BoardRow
            rank={String(row.rank)}
            rankColor={MEDAL_COLORS[row.rank - 1] ?? colors.text3}
            name={row.name}
            symbol={row.name ? undefined : 'C'}
            color={discColor(index)}
            value={scoreOf(row)}
            onPress={() => go('studio-public-profile', { userId: row.userId })}
          />
        )}
      </List>
    </MintPage>
  );
}

/**
 * The member's own place, with no press action. Rank 100 is shown as it is, and from 101 on it
 * reads "100+". Spreading the name splits it by code points, so an emoji made of a surrogate pair
 * isn't cut in half as `name[0]` would do. An empty name has no first character and gives "Y".
 */
function OwnRow({ creator }: { creator: RankedCreator }) {
  return (
    <BoardRow
      isOwn
      rank={creator.rank > 100 ? '100+' : String(creator.rank)}
      name={`You · ${creator.name}`}
      symbol={[...creator.name][0]?.toUpperCase() ?? 'Y'}
      color={colors.greenVal}
      value={scoreOf(creator)}
    />
  );
}

/**
 * `strong` sets just weight and colour, because a nested `Text` takes its size from the one around
 * it.
 */
const styles = StyleSheet.create({
  text: mintType.body,
  strong: { fontWeight: '700', color: colors.greenVal },
});
