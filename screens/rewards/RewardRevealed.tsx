/*
 * Shows the reward from a gift box and lets the member claim it. The reward either arrives with
 * the route or is fetched by opening the box, and this is settled before anything is revealed.
 * With a reward, control passes to RevealedReward, which handles the claim and the wallet balance.
 * Without one, the page explains why and leads back to the gifts.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/api/backend';
import { type GiftReward, toReward } from '@/member-frame/data/giftBoxes';
import { Button, EmptyState, LoadingState, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { InSight } from '@/member-frame/kit/InSight';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { isRecord, text } from '@/utils/json';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { collectBox, openBox } from './boxes/openedBoxes';
import { Reveal } from './boxes/Reveal';

/**
 * Tries the cheapest source first: a reward in the route needs no request, and without a reward or
 * a box id there is nothing to ask for. Null means that there is nothing to show, while a failed
 * request rejects and ends up in load.error.
 */
async function readReward(boxId: string, reward: unknown): Promise<GiftReward | null> {
  if (isRecord(reward)) return toReward(reward);
  if (!boxId) return null;
  // The unnamed reward is used only if the box is open and its prize is exactly 0. A box that
  // isn't open and has no reward gives null, and so the empty page.
  const box = await openBox(boxId, 0);
  // If the reply with the reward was lost, this shows an unnamed one. The wallet then shows what it
  // was.
  return box.reward ?? (box.isOpen && box.prize === 0 ? toReward({}) : null);
}

/** Opens a box and shows what was in it. The member can then claim it. */
export default function RewardRevealedScreen({
  onNavigate: go,
  params,
}: Pick<ScreenProps, 'onNavigate' | 'params'>) {
  const { reward } = params;
  const boxId = text(params.boxId);
  // The box id and the reward are what the result depends on, so both are listed as dependencies.
  const load = useAsync(() => readReward(boxId, reward), [boxId, reward], { neverAgain: true });
  if (load.loading) {
    return (
      <MintPage centred>
        <LoadingState label="🎁 Opening gift box..." />
      </MintPage>
    );
  }
  // Past this point there is either an error or a null result. Only an error offers “Try again”,
  // which then takes the primary look from “Go to Gifts”.
  if (load.data) return <RevealedReward reward={load.data} boxId={boxId} onNavigate={go} />;
  return (
    <MintPage centred>
      <EmptyState
        emoji="📭"
        title="No reward to show"
        hint={toMemberText(
          load.error,
          'Open a gift box from the Gifts screen to reveal your prize.',
        )}
        action={
          <View style={styles.ways}>
            {load.error && <Button title="Try again" onPress={load.reload} />}
            <Button
              title="Go to Gifts"
              variant={load.error ? 'secondary' : 'primary'}
              onPress={() => go('gifts')}
            />
          </View>
        }
      />
    </MintPage>
  );
}

interface RevealedProps {
  reward: GiftReward;
  boxId: string;
  onNavigate: Navigate;
}

/**
 * An empty reply becomes an undefined balance for text() to handle, and doesn't throw here.
 */
async function readWalletBalance(): Promise<string> {
  return text((await api.getWalletBalance())?.cash_balance);
}

/**
 * The balance has its own load, so a wallet that can't be read doesn't block the claim: Reveal
 * then gets an empty string.
 */
function RevealedReward({ reward, boxId, onNavigate: go }: RevealedProps) {
  const [isClaimed, setClaimed] = useState(false);
  const balance = useAsync(readWalletBalance, []);
  // The id is empty when the reward came with the route and no box. Then there is nothing to
  // collect, no request is sent, and onDone follows directly.
  const claiming = useAction(async (id: string) => (id ? collectBox(id) : undefined), {
    failure: 'Could not claim reward. Try again.',
    once: { name: 'gift box', describe: () => ['your prize', 'collected'], isHarmless: true },
    // Runs after the claim has gone through. The balance was first read when the reward appeared,
    // before the claim, so it has to be read again to include the prize.
    onDone: () => {
      setClaimed(true);
      balance.refresh();
    },
  });
  // A successful claim replaces the button with the message and two ways onward, so the same
  // reward can't be claimed again from this view. After a failure the button stays, and the
  // problem appears under the reward.
  const footer = isClaimed ? (
    <>
      <LiveRegionText role="status" style={styles.claimed}>
        Reward claimed!
      </LiveRegionText>
      <Row style={styles.buttons}>
        <Button title="Open More" onPress={() => go('gifts')} style={styles.button} />
        <Button
          title="My Wallet"
          variant="secondary"
          onPress={() => go('wallet')}
          style={styles.button}
        />
      </Row>
    </>
  ) : (
    <Button
      title={claiming.busy ? 'Claiming…' : 'Claim & continue'}
      busy={claiming.busy}
      onPress={() => claiming.run(boxId)}
    />
  );
  return (
    <MintPage footer={footer}>
      <Reveal reward={reward} balance={balance.data ?? ''} isClaimed={isClaimed} />
      {claiming.problem && (
        <InSight>
          <Notice tone="red" text={claiming.problem} />
        </InSight>
      )}
    </MintPage>
  );
}

/**
 * Both buttons in the row have flex 1, so they share its width equally whatever their titles are.
 */
const styles = StyleSheet.create({
  ways: { gap: 10 },
  claimed: {
    marginBottom: space.sm,
    fontSize: 17,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.greenVal,
  },
  buttons: { gap: 10 },
  button: { flex: 1 },
});
