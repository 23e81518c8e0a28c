import { api } from '@/api/backend';
import { numberFrom, recordOf, textFrom } from '@/api/fields';
import { List } from '@/member-frame/kit/List';
import { BoardRow } from '@/member-frame/kit/mint/BoardRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { colors } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import { firstPresent, records, type Wire } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

const toHost = recordOf({
  name: textFrom('name', 'Host'),
  poolCount: numberFrom('pools_created'),
  xp: numberFrom('xp'),
});

/** Returns the hosts in the server's order. */
async function readHosts() {
  const { hosts, leaderboard }: Wire = requireReply(await api.getHostLeaderboard());
  return records(firstPresent(hosts, leaderboard)).map(toHost);
}

const MEDALS = [
  { symbol: '🥇', color: colors.gold, ink: colors.goldVal },
  { symbol: '🥈', color: colors.text3, ink: colors.text3 },
  { symbol: '🥉', color: colors.orange, ink: colors.orange },
];

/** Lists the members who have created the most quizzes and pools. */
export default function HostLeaderboardScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const load = useCached('hosts', readHosts, []);
  return (
    <MintPage
      title="Host Leaderboard"
      subtitle="Top quiz creators and pool hosts"
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        rows={load.data}
        keyOf={(_, index) => index}
        empty={{
          emoji: '🏆',
          title: 'No hosts yet',
          hint: 'Create quizzes and host pools to appear here!',
        }}
      >
        {({ name, poolCount, xp }, index) => {
          const medal = MEDALS[index];
          const xpText = `${formatWhole(xp)} XP`;
          return (
            <BoardRow
              rank={medal?.symbol ?? `#${index + 1}`}
              name={name}
              color={medal?.ink ?? colors.greenVal}
              sub={`${pluralize(poolCount, 'pool')} · ${xpText}`}
              note={xpText}
              noteColor={medal?.ink}
              edge={medal?.color}
            />
          );
        }}
      </List>
    </MintPage>
  );
}
