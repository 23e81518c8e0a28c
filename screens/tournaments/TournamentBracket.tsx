/*
 * Shows a tournament's rounds and matches, its champion once there is one, and a button for
 * leaving while registration is open. The screen loads the bracket by the id in its params and
 * hands it to `Rounds`, which draws one selected round at a time. Leaving goes from a question to
 * the request, and on success the balance is refreshed and the page closes. If the reply is lost,
 * the button's `check` works out from two other reads whether the member is really out.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Initials } from '@/member-frame/cards/Initials';
import { PlayRound } from '@/member-frame/cards/PlayRound';
import {
  type Bracket,
  type Match,
  type Player,
  readBookedTournaments,
  readBracket,
} from '@/member-frame/data/tournaments';
import { Async, Button, Card, EmptyState, Heading, Row } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number, text } from '@/utils/json';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

type Props = Omit<ScreenProps, 'onForward' | 'isRestored'>;

/** The rounds of a tournament. Until they start, players can leave it here. */
export default function TournamentBracketScreen(props: Props) {
  const { params, onNavigate, onBack, onBalanceChange } = props;
  // An id of 0 means that there is no tournament: nothing is requested, pulling to refresh is off
  // and the empty state is shown.
  const id = number(params.tournamentId);
  // The test for the id is inside the callback because a hook has to run on every render.
  const load = useAsync(async () => (id ? readBracket(id) : undefined), [id], { staysShown: true });
  return (
    <MintPage
      title={text(params.tournamentName) || 'Tournament'}
      onBack={onBack}
      refresh={id ? pullToRefresh(load) : undefined}
    >
      {id ? (
        <Async load={load}>
          {(bracket) => (
            <>
              <PlayRound round={bracket.ownRound} onNavigate={onNavigate} />
              <Rounds bracket={bracket} />
              {bracket.champion !== '' && (
                <Card tone="warn" style={styles.champion}>
                  <Headline symbol="🏆" title={bracket.champion} text="Champion!" />
                </Card>
              )}
              {bracket.state === 'registration' && (
                <LeaveButton
                  id={id}
                  onLeft={() => {
                    // The balance is reported before the page closes, since giving up a place can
                    // change it.
                    onBalanceChange();
                    onBack();
                  }}
                />
              )}
            </>
          )}
        </Async>
      ) : (
        <NoBracket />
      )}
    </MintPage>
  );
}

/**
 * Serves two cases: no tournament id, and a tournament past registration without a round to show.
 */
const NoBracket = () => (
  <EmptyState
    emoji="🏅"
    title="Bracket not generated yet. Check back when the tournament starts!"
  />
);

function Rounds({ bracket: { rounds, currentRound, state } }: { bracket: Bracket }) {
  // The initial value is used only on the first render, so a later start needs the line below. If
  // the page opens with round 0 and a refresh brings round 1, the state is set to 1 while
  // rendering and React renders again at once. The selection is then no longer 0, so this can't
  // loop, and a later move to round 2 doesn't pull the member away from the round on screen.
  const [selectedNumber, setSelectedNumber] = useState(currentRound);
  // Selects the current round when the tournament starts. After that, the member chooses.
  if (!selectedNumber && currentRound) setSelectedNumber(currentRound);
  // Undefined before the start, when the number is 0, or if the bracket has no such round. The
  // heading and matches are then left out.
  const round = rounds.find((one) => one.number === selectedNumber);
  return (
    <>
      {rounds.length > 0 && (
        <Chips
          value={`${selectedNumber}`}
          options={rounds.map((one) => ({ key: `${one.number}`, label: one.name }))}
          onChange={(key) => setSelectedNumber(Number(key))}
        />
      )}
      {round && (
        <>
          <Heading style={styles.round}>{round.name.toUpperCase()}</Heading>
          {round.matches.map((match) => (
            <MatchCard key={match.id} match={match} />
          ))}
        </>
      )}
      {!round && state !== 'registration' && <NoBracket />}
    </>
  );
}

function MatchCard({ match: { players, isPlayed } }: { match: Match }) {
  const [first, second] = players;
  return (
    <Card style={isPlayed && first.isWinner && styles.won}>
      <PlayerRow player={first} isPlayed={isPlayed} />
      <View style={styles.rule} />
      <PlayerRow player={second} isPlayed={isPlayed} />
    </Card>
  );
}

/**
 * An empty name stands for a missing opponent and is shown as BYE with faint initials.
 */
function PlayerRow({ player, isPlayed }: { player: Player; isPlayed: boolean }) {
  const { name, score, isWinner } = player;
  // Needs `isPlayed` too: before a match neither side has won, and both would otherwise be greyed
  // as losers. For the same reason the score stays a dash until then, even if the data already has
  // a number.
  const isBeaten = isPlayed && !isWinner;
  return (
    <Row style={styles.side}>
      <Initials name={name} size={30} strong={isWinner} faint={!name} />
      <Text numberOfLines={1} style={[styles.name, isBeaten && styles.beaten]}>
        {name || 'BYE'}
      </Text>
      <Text style={[styles.score, isWinner && styles.best, isBeaten && styles.beaten]}>
        {isPlayed ? score : '—'}
      </Text>
    </Row>
  );
}

/**
 * A reply that carries an error has to count as a failure, which is why it goes through
 * `requireSuccess`. Otherwise a refusal would end in `onDone` and close the page.
 */
function LeaveButton({ id, onLeft }: { id: number; onLeft: () => void }) {
  const leaving = useAction(() => api.unregisterTournament(id).then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not unregister',
    once: {
      name: `left cup ${id}`,
      describe: () => ['your place in the tournament', 'cancelled'],
      // Answers with success only when it is certain that the member is out. Undefined leaves the
      // matter open, so that nobody is told they have left while they may still have a place.
      check: async () => {
        const bookedCups = await readBookedTournaments();
        // An entry with a string as its id can't be compared with the number, so it counts as
        // possibly this cup. For cup 5, a list with id 5 or with any string id leaves the matter
        // open.
        const mayBeIn = bookedCups.some((one) => one.id === id || typeof one.id === 'string');
        if (mayBeIn) return undefined;
        // The list leaves out tournaments that have started.
        const bracket = await api.getTournamentBracket(id);
        // Missing from the list proves something only while registration is open. With
        // 'registration' the member has left; with 'active' the cup may be missing just because it
        // has started.
        return bracket?.state === 'registration' ? { success: true } : undefined;
      },
    },
    // The notice comes first because `onLeft` closes the page.
    onDone: () => {
      bvAlert('Unregistered', 'You have left this tournament.');
      onLeft();
    },
  });
  // Sends nothing itself. Only the second button starts the request.
  const askToLeave = () =>
    bvAlert('Leave Tournament', 'Are you sure you want to unregister?', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Unregister', style: 'destructive', onPress: () => leaving.run() },
    ]);
  return (
    <Button title="Leave Tournament" variant="danger" busy={leaving.busy} onPress={askToLeave} />
  );
}

/**
 * `beaten` sets only a color and is added last, so it replaces the color of a name or a score and
 * keeps the rest.
 */
const styles = StyleSheet.create({
  round: {
    marginBottom: space.sm,
    fontSize: 13,
    fontWeight: '800',
    letterSpacing: 1,
    color: colors.text2,
  },
  won: { borderWidth: 1, borderColor: colors.green },
  side: { gap: 10, minHeight: 40 },
  rule: { height: 1, marginVertical: 4, backgroundColor: colors.borderLight },
  name: { flex: 1, fontSize: 15, fontWeight: '600', color: colors.text1 },
  score: { fontSize: 17, fontWeight: '800', color: colors.text2 },
  best: { color: colors.greenVal },
  beaten: { color: colors.text3 },
  champion: { paddingTop: space.lg, paddingBottom: 0 },
});
