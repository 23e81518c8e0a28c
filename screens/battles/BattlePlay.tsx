/*
 * Loads one battle by the id in the route and shows its round, both players, a banner and the
 * details. The data is already sorted into the member's side and the rival's side, so the page
 * only picks texts and colours. `toPlayer` prepares each side for `Versus`, while `Banner` chooses
 * its content by outcome once the battle is over and by state before that. Loading, failure and a
 * missing battle each return early with a page of their own.
 */
import { StyleSheet, Text } from 'react-native';
import { PlayRound } from '@/member-frame/cards/PlayRound';
import { type Battle, type Outcome, readBattle } from '@/member-frame/data/battles';
import { Button, Card, EmptyState, Heading, LoadingState } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Versus } from '@/member-frame/kit/mint/Versus';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { withSpaces } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** The state of a battle, and its result. Its round is played like any other. */
export default function BattlePlayScreen({ params, onNavigate: go, onBack }: Props) {
  const id = number(params.battleId);
  // An id of 0 skips the request. The falsy result then ends in "Battle not found" below. A
  // changed id loads the other battle.
  const load = useAsync(async () => id && readBattle(id), [id]);
  const { data: battle, loading, error } = load;
  if (loading) {
    return (
      <MintPage title="Battle" onBack={onBack}>
        <LoadingState />
      </MintPage>
    );
  }
  // "Try again" appears after a failure alone: for a battle that wasn't found there is no error to
  // recover from, so just the way back is offered.
  if (error || !battle) {
    return (
      <MintPage centred>
        <EmptyState
          emoji="⚔"
          title={error ? toMemberText(error, 'Failed to load battle') : 'Battle not found'}
          action={
            <>
              {error && <Button title="Try again" onPress={load.reload} />}
              <Button title="Back to Battles" variant="secondary" onPress={onBack} />
            </>
          }
        />
      </MintPage>
    );
  }
  const { member, rival, wager, isOver, outcome, round } = battle;
  // An empty category name gets the fallback too, because `||` is used. The title and the
  // "Category" row share the result.
  const category = battle.category || 'General Knowledge';
  return (
    <MintPage
      title={category}
      onBack={onBack}
      footer={<Button title="Back to Battles" onPress={() => go('battles')} />}
    >
      {/* At the top, so that small phones show it. */}
      <PlayRound round={round} onNavigate={go} />
      {wager > 0 && <Text style={styles.fee}>{`$ ${wager} entryFee`}</Text>}
      <Versus
        own={toPlayer(member, 'You', isOver && outcome === 'won')}
        other={toPlayer(rival, 'Opponent', isOver && outcome === 'lost')}
      />
      <Banner battle={battle} />
      <Card>
        <ValueRow label="Category" value={category} />
        <ValueRow
          label="Entry Fee"
          value={wager > 0 ? `$ ${wager}` : 'Free'}
          color={colors.goldVal}
        />
        <ValueRow label="State" value={withSpaces(battle.state)} />
      </Card>
    </MintPage>
  );
}

/**
 * `Array.from` splits the name by code points, so a name that starts with an emoji doesn't yield
 * half a surrogate pair; "Ben" gives "B". A score of 0 is shown as "0", and `??` puts the dash in
 * for a missing score alone.
 */
function toPlayer({ name, score }: Battle['member'], fallback: string, isWinner: boolean) {
  const label = name || fallback;
  return {
    name: label,
    symbol: Array.from(label)[0],
    score: String(score ?? '-'),
    scoreColor: isWinner ? colors.greenVal : undefined,
  };
}

interface BannerContent {
  emoji: string;
  title: string;
  /**
   * Without a `line` the banner leaves that text out, and without a `color` it has no border and
   * keeps the title's default colour.
   */
  line?: string;
  color?: string;
}

/**
 * The type demands an entry for each outcome, so the lookup in `Banner` needs no fallback.
 */
const ENDED_BANNERS: Record<Outcome, BannerContent> = {
  won: { emoji: '🏆', title: 'You Won!', color: colors.greenVal },
  tie: { emoji: '🤝', title: "It's a Tie!", color: colors.goldVal },
  lost: { emoji: '😭', title: 'You Lost', color: colors.red },
};

/**
 * Keys are the server's state names. The values include undefined in their type, which forces the
 * reader of this table to handle a state that has no entry.
 */
const RUNNING_BANNERS: Readonly<Record<string, BannerContent | undefined>> = {
  accepted: {
    emoji: '⚔',
    title: 'Battle Accepted',
    line: 'Waiting for both players to play their quiz round.',
  },
  in_progress: {
    emoji: '⏰',
    title: 'In Progress',
    line: 'Complete your quiz to see the result.',
  },
};

/**
 * Stands in for any running state without an entry above, including a missing state.
 */
const SENT_BANNER: BannerContent = {
  emoji: '💌',
  title: 'Challenge Sent',
  line: 'Waiting for opponent to accept.',
};

function Banner({ battle }: { battle: Battle }) {
  // `isOver` is tested first, so the outcome of a battle that is still running has no effect on
  // the banner.
  const { isOver, outcome, wager, winnings, state } = battle;
  const { emoji, title, line, color } = isOver
    ? ENDED_BANNERS[outcome]
    : (lookUp(RUNNING_BANNERS, state) ?? SENT_BANNER);
  // A free battle can be won, but has no prize line.
  const hasPrize = isOver && outcome === 'won' && wager > 0;
  // Appending "40" to a colour written as #rrggbb adds an alpha of 64/255, about a quarter.
  // Colours in another notation wouldn't work here.
  return (
    <Card style={[styles.banner, color && { borderWidth: 1, borderColor: `${color}40` }]}>
      <Text aria-hidden allowFontScaling={false} style={styles.sign}>
        {emoji}
      </Text>
      <Heading style={[styles.title, color && { color }]}>{title}</Heading>
      {line && <Text style={styles.line}>{line}</Text>}
      {hasPrize && <Text style={styles.prize}>{`+$ ${withCents(winnings)} won`}</Text>}
    </Card>
  );
}

/**
 * Whole amounts stay short and others get two decimals: 5 becomes "5" and 17.5 becomes "17.50".
 */
const withCents = (dollars: number): string =>
  Number.isInteger(dollars) ? String(dollars) : dollars.toFixed(2);

const styles = StyleSheet.create({
  fee: {
    marginBottom: space.md,
    fontSize: 15,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.goldVal,
  },
  banner: { alignItems: 'center', gap: 6, padding: space.lg },
  sign: { fontSize: 44 },
  title: { fontSize: 21, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  line: { ...mintType.body, textAlign: 'center' },
  prize: { fontSize: 18, fontWeight: '800', color: colors.greenVal },
});
