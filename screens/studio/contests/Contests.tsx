/*
 * Lists the creator contests as cards, and a press on a card opens that contest's page. The
 * contest goes along as a param, so the next page has something to show before its own load. Each
 * card combines two answers about time, whether the contest is running and how long it has left,
 * into one status.
 */
import { StyleSheet, Text, View } from 'react-native';
import {
  type CreatorContest,
  daysToEnd,
  isContestRunning,
  readContests,
} from '@/member-frame/data/creatorContests';
import { Card, Heading, Row, Stat } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { formatWhole, useMoney } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { Briefs } from './Briefs';

const MAX_BRIEFS = 3;
/**
 * The card compares timeLeft's result with this text to tell a closed contest from a coming one,
 * so both must use the same constant.
 */
const ENDED = 'Ended';

export function Contests({ onNavigate, onBack }: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('creator contests', readContests, []);
  return (
    <MintPage title="Creator Contests" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }) => id}
        empty={{
          emoji: '🏆',
          title: 'No Active Contests',
          hint: 'Creator Contests are 7-day competitions. Check back soon for the next one!',
        }}
      >
        {(contest) => (
          <ContestCard
            contest={contest}
            onPress={() => onNavigate('studio-contest-detail', { contest })}
          />
        )}
      </List>
    </MintPage>
  );
}

function ContestCard({ contest, onPress }: { contest: CreatorContest; onPress: () => void }) {
  const { name, description, prize_pool, top_n, total_entries, briefs } = contest;
  const { fmtWalletUSD } = useMoney();
  const isActive = isContestRunning(contest);
  // Running wins over the time left. Otherwise "Ended" gives "Closed", and anything else gives
  // "Upcoming", which includes an empty text for an unknown end.
  const timeLeftText = timeLeft(contest);
  // The whole card is the button, and the line at its foot only says where it leads. An empty
  // description or an empty list of briefs takes no space.
  return (
    <Card onPress={onPress}>
      <View style={styles.head}>
        <StatusPill
          dot={isActive}
          tone={isActive ? 'good' : 'quiet'}
          label={isActive ? 'Active' : timeLeftText === ENDED ? 'Closed' : 'Upcoming'}
        />
        <Text style={styles.left}>{timeLeftText}</Text>
      </View>
      <Heading style={styles.name}>{name}</Heading>
      {description !== '' && (
        <Text numberOfLines={2} style={styles.about}>
          {description}
        </Text>
      )}
      <Row style={styles.figures}>
        <Stat label="💵 Prize Pool" value={fmtWalletUSD(prize_pool)} />
        <Stat label="🏅 Top Winners" value={top_n} />
        <Stat label="👥 Entries" value={formatWhole(total_entries)} />
      </Row>
      {briefs.length > 0 && <Briefs briefs={briefs} max={MAX_BRIEFS} />}
      <View style={styles.foot}>
        <Text style={styles.link}>View Leaderboard & Rules</Text>
        <Icon name="chevron-forward" size={18} color={colors.greenVal} />
      </View>
    </Card>
  );
}

/** Returns "3d left" or "Ended". Empty if the end isn't known. */
export function timeLeft(contest: CreatorContest, now?: number): string {
  // Without an end date there is nothing to count, and the empty text keeps the contest from being
  // called ended.
  if (!contest.end_date) return '';
  // Zero days already counts as ended: 3 gives "3d left", while 0 or less gives "Ended". Passing
  // now lets the caller fix the moment that is counted from.
  const days = daysToEnd(contest, now);
  return days > 0 ? `${days}d left` : ENDED;
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  left: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  name: { ...mintType.h2, marginTop: 10 },
  about: { ...mintType.body, marginTop: 4 },
  figures: { marginVertical: 14 },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 32,
    marginTop: 10,
  },
  link: { fontSize: 15, fontWeight: '700', color: colors.greenVal },
});
