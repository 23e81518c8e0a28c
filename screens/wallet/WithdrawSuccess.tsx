/*
 * Follows one withdrawal from request to result on a single card. The route's params give the
 * first view, while polling asks findPayout for the matching payout; once one is found, it is kept
 * in state and supplies the status, the time and, if it has one, the reference. That status picks
 * the card's tone, the sentence under the amount and the pill, and it ends the polling once it is
 * no longer processing. A completed payout also brings buttons that share the news or, after a
 * confirmation, post it to the Proof Wall.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Card, Heading } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { usePolling } from '@/member-frame/kit/usePolling';
import { FitText } from '@/platform/FitText';
import { LiveRegionText } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { clockTime, shortDateWithYear } from '@/utils/dates';
import { firstFilled, firstPresent, maybeNumber, number, text } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { throwIfRefused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { findPayout, type Payout } from './withdraw/payouts';

const FIRST_PAUSE_MS = 3000;

/**
 * A method without an entry here is shown as Mobile Money, so a new method needs its own line.
 */
const METHODS: Record<string, string> = {
  mobile: 'Mobile Money',
  bank: 'Bank transfer',
  paypal: 'PayPal',
};

/**
 * The payout's state indexes both this table and stateTexts below, so a new state needs an entry
 * in each. `as const` keeps the tones as literal types instead of plain strings.
 */
const STATUSES = {
  processing: { tone: 'warn', label: '⏳ Processing' },
  completed: { tone: 'good', label: '✓ Sent' },
  failed: { tone: 'bad', label: 'Failed' },
} as const;

/** Shows a withdrawal, and its proof once the wallet lists it as completed. */
export default function WithdrawSuccessScreen({
  params,
  onNavigate: go,
}: Pick<ScreenProps, 'params' | 'onNavigate'>) {
  const { fmtWalletUSD, fmtWalletLocal } = useMoney();
  const amount = number(params.amount);
  const net = maybeNumber(params.net);
  // With an amount of 20 and a net of 19, the card shows 19; without a net it shows 20, and
  // feeNote says that the fee still comes off. `??` keeps a net of 0, which `||` would replace
  // with the full amount.
  const receivedAmount = net ?? amount;
  const isManual = params.manual === true;
  const reference = text(firstFilled(params.reference, params.mpesa_ref));
  const maskedPhone = text(params.maskedPhone);
  const destination = text(params.destination);
  const days = number(firstPresent(params.businessDays), 5);
  const [payout, setPayout] = useState<Payout>();
  // Before a payout is found there is no state, so the default treats the withdrawal as
  // processing. That same default switches the polling on.
  const { state = 'processing', at } = payout ?? {};
  const isSent = state === 'completed';
  // Two withdrawals can have the same amount, so the reference and the earlier ids go along to
  // tell this one apart.
  usePolling(() => findPayout({ reference, amount, earlierIds: params.earlierIds }), {
    // A reply without a match leaves the state alone, so it can't wipe a payout that an earlier
    // reply found.
    onReply: (result) => result && setPayout(result),
    isOn: state === 'processing',
    firstPause: 0,
    // The pause doubles with each request: 3000 ms for a count of 1, 6000 for 2, 12000 for 3.
    // Nothing here caps it, so a slow payout is asked about less and less often.
    pause: (requestCount) => FIRST_PAUSE_MS * 2 ** (requestCount - 1),
  });

  const amountText = fmtWalletUSD(receivedAmount);
  const feeNote = net === undefined ? ', minus the fee' : '';
  // The listed payout's reference wins over the one from the params. `||` also passes over empty
  // references, so the row never stays blank.
  const idText = payout?.reference || reference || 'Pending...';
  // The destination is named only for a manual payout that has one; otherwise the completed text
  // says "your wallet".
  const stateTexts = {
    processing: isManual ? 'Requested — not sent yet' : `Being sent to your wallet${feeNote}`,
    completed: `Sent to ${(isManual && destination) || 'your wallet'}${feeNote}`,
    failed: 'This payout failed',
  };

  return (
    <MintPage
      footer={
        <View style={styles.buttons}>
          {payout && isSent && (
            <ProofButtons
              payoutId={payout.id}
              amountText={amountText}
              idText={idText}
              proof={{ amount, reference }}
            />
          )}
          <Button
            title="Done"
            variant={isSent ? 'secondary' : 'primary'}
            onPress={() => go('wallet')}
          />
        </View>
      }
    >
      <Card tone={state === 'failed' ? 'bad' : 'good'} style={styles.card}>
        <Text style={styles.brand}>Brivano</Text>
        <Heading level={1} style={styles.kind}>
          {isSent ? 'PROOF OF PAYOUT' : 'WITHDRAWAL REQUESTED'}
        </Heading>
        <View style={styles.sum}>
          <FitText size={44} style={styles.amount}>
            {amountText}
          </FitText>
        </View>
        <Text style={styles.local}>{fmtWalletLocal(receivedAmount)}</Text>
        <LiveRegionText style={[styles.state, state === 'failed' && styles.failed]}>
          {stateTexts[state]}
        </LiveRegionText>
        {isManual && state === 'processing' && (
          <Text style={styles.text}>
            {`${destination && `We have your details for ${destination}. `}A person sends this one by hand, so allow ${days} working days. The amount has already left your balance and is being held for you.`}
          </Text>
        )}
        <View style={styles.rows}>
          {maskedPhone !== '' && <ValueRow label="To" value={maskedPhone} />}
          <ValueRow label="Method" value={lookUp(METHODS, text(params.method)) ?? 'Mobile Money'} />
          <ValueRow selectable label="Transaction ID" value={idText} color={colors.greenVal} />
          <View style={styles.status}>
            <Text style={styles.name}>Status</Text>
            <StatusPill dot={false} {...STATUSES[state]} />
          </View>
          <ValueRow label="Time" value={at ? `${shortDateWithYear(at)}, ${clockTime(at)}` : '—'} />
        </View>
        <Text style={styles.motto}>100% skill. 0% luck. Payouts.</Text>
      </Card>
      {isSent && (
        <Text style={styles.hint}>Your in-app receipt is your primary proof of payment.</Text>
      )}
    </MintPage>
  );
}

/**
 * The texts arrive ready-made from the screen, so a shared message shows the same amount and
 * transaction as the card.
 */
interface ProofButtonsProps {
  payoutId: string;
  amountText: string;
  idText: string;
  /**
   * Spread into the request as it is, so its keys are the field names the server receives. The
   * amount here is the requested one, not the net that amountText shows.
   */
  proof: { amount: number; reference: string };
}

function ProofButtons({ payoutId, amountText, idText, proof }: ProofButtonsProps) {
  const share = () => {
    const message = `I just got paid ${amountText} from Brivano! 💰\n\nTransaction: ${idText}\n100% skill. 0% luck. Payouts.\n\nTry it: ${referralLink()}`;
    offerToShare({ message });
  };
  // The reply goes through throwIfRefused inside the action, so a refusal that it throws ends in
  // the failure alert and not in onDone.
  const posting = useAction(
    async () =>
      throwIfRefused(
        await api.call('/api/proof-wall/post', {
          type: 'withdrawal',
          ...proof,
          message: `Just withdrew ${amountText} to my wallet!`,
        }),
      ),
    {
      alert: 'Error',
      failure: 'Could not post to Proof Wall. Try sharing instead.',
      once: {
        name: `proof of ${payoutId}`,
        describe: () => ['your payout proof', 'posted'],
      },
      onDone: () =>
        bvAlert('Posted!', 'Your payout proof is now on the Proof Wall for everyone to see.'),
    },
  );
  // Posting can't be undone by the member, so the button only opens this question; the request
  // starts from "Post" alone, and "Cancel" sends nothing.
  const askToPost = () =>
    bvAlert(
      'Post to Proof Wall?',
      `Everyone on Brivano can see your name and ${amountText}. You can’t remove it later.`,
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Post', onPress: () => posting.run() },
      ],
    );
  return (
    <>
      <Button title="Share to WhatsApp" color="#25D366" onPress={share} />
      <Button
        title="Post to Proof Wall"
        variant="secondary"
        busy={posting.busy}
        onPress={askToPost}
      />
    </>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', backgroundColor: colors.bg1 },
  brand: { fontSize: 26, fontWeight: '800', color: colors.greenVal },
  kind: { marginTop: 2, fontSize: 12, fontWeight: '700', letterSpacing: 2, color: colors.text2 },
  sum: { alignSelf: 'stretch', marginTop: space.md },
  amount: { fontWeight: '800', textAlign: 'center', color: colors.text1 },
  local: { fontSize: 15, color: colors.text2 },
  state: {
    marginTop: space.sm,
    fontSize: 16,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.greenVal,
  },
  failed: { color: colors.red },
  text: { ...mintType.body, marginTop: space.sm, textAlign: 'center' },
  rows: { alignSelf: 'stretch', marginTop: space.md },
  status: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  name: { fontSize: 14, color: colors.text2 },
  motto: { marginTop: space.md, fontSize: 13, fontStyle: 'italic', color: colors.text2 },
  hint: { fontSize: 13, textAlign: 'center', color: colors.text2 },
  buttons: { gap: 10 },
});
