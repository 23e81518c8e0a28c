/*
 * Lets a member pick a stake for a one-against-one quiz, shows what winning would pay, and sums up
 * their teams and past duels. The chosen stake lives in the main view, which passes it down to the
 * stake picker and repeats it in the card about open duels, so both show the same amount. Taps in
 * the picker travel back up through a callback. Both posting buttons share one handler, which
 * opens the page for creating a battle; no money moves here. Teams and battles arrive already
 * requested in the hub data, and each card handles its own loading and failure.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import type { Tally } from '@/member-frame/data/battles';
import type { Team } from '@/member-frame/data/teams';
import { Button, Card, Heading, Row, Section } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Loaded } from '@/member-frame/kit/Loaded';
import { StatsGrid, TwoColumns } from '@/member-frame/kit/mint/hub';
import { Versus } from '@/member-frame/kit/mint/Versus';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { formatMoney } from '@/screens/compete/crash/look';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import { HistoryTable, toResult } from './pieces';
import type { HubData } from './useHub';
import type { ViewProps } from './views';

/** The stakes to choose from, in US dollars. */
const DUEL_STAKES = [
  { stake: 0.5, reward: '1◇ per correct' },
  { stake: 1, reward: '2◇ per correct' },
  { stake: 1.5, reward: '3◇ per correct' },
  { stake: 2, reward: '4◇ per correct' },
];

/** One against one: what a stake can win, and how the member has done so far. */
export default function DuelView({ hub, onNavigate: go }: ViewProps) {
  // The starting value has to equal one of the listed stakes. The picker compares with strict
  // equality, so a value such as 1.2 would leave no option checked while the payout was still
  // worked out from it.
  const [stake, setStake] = useKeptState('stake', 1);
  const postDuel = () => go('battles-create');
  return (
    <>
      <Match stake={stake} cut={hub.cut} onChange={setStake} onPost={postDuel} />
      <TwoColumns>
        <Card>
          <Heading style={styles.heading}>Open duels</Heading>
          <Text style={styles.text}>
            Post a duel at your stake and leave it open. Whoever takes it answers the same questions
            you do, and the winner takes both stakes minus the platform cut.
          </Text>
          <ValueRow label="Stake" value={formatMoney(stake)} />
          <Button
            title="Post a duel"
            variant="secondary"
            onPress={postDuel}
            style={styles.button}
          />
          <Text style={styles.text}>
            Your stake is held only once someone accepts — until then nothing leaves your wallet.
          </Text>
        </Card>
        <Teams teams={hub.teams} />
      </TwoColumns>
      <DuelRecord battles={hub.battles} />
    </>
  );
}

/**
 * The picker holds no stake of its own. It draws what it is given and reports taps, so its parent
 * must pass the new stake back for the selection to move.
 */
interface MatchProps {
  stake: number;
  /** A fraction: 0.2 is 20%. */
  cut: number;
  /**
   * Receives the dollar amount of the tapped option, not its index. Tapping the option that is
   * already selected calls it too.
   */
  onChange: (stake: number) => void;
  onPost: () => void;
}

/**
 * The payout is both stakes less the cut. With a stake of 1.5 and a cut of 0.2, that is 1.5 × 2 ×
 * 0.8 = 2.4, and the note below it rounds the same fraction to "20%". Passing the cut as 20
 * instead of 0.2 would turn the payout negative.
 */
function Match({ stake, cut, onChange, onPost }: MatchProps) {
  // The user can be absent and the name can be empty; both end in the symbol "Y". Array.from
  // splits the name by code points, so a first character outside the basic Unicode range isn't cut
  // in half as name[0] would do. For example, "ana" gives "A".
  const { user } = useAuth();
  return (
    <Card>
      <Versus
        own={{
          name: 'You',
          symbol: Array.from(user?.name ?? '')[0]?.toUpperCase() ?? 'Y',
          sub: 'Same questions, same clock',
        }}
        other={{ name: 'Whoever accepts', sub: 'Winner takes both stakes' }}
      />
      <Text style={styles.label}>Stake per tasker</Text>
      <View role="radiogroup" aria-label="Stake per tasker" style={styles.stakes}>
        {DUEL_STAKES.map((option) => (
          <Stake
            key={option.stake}
            {...option}
            selected={option.stake === stake}
            onPress={() => onChange(option.stake)}
          />
        ))}
      </View>
      <StatsGrid
        stats={[
          { label: 'Questions', value: 10, note: '8 seconds each' },
          {
            label: 'Winner takes',
            value: formatMoney(stake * 2 * (1 - cut)),
            note: `Both stakes, minus the ${Math.round(cut * 100)}% cut`,
            color: colors.greenVal,
          },
          { label: 'On a draw', value: 'Refund', note: 'Both stakes returned in full' },
        ]}
      />
      <Button title="Post an open duel" onPress={onPost} />
      <Text style={[styles.text, styles.under]}>
        Pick a category and a stake, and anyone can take it. Your stake comes out of My Deposits
        when someone accepts, not now.
      </Text>
    </Card>
  );
}

/**
 * The first two fields are spread straight from an entry of the stakes list, so renaming a key
 * there means renaming it here too.
 */
interface StakeProps {
  stake: number;
  reward: string;
  /**
   * True for at most one option, because the listed stakes all differ. The radio group relies on
   * that.
   */
  selected: boolean;
  onPress: () => void;
}

/**
 * The label for screen readers joins amount and reward, so one radio button is announced as a
 * whole. In the style list later entries win, which lets the pressed look apply on top of the
 * chosen one.
 */
function Stake({ stake, reward, selected, onPress }: StakeProps) {
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-label={`${formatMoney(stake)}, ${reward}`}
      onPress={onPress}
      style={({ pressed }) => [styles.stake, selected && styles.chosen, pressed && styles.pressed]}
    >
      <Text style={[styles.amount, selected && styles.strong]}>{formatMoney(stake)}</Text>
      <Text style={styles.small}>{reward}</Text>
    </Pressable>
  );
}

/**
 * Takes just the first team out of the loaded list, though the heading counts all of them: with
 * three teams the count covers three and one row appears. An empty list makes the destructured
 * team undefined, which selects the "not in a team" text.
 */
function Teams({ teams }: Pick<HubData, 'teams'>) {
  // The zero is needed only while there is no data, and then the count isn't drawn. An empty list
  // is truthy, so it does get a count.
  const count = teams.data?.length ?? 0;
  return (
    <Card>
      <Row style={styles.head}>
        <Heading style={styles.heading}>My teams</Heading>
        {teams.data && <Text style={styles.small}>{pluralize(count, 'team')}</Text>}
      </Row>
      <Text style={styles.text}>
        Teams keep a shared record. Duels you test under a team badge count towards its board
        position.
      </Text>
      <Loaded load={teams} failure="Could not load your team.">
        {([team]) =>
          team ? (
            <TeamRow team={team} />
          ) : (
            <Text style={styles.none}>You are not in a team yet.</Text>
          )
        }
      </Loaded>
    </Card>
  );
}

/**
 * The win rate is rounded but not multiplied, so it must arrive as a percentage: 66.6 shows as
 * "67%", while a fraction such as 0.66 would show as "1%". A rank of 0 or a missing one drops the
 * "ranked" part.
 */
function TeamRow({ team: { name, memberCount, rank, wins, winRate } }: { team: Team }) {
  // The member is counted apart from the others: 5 members give "You + 4". The lower bound keeps a
  // count of 0 from showing as "You + -1".
  const membersText = `You + ${Math.max(0, memberCount - 1)}`;
  return (
    <Row style={styles.team}>
      <Initials name={name} size={40} />
      <View style={styles.words}>
        <Text style={styles.name}>{name || 'My team'}</Text>
        <Text style={styles.small}>{rank ? `${membersText} · ranked #${rank}` : membersText}</Text>
      </View>
      <View>
        <Text style={styles.wins}>{wins}</Text>
        <Text style={styles.small}>{`${Math.round(winRate)}% win rate`}</Text>
      </View>
    </Row>
  );
}

/**
 * An empty history has two meanings, and the total tells them apart. If the total is undefined,
 * the figures didn't arrive and the text reports a failure; if it is there, even as 0, the member
 * has no duels to show.
 */
function DuelRecord({ battles }: Pick<HubData, 'battles'>) {
  // This hook has to run here and not in the callback passed to Loaded, because hooks must run in
  // the same order on each render of a component.
  const money = useMoney();
  return (
    <Section title="Your duel record">
      <Loaded load={battles} failure="Could not load your duels.">
        {({ tally, completed }) => (
          <>
            <StatsGrid stats={toStats(tally)} />
            {completed.length > 0 ? (
              <HistoryTable results={completed.map((battle) => toResult(battle, money))} />
            ) : (
              <Text style={styles.none}>
                {tally.total === undefined ? 'Could not load your duels.' : 'No duels played yet.'}
              </Text>
            )}
          </>
        )}
      </Loaded>
    </Section>
  );
}

/** Shows a dash, not 0, for a figure that the server left out. */
const toStats = ({ total, wins, losses, ties }: Tally) => [
  { label: 'Tested', value: total ?? '—' },
  { label: 'Won', value: wins ?? '—' },
  { label: 'Lost', value: losses ?? '—' },
  { label: 'Drawn', value: ties ?? '—' },
];

/**
 * The stake options share a row and wrap when it gets narrower than their basis of 110 allows. A
 * specific margin beats marginVertical, so text combined with "under" has 10 above and keeps 6
 * below.
 */
const styles = StyleSheet.create({
  head: { justifyContent: 'space-between', gap: space.sm },
  heading: mintType.h3,
  text: { ...mintType.body, marginVertical: 6 },
  under: { marginTop: 10 },
  none: { marginVertical: space.sm, fontSize: 14, color: colors.text2 },
  small: mintType.small,
  label: { marginBottom: space.sm, fontSize: 14, fontWeight: '700', color: colors.text1 },
  button: { marginTop: space.sm },
  stakes: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.md },
  stake: {
    flexGrow: 1,
    flexBasis: 110,
    minHeight: 46,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
  },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenBg },
  pressed: { opacity: 0.75 },
  amount: mintType.name,
  strong: { color: colors.greenVal },
  team: { gap: 10, marginTop: space.md },
  words: { flex: 1, minWidth: 0 },
  name: mintType.label,
  wins: { fontSize: 18, fontWeight: '800', textAlign: 'right', color: colors.greenVal },
});
