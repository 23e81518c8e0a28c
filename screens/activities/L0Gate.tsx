/*
 * Sells access to microtasks for a fixed number of earned diamonds. The gate load supplies both
 * the balance and whether access is already unlocked, and everything on the page is derived from
 * it. Members with access are forwarded as soon as that is known, and the others are forwarded
 * after a successful unlock, so both paths end in the same openTasks.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { toTaskGateStatus } from '@/member-frame/data/tasks/gate';
import { useV1Diamonds } from '@/member-frame/data/useV1Diamonds';
import { Async, Button, Card, Heading, LoadingState } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { formatCount } from '@/utils/currency';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack' | 'onBalanceChange'>;

/** In diamonds. Members only pay once. */
const COST = 20;

/** Unlocks paid microtasks. Members who have already unlocked them are sent to the tasks. */
export default function L0GateScreen(props: Props) {
  const { onNavigate, onForward, onBack, onBalanceChange } = props;
  const gate = useAsync(
    async () => toTaskGateStatus(await api.getTaskGateStatus().then(requireSuccess)),
    [],
    { staysShown: true },
  );
  const { total, earned } = useV1Diamonds();
  const isUnlocked = gate.data?.isUnlocked ?? false;
  // Positive means diamonds are missing, and zero or less means there are enough. With 14 diamonds
  // it is 6, so the button reads "Need 6 more 💎" and is disabled. With 25 it is -5 and the button
  // offers the unlock. Before the load the balance counts as 0, but then neither the footer nor
  // the balance card is shown.
  const shortfall = COST - (gate.data?.diamondBalance ?? 0);
  const openTasks = () => onForward('tasks-marketplace', { tier: 'L0' });
  // Forwarding runs as an effect because navigating during render would update another component
  // while this one renders.
  useEffectWhen(isUnlocked, openTasks);

  const unlocking = useAction(() => api.unlockMicrotasks().then(requireSuccess), {
    alert: 'Cannot Unlock',
    failure: 'Please try again',
    once: {
      name: 'microtasks',
      describe: () => ['your access to microtasks', 'unlocked'],
      // Finds out from the gate status whether an unlock went through, without sending the payment
      // again. NOTHING_DONE reports that access is still locked. The status can stand in for the
      // unlock's own reply because onDone uses no result.
      check: async () => {
        const status = await api.getTaskGateStatus().then(requireSuccess);
        return toTaskGateStatus(status).isUnlocked ? status : NOTHING_DONE;
      },
    },
    // The gate isn't loaded again here, so isUnlocked keeps its old value and the effect above
    // doesn't fire. That is why openTasks is called directly. The balance is updated first, as the
    // unlock has just spent diamonds.
    onDone: () => {
      onBalanceChange();
      bvAlert('Unlocked!', 'You can now access microtasks and start earning.');
      openTasks();
    },
  });

  // Unlocked members also see the spinner, so that the offer to pay doesn't flash up before they
  // are forwarded.
  if (gate.loading || isUnlocked) {
    return (
      <MintPage backLabel="< Back" onBack={onBack}>
        <LoadingState />
      </MintPage>
    );
  }
  const isEnough = shortfall <= 0;
  // The footer needs gate.data, so no unlock button appears when the load failed. The note "Earned
  // diamonds only" is shown when the member's total differs from the earned part, since the
  // balance here may then look too low. The daily cost of 2 is plain text and doesn't follow COST.
  return (
    <MintPage
      backLabel="< Back"
      onBack={onBack}
      refresh={pullToRefresh(gate)}
      footer={
        gate.data && (
          <Button
            title={isEnough ? `Unlock for ${COST} 💎` : `Need ${shortfall} more 💎`}
            disabled={!isEnough}
            busy={unlocking.busy}
            onPress={() => void unlocking.run()}
          />
        )
      }
    >
      <Headline
        symbol="💎"
        title="Unlock Microtasks"
        text={`Spend ${COST} Diamonds to access paid microtasks.\nEarn cash by completing simple tasks.`}
      />
      <Async load={gate}>
        {({ diamondBalance }) => (
          <>
            <Card style={styles.balance}>
              <Text style={styles.label}>YOUR DIAMONDS</Text>
              <Text style={[styles.diamonds, { color: isEnough ? colors.greenVal : colors.red }]}>
                {`💎 ${formatCount(diamondBalance)}`}
              </Text>
              {total !== earned && <Text style={styles.text}>Earned diamonds only</Text>}
              <Text style={styles.text}>
                {isEnough ? 'You have enough to unlock!' : `Need ${shortfall} more Diamonds`}
              </Text>
            </Card>
            <Card>
              <ValueRow label="Unlock cost" value={`💎 ${COST}`} />
              <ValueRow label="One-time fee" value="Forever" color={colors.greenVal} />
              <ValueRow label="Each day you apply" value="💎 2" />
            </Card>
            {!isEnough && (
              <Card tone="good">
                <Heading style={styles.title}>How to earn Diamonds</Heading>
                <Text style={styles.text}>
                  🎮 Play paid Solo quizzes (1-4💎 per correct answer)
                </Text>
                <Text style={styles.text}>💰 Higher entry fee = more Diamonds per correct</Text>
                <Button
                  title="Play a Quiz to Earn 💎"
                  variant="secondary"
                  onPress={() => onNavigate('quiz')}
                  style={styles.play}
                />
              </Card>
            )}
          </>
        )}
      </Async>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  balance: { alignItems: 'center', gap: 4 },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.5, color: colors.text3 },
  diamonds: { fontSize: 32, fontWeight: '800' },
  title: { ...mintType.name, marginBottom: 6 },
  text: { fontSize: 14, lineHeight: 22, color: colors.text2 },
  play: { marginTop: 12 },
});
