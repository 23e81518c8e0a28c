/*
 * Shows the first cup that `hub.cups` loads in full: its card, rounds and prizes, with a form for
 * a new cup at the end. The remaining cups appear in a short list, and only if the member has a
 * standing in them. The card and that list share `standingOf` for the member's result and
 * `openBracket` for the way to the bracket. If no cup is loaded, a single empty state replaces
 * everything, including the form.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Cup } from '@/member-frame/data/tournaments';
import { Button, Card, EmptyState, Heading, Row, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Loaded } from '@/member-frame/kit/Loaded';
import { StatsGrid } from '@/member-frame/kit/mint/hub';
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import type { Navigate } from '@/utils/routes';
import { HostCup } from './HostCup';
import type { ViewProps } from './views';

/** The current cup with its rounds and prizes, and a form to create one. */
export default function CupView({ hub, onNavigate: go }: ViewProps) {
  // The order of the loaded list decides which cup is featured. An empty list leaves `cup`
  // undefined and leads to the empty state.
  return (
    <Loaded load={hub.cups} failure="Could not load the cup">
      {([cup, ...otherCups]) =>
        cup ? (
          <>
            <CupCard cup={cup} onNavigate={go} />
            <OwnCups cups={otherCups.filter(({ standing }) => standing !== '')} onNavigate={go} />
            <Section cards title="Rounds">
              {cup.roundCount > 0 && <Rounds {...cup} />}
            </Section>
            {cup.prizes.length > 0 && (
              <Section cards title="Prize table">
                <Prizes {...cup} />
              </Section>
            )}
            <HostCup onCreate={(newCup) => go('create-tournament', newCup)} />
          </>
        ) : (
          <Card>
            <EmptyState
              emoji="🏆"
              title="No cup running"
              hint="One entry buys a weekend of four rounds. Nothing is scheduled right now — the other two modes are open."
            />
          </Card>
        )
      }
    </Loaded>
  );
}

/**
 * The values are typed as possibly `undefined` because a standing can be any string, so each
 * lookup needs a fallback.
 */
const CUP_STATE_LABELS: Readonly<Record<string, string | undefined>> = {
  registered: 'Registered',
  active: 'Still in',
  eliminated: 'Knocked out',
  completed: 'Finished',
};

/**
 * A placement wins over the standing: a cup with placement 3 and standing “completed” reads “#3”,
 * not “Finished”. A standing without a label, such as the empty one, reads “Not entered”.
 */
const standingOf = ({ placement, standing }: Cup): string =>
  placement > 0 ? `#${placement}` : (lookUp(CUP_STATE_LABELS, standing) ?? 'Not entered');

/**
 * Callers check the id first: a cup with id 0 gets no button and no tappable row.
 */
const openBracket = (go: Navigate, { id, name }: Cup) =>
  go('tournament-bracket', { tournamentId: id, tournamentName: name });

/**
 * Zeros count as unknown here. A live cup in round 2 reads “Round 2 open”, but in round 0 the pill
 * falls back to the cup's state, then to “Upcoming”. A round count of 0 becomes “several”. The
 * bracket button needs a real id, and either a round that has begun or a standing of the member.
 */
function CupCard({ cup, onNavigate: go }: { cup: Cup; onNavigate: Navigate }) {
  const { fmtWalletUSD } = useMoney();
  const { name, isLive, round, roundCount, state, playerCount, prize, fee } = cup;
  return (
    <Card>
      <StatusPill
        tone={isLive ? 'good' : 'quiet'}
        dot={isLive}
        label={isLive && round ? `Round ${round} open` : state || 'Upcoming'}
      />
      <Heading style={styles.name}>{name}</Heading>
      <Text style={styles.text}>
        {`One entry, ${roundCount || 'several'} rounds. Everyone answers the same questions in the same window, so there is no bracket luck — you advance on score, not on who you were drawn against.`}
      </Text>
      <StatsGrid
        stats={[
          { label: 'Entrants', value: playerCount },
          { label: 'Prize pool', value: fmtWalletUSD(prize), color: colors.greenVal },
          { label: 'You', value: standingOf(cup) },
          { label: 'Entry', value: fmtWalletUSD(fee) },
        ]}
      />
      {cup.id > 0 && (round > 0 || cup.standing !== '') && (
        <Button title="See the bracket" variant="secondary" onPress={() => openBracket(go, cup)} />
      )}
    </Card>
  );
}

/** Members look here for the cup that they have created. */
function OwnCups({ cups, onNavigate: go }: { cups: readonly Cup[]; onNavigate: Navigate }) {
  // Returns before the section, so that its title doesn't stand above an empty card.
  if (cups.length === 0) return null;
  // A cup without an id uses its name as the key. An empty state is filtered out of the text, so
  // the separator appears only between two real parts.
  return (
    <Section cards title="Your other cups">
      <Card style={styles.table}>
        {cups.map((cup, index) => (
          <ListRow
            key={cup.id || cup.name}
            title={cup.name}
            text={[cup.state, standingOf(cup)].filter(Boolean).join(' · ')}
            last={index === cups.length - 1}
            onPress={cup.id ? () => openBracket(go, cup) : undefined}
          />
        ))}
      </Card>
    </Section>
  );
}

/**
 * `satisfies` checks the tones but keeps the exact keys, so a state in `Rounds` that has no tone
 * here doesn't compile.
 */
const ROUND_TONES = { Played: 'good', 'Open now': 'warn', 'To come': 'off' } satisfies Record<
  string,
  Tone
>;

/**
 * Derives each round's state from its number alone. With four rounds and the second one current,
 * R1 is “Played”, R2 is “Open now”, and R3 and R4 are “To come”, with R4 titled “Final”. If the
 * current round is 0, all are still to come.
 */
function Rounds({ roundCount, round: current }: Cup) {
  return (
    <Card style={styles.table}>
      {Array.from({ length: roundCount }, (_, index) => {
        // Rounds count from 1, as the cup's current round does, while the index counts from 0.
        const round = index + 1;
        const state = current > round ? 'Played' : current === round ? 'Open now' : 'To come';
        return (
          <Row key={round} style={[styles.row, index > 0 && styles.ruled]}>
            <Text style={styles.badge}>{`R${round}`}</Text>
            <Text style={styles.title}>{round === roundCount ? 'Final' : `Round ${round}`}</Text>
            <View>
              <StatusPill tone={ROUND_TONES[state]} dot={false} label={state} />
            </View>
          </Row>
        );
      })}
    </Card>
  );
}

/**
 * Shows the prizes in the order in which they came, with each place as it was sent, so two rows
 * can carry the same place.
 */
function Prizes({ prizes }: Cup) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Card style={styles.table}>
      {prizes.map(({ place, amount }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: prizes can share a place
        <Row key={index} style={[styles.row, index > 0 && styles.ruled]}>
          <Text style={styles.badge}>{place}</Text>
          <View style={styles.grow}>
            <Text style={styles.note}>Paid to Pool Winnings when the cup ends</Text>
          </View>
          <Text style={styles.amount}>{fmtWalletUSD(amount)}</Text>
        </Row>
      ))}
    </Card>
  );
}

/**
 * `ruled` draws a line above a row, so the tables leave it off the first one. The minimum width of
 * `badge` keeps the titles aligned beside short labels.
 */
const styles = StyleSheet.create({
  name: { marginTop: 10, fontSize: 21, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 6, marginBottom: space.md },
  table: { paddingVertical: space.xs },
  row: { gap: 12, minHeight: 50, paddingVertical: space.sm },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  badge: { minWidth: 26, fontSize: 14, fontWeight: '800', color: colors.greenVal },
  title: { flex: 1, fontSize: 15, fontWeight: '600', color: colors.text1 },
  grow: { flex: 1, minWidth: 0 },
  note: mintType.small,
  amount: { fontSize: 15, fontWeight: '800', color: colors.text1 },
});
