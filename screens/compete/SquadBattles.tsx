/*
 * Lists squad battles and answers a press on the challenge button with an alert, never with a
 * request. Two independent loads feed the page: the battles fill the list, while the squads only
 * decide which alert appears. One pull refreshes both, but only the battles drive the loading,
 * empty and error states.
 */
import { StyleSheet, Text, View } from 'react-native';
import { listSquads, readSquadBattles, type SquadBattle } from '@/member-frame/data/squads';
import { Async, Button, Card, Row } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';

/**
 * The literal keys narrow the type that get accepts, hence the cast at the lookup. A state that
 * isn't listed here still gets a pill, in the fallback colour text3.
 */
const STATE_COLORS = new Map([
  ['pending', colors.orange],
  ['accepted', colors.cyan],
  ['in_progress', colors.purple],
  ['completed', colors.greenVal],
  ['declined', colors.red],
  ['expired', colors.text3],
] as const);

/** Battles between squads. The app can't start one yet. */
export default function SquadBattleScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const battles = useCached('squad-battles', readSquadBattles, []);
  const squads = useAsync(listSquads, []);
  // Three cases meet here: an empty list means no squad, while a filled list and a list that
  // failed to load both lead to the second alert. The button is disabled during loading, so a
  // press doesn't decide before the first reply.
  const challengeSquad = () => {
    // If the squads could not be loaded, the member may still have one.
    if (squads.data?.length === 0) {
      bvAlert('No Squad', 'Create or join a squad first to start a squad battle.');
      return;
    }
    bvAlert(
      'Squad Battle',
      'Squad-vs-squad battles are being prepared. Challenge a rival squad soon!',
    );
  };
  return (
    <MintPage
      title="Squad Battles"
      onBack={onBack}
      backLabel="‹ Back"
      refresh={pullToRefresh(battles, squads)}
    >
      <Card tone="good">
        <Headline
          symbol="⚔️"
          title="Squad vs Squad"
          text="Challenge a rival squad. Your crew's combined score vs theirs. Winner takes the pot."
        />
        <Button title="Challenge a Squad" disabled={squads.loading} onPress={challengeSquad} />
      </Card>
      <Async
        load={battles}
        empty={{ emoji: '🛡️', title: 'No squad battles yet. Be the first to challenge!' }}
      >
        {(squadBattles) => squadBattles.map((battle) => <Battle key={battle.id} battle={battle} />)}
      </Async>
    </MintPage>
  );
}

/**
 * Leaves out what has no value: an empty state has no pill, a wager of 0 and an empty category
 * have no line. A state such as "in_progress" is shown as "IN_PROGRESS", with its underscore.
 */
function Battle({ battle }: { battle: SquadBattle }) {
  const { squad, opponent, state, wager, category } = battle;
  return (
    <Card>
      <Row style={styles.row}>
        <View style={styles.sides}>
          <Text style={styles.squad}>{squad}</Text>
          <Text style={styles.versus}>VS</Text>
          <Text style={styles.squad}>{opponent}</Text>
        </View>
        {state !== '' && (
          <StatusPill
            dot={false}
            tone={STATE_COLORS.get(state as 'pending') ?? colors.text3}
            label={state.toUpperCase()}
          />
        )}
      </Row>
      {wager > 0 && <Text style={styles.line}>{`Wager: $ ${wager}`}</Text>}
      {category !== '' && <Text style={styles.line}>{category}</Text>}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { gap: 10 },
  sides: { flex: 1 },
  squad: mintType.name,
  versus: { marginVertical: 2, fontSize: 13, fontWeight: '800', color: colors.orange },
  line: { marginTop: 6, fontSize: 14, color: colors.text2 },
});
