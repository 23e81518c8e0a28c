/*
 * Shows the member's XP level, a way to the quizzes, the offer of the premium pass and the track
 * of rewards. One load feeds the page: the dashboard is read, `xpOf` reduces it to the progress
 * values, and `Async` passes these to the cards. The purchase and the reward track both get
 * `load.reload` as their callback, so the level is read again after either of them instead of
 * being adjusted on the device.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { readDashboard } from '@/member-frame/data/dashboard';
import { Async, Button, Card, Heading, Progress, Row } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { RewardTrack } from './pass/RewardTrack';
import { xpOf } from './pass/xp';

/** The member's XP level, and the rewards that each level of a season will have. */
export default function SeasonBattlepassScreen({
  onNavigate: go,
}: Pick<ScreenProps, 'onNavigate'>) {
  // `xpOf` runs inside the load, so an error thrown by it rejects the same promise as a failed
  // request and is handled in the same way.
  const load = useAsync(async () => xpOf(await readDashboard()), []);
  return (
    <MintPage refresh={pullToRefresh(load)}>
      <Headline
        symbol="🏅"
        title="Season Battle Pass"
        text="Earn XP from quizzes, pools & challenges to unlock rewards"
      />
      <Async load={load} loadingText="Loading XP data..." failure={{ retryTitle: 'Retry' }}>
        {(progress) => (
          <>
            <Level {...progress} />
            <Card>
              <Headline
                symbol="🏆"
                title="No Active Season"
                text="Play quizzes to earn XP and get ready for the next season!"
              />
              <Button title="Play Now" onPress={() => go('explore')} />
            </Card>
            <Premium onBought={load.reload} />
            <RewardTrack level={progress.level} onClaimed={load.reload} />
          </>
        )}
      </Async>
    </MintPage>
  );
}

/**
 * The props are exactly the result of `xpOf`, which the screen spreads into this card, so a
 * renamed field there is a type error here. With 300 of 500 XP the card shows "300 / 500 XP" and
 * "200 XP to next level". Once `xp` has reached `nextXp`, the second text is left out, so it can't
 * show zero or a negative number.
 */
function Level({ level, title, xp, nextXp, percent }: ReturnType<typeof xpOf>) {
  return (
    <Card tone="good">
      <Row style={styles.head}>
        <Text style={styles.level}>{`LVL ${level}`}</Text>
        <Text style={styles.text}>{`${xp} / ${nextXp} XP`}</Text>
      </Row>
      <Progress pct={percent} accessibilityLabel="Progress to the next level" />
      <Row style={styles.head}>
        <Text style={styles.title}>{title}</Text>
        {nextXp > xp && <Text style={styles.text}>{`${nextXp - xp} XP to next level`}</Text>}
      </Row>
    </Card>
  );
}

/** No reply contains the price, so the member is asked before the upgrade. */
function Premium({ onBought }: { onBought: () => void }) {
  // `requireSuccess` belongs to the promise of the action, so a reply that it rejects counts as a
  // failed purchase even though the request itself went through. `onBought` is the reload of the
  // whole page.
  const buying = useAction(() => api.purchaseBattlePass().then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not upgrade',
    once: { name: 'premium pass', describe: () => ['your Premium Pass', 'bought'] },
    onDone: onBought,
  });
  // Opens the question only. The purchase starts from the "Upgrade" button of the dialog, and
  // "Cancel" has no handler, so it leaves everything as it is.
  const askToBuy = () =>
    bvAlert(
      'Upgrade to Premium Pass?',
      'We can’t show the price here. You pay as soon as you press “Upgrade”.',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Upgrade', onPress: () => buying.run() },
      ],
    );
  // The button has to call `askToBuy` and not `buying.run`, or a single press would pay without
  // the notice about the price. Its busy state belongs to the purchase, not to the open dialog.
  return (
    <Card tone="warn">
      <Heading style={styles.title}>Upgrade to Premium Pass</Heading>
      <Text style={styles.text}>Unlock exclusive rewards + 2x XP boost</Text>
      {buying.lostArgs && <Text style={[styles.text, styles.upgrade]}>{buying.problem}</Text>}
      <Button title="Upgrade" busy={buying.busy} onPress={askToBuy} style={styles.upgrade} />
    </Card>
  );
}

/**
 * `head` may wrap, so with large numbers or a large system font the second text moves to its own
 * line instead of being squeezed.
 */
const styles = StyleSheet.create({
  head: { flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 10, marginVertical: 4 },
  level: { fontSize: 24, fontWeight: '800', color: colors.greenVal },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: mintType.body,
  upgrade: { marginTop: space.md },
});
