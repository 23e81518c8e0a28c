/*
 * Shows the member's battle figures, the challenges they can answer, their running battles and
 * their latest results. One load feeds all of these lists, and an answered challenge reloads it,
 * which moves the battle to its new section. `Challenge` holds the delicate part: it sends the
 * reply, asks first if money is at stake, and can work out from the lists whether a lost reply
 * took effect. The other rows just open the battle's page.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import {
  type Battle,
  type Battles,
  type Outcome,
  readBattles,
  STAKE_WARNING,
} from '@/member-frame/data/battles';
import { Async, Button, Card, Row, Section } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Versus } from '@/member-frame/kit/mint/Versus';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { offerTopUpIfShort } from '@/member-frame/kit/payment/offerTopUp';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { isBlindTap, useRowMoves } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { withSpaces } from '@/utils/pluralize';
import { throwIfRefused } from '@/utils/reply';
import type { Navigate, ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Limits the rows under "Recent"; the figures at the top come from the tally and don't depend on
 * it.
 */
const MAX_RECENT = 5;

/** Battles between two members: new challenges, running battles and the last results. */
export default function BattlesScreen({ onNavigate: go, onBack }: Props) {
  const { user } = useAuth();
  // The same load serves the pull gesture, the lists and the reload after an answer, so they can't
  // show different data.
  const load = useAsync(readBattles, [], { staysShown: true });
  return (
    <MintPage title="Quiz Battle" onBack={onBack} refresh={pullToRefresh(load)}>
      <Card>
        <Versus
          own={{ name: 'You', symbol: user?.name[0] || 'Y' }}
          other={{ name: 'Find rival' }}
        />
        <Button title="Quick match" onPress={() => go('battles-create')} />
      </Card>
      <Async load={load}>
        {(battles) => (
          <BattleLists battles={battles} onNavigate={go} onAnswered={load.reloadQuietly} />
        )}
      </Async>
      <Row style={styles.buttons}>
        <Button
          title="My Teams"
          variant="secondary"
          onPress={() => go('teams')}
          style={styles.button}
        />
        <Button title="New Battle" onPress={() => go('battles-create')} style={styles.button} />
      </Row>
    </MintPage>
  );
}

interface BattleListsProps {
  battles: Battles;
  onNavigate: Navigate;
  /**
   * Called after a reply has gone through, so that the parent can fetch the lists again.
   */
  onAnswered: () => void;
}

/**
 * A section without entries is left out together with its title, so a member without battles sees
 * the figures alone.
 */
function BattleLists({ battles, onNavigate: go, onAnswered }: BattleListsProps) {
  const { tally, received, active, completed } = battles;
  // Passes on the ids of the challenge rows in their order on screen. `accept` below asks the same
  // tap rule before it does anything.
  useRowMoves(received.map(({ id }) => id));
  // Hands over the id alone; the battle's page loads the current state itself.
  const openBattle = ({ id }: Battle) => go('battle-play', { battleId: id });
  return (
    <>
      <Figures
        figures={[
          { label: 'Battles', value: tally.total ?? 0 },
          { label: 'Wins', value: tally.wins ?? 0, color: colors.greenVal },
          { label: 'Win Rate', value: `${Math.round(tally.winRate)}%` },
        ]}
      />
      {received.length > 0 && (
        <Section cards title="Incoming challenges">
          {received.map((battle) => (
            <Challenge key={battle.id} battle={battle} onNavigate={go} onAnswered={onAnswered} />
          ))}
        </Section>
      )}
      {active.length > 0 && (
        <Section cards title="Active">
          {active.map((battle) => (
            <BattleRow
              key={battle.id}
              battle={battle}
              line={titleOf(battle)}
              badge={withSpaces(battle.state)}
              onPress={() => openBattle(battle)}
            />
          ))}
        </Section>
      )}
      {completed.length > 0 && (
        <Section cards title="Recent">
          {completed.slice(0, MAX_RECENT).map((battle) => (
            <BattleRow
              key={battle.id}
              battle={battle}
              line={battle.category}
              badge={OUTCOME_NAMES[battle.outcome]}
              isGolden={battle.outcome === 'tie'}
              onPress={() => openBattle(battle)}
            />
          ))}
        </Section>
      )}
    </>
  );
}

const OUTCOME_NAMES: Record<Outcome, string> = { won: 'Won', tie: 'Tie', lost: 'Lost' };

/**
 * For example "Kenya · $ 10". A free battle reads "$ 0" here.
 */
const titleOf = ({ category, wager }: Battle): string => `${category} · $ ${wager}`;

interface ChallengeProps {
  battle: Battle;
  onNavigate: Navigate;
  onAnswered: () => void;
}

function Challenge({ battle, onNavigate: go, onAnswered }: ChallengeProps) {
  const { id, challenger, wager } = battle;
  const { fmtWalletUSD } = useMoney();
  // The row can't be pressed again until the battles have been reloaded.
  const [answeredBattle, setAnsweredBattle] = useState<Battle>();
  // One action serves both buttons, with the answer as its argument. While either answer is under
  // way, `busy` therefore disables accepting and declining alike.
  const answering = useAction(
    async (isAccepted: boolean) => {
      // A reply that refuses becomes an error, so it takes the same path as a failed request. The
      // `true` matches what `check` returns for a reply that did arrive.
      throwIfRefused(await (isAccepted ? api.acceptBattle(id) : api.declineBattle(id)));
      return true;
    },
    {
      alert: 'Error',
      // Declining costs nothing, so `false` is returned at once and the member sees the plain
      // error instead of an offer to add money.
      onFailure: (error, [isAccepted]) => isAccepted && offerTopUpIfShort(error, wager, go),
      once: {
        name: `battle ${id}`,
        describe: () => [`your reply to ${challenger}`, 'sent'],
        // Decides from fresh lists what became of a reply. If the challenge is still among the
        // received ones, nothing was done. If it is gone, a decline counts as done, while an
        // acceptance needs the battle among the active or completed ones. Otherwise the result is
        // undefined and stays unconfirmed.
        check: async (isAccepted) => {
          const { received, active, completed } = await readBattles();
          const isThisBattle = (one: Battle) => one.id === id;
          if (received.some(isThisBattle)) return NOTHING_DONE;
          // The challenge may have ended without a reply, and then no battle follows.
          return !isAccepted || [...active, ...completed].some(isThisBattle) || undefined;
        },
      },
      // The row is locked before the reload starts, which leaves no moment in which the old
      // challenge could be answered again.
      onDone: () => {
        setAnsweredBattle(battle);
        onAnswered();
      },
    },
  );
  // Compares the objects, not the ids. If a reload brings the same challenge back as a new object,
  // the member can answer it again.
  const isDisabled = answering.busy || answeredBattle === battle;
  // A free battle is accepted at once. With a stake, the request waits until the member presses
  // "Play" in an alert that names the amount; "Cancel" sends nothing.
  const accept = () => {
    if (isBlindTap()) return;
    if (wager === 0) return answering.run(true);
    const terms = `You pay it from My Deposits. ${STAKE_WARNING}`;
    bvAlert(`Play for ${fmtWalletUSD(wager)}?`, terms, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Play', onPress: () => answering.run(true) },
    ]);
  };
  return (
    <Card style={styles.row}>
      <View style={styles.words}>
        <Text style={styles.name}>{`${challenger} challenged you`}</Text>
        <Text style={styles.line}>{titleOf(battle)}</Text>
      </View>
      <Button
        title="✓"
        accessibilityLabel={`Accept ${challenger}’s challenge`}
        disabled={isDisabled}
        onPress={accept}
      />
      <Button
        title="✕"
        variant="secondary"
        accessibilityLabel={`Decline ${challenger}’s challenge`}
        disabled={isDisabled}
        onPress={() => answering.run(false)}
      />
    </Card>
  );
}

interface BattleRowProps {
  battle: Battle;
  /**
   * The caller chooses the texts: running battles show category and stake with their state,
   * finished ones the category with their outcome.
   */
  line: string;
  badge: string;
  isGolden?: boolean;
  onPress: () => void;
}

/**
 * The question mark stands in while no opponent is known.
 */
function BattleRow({ battle, line, badge, isGolden, onPress }: BattleRowProps) {
  return (
    <Card onPress={onPress} style={styles.row}>
      <View style={styles.words}>
        <Text style={styles.name}>{`${battle.challenger} vs ${battle.opponent || '?'}`}</Text>
        <Text style={styles.line}>{line}</Text>
      </View>
      <Text style={[styles.badge, isGolden && styles.golden]}>{badge}</Text>
    </Card>
  );
}

/**
 * `minWidth: 0` lets the words shrink on the web, where a flex item otherwise stays as wide as its
 * content and long names would push the badge out. The badge needs `overflow: 'hidden'` because
 * iOS doesn't clip a text's background to its rounded corners without it.
 */
const styles = StyleSheet.create({
  buttons: { gap: 10 },
  button: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginBottom: space.sm },
  words: { flex: 1, minWidth: 0 },
  name: mintType.label,
  line: { marginTop: 2, fontSize: 13, color: colors.text2 },
  badge: {
    paddingHorizontal: 9,
    paddingVertical: 4,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  golden: { color: colors.goldVal, backgroundColor: colors.goldBg },
});
