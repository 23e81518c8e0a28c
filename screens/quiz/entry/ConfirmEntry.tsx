/*
 * Asks the member to confirm a paid entry before it is charged. There are two modes: normally it
 * compares the fee with the deposits and offers to pay, but with `isPaid` it skips the sums and
 * offers to play the round already paid for. The component starts no request itself. The parent
 * does that in `onConfirm` and reports back through `busy` and `problem`, which lock the buttons
 * and choose the notices.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { Notice } from '@/member-frame/kit/Notice';
import { useDebounced } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Stakes } from '@/screens/quiz/round/Stakes';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { PAID_NOTE } from './usePaidEntry';

/** After this time, the member is told that the connection is slow. */
const SLOW_MS = 5_000;

interface ConfirmEntryProps {
  categoryName: string;
  /** In US dollars, like `deposits`. */
  fee: number;
  deposits: number;
  /** The member has already paid for a round like this and not played it. */
  isPaid: boolean;
  /** Why the last try failed, in words for members. */
  problem: string | undefined;
  /**
   * True while the entry is being confirmed. It disables Cancel, so the member can't leave through
   * it halfway, and hides the last `problem`.
   */
  busy: boolean;
  onConfirm: () => void;
  onCancel: () => void;
}

/** Shows what the entry costs, what is left after it, and what can be won. */
export function ConfirmEntry(props: ConfirmEntryProps) {
  const { categoryName, fee, deposits, isPaid, problem, busy, onConfirm, onCancel } = props;
  const { fmtWalletUSD } = useMoney();
  // Deposits equal to the fee are enough. With 3 in deposits and a fee of 5, the balance after
  // shows as -2 in red, the notice asks for a top-up of 2, and the pay button is disabled.
  const canPay = deposits >= fee;
  // The delayed copy of `busy` holds the notice back for the first SLOW_MS. The second `&& busy`
  // removes it as soon as the request ends, whatever the delayed copy still says.
  const isSlow = useDebounced(busy, SLOW_MS) && busy;
  // `isPaid` overrides the balance check in both the red notice and the button, because a round
  // that is already paid must be playable with empty deposits. The notices and buttons sit outside
  // the ScrollView, so they don't scroll away with the details.
  return (
    <>
      <ScrollView style={styles.sheet}>
        <Headline
          symbol={
            <Disc size={52} radius={radius.md} background={colors.greenBg}>
              <Icon name="diamond-outline" size={26} color={colors.greenVal} />
            </Disc>
          }
          title={isPaid ? 'Your round is ready' : 'Confirm Entry'}
          text={categoryName}
        />
        {isPaid ? (
          <Notice icon="ticket-outline" text={PAID_NOTE} />
        ) : (
          <Card>
            <ValueRow label="Entry fee" value={fmtWalletUSD(fee)} />
            <ValueRow label="Current balance" value={fmtWalletUSD(deposits)} />
            <View style={styles.rule} />
            <ValueRow
              strong
              label="Balance after"
              value={fmtWalletUSD(deposits - fee)}
              color={canPay ? colors.greenVal : colors.red}
            />
            <Text style={styles.source}>Entries are paid from My Deposits.</Text>
          </Card>
        )}
        <Card tone="good">
          <Stakes fee={fee} />
        </Card>
      </ScrollView>
      {problem && !busy && !isPaid && <Notice tone="orange" text={problem} />}
      {!canPay && !isPaid && (
        <Notice
          tone="red"
          icon="warning-outline"
          text={`Insufficient balance. Top up ${fmtWalletUSD(fee - deposits)} to play.`}
        />
      )}
      {isSlow && (
        <Notice
          tone="grey"
          icon="time-outline"
          text="Your connection is slow. We are still confirming your entry."
        />
      )}
      <View style={styles.buttons}>
        <Button
          title="Cancel"
          variant="secondary"
          disabled={busy}
          onPress={onCancel}
          style={styles.button}
        />
        <Button
          title={isPaid ? 'Play it' : `Pay ${fmtWalletUSD(fee)}`}
          disabled={!canPay && !isPaid}
          busy={busy}
          onPress={onConfirm}
          style={styles.button}
        />
      </View>
    </>
  );
}

/**
 * `flexGrow: 0` undoes the ScrollView's default growth, so a short sheet is as tall as its content
 * and the buttons follow directly below it.
 */
const styles = StyleSheet.create({
  sheet: { flexGrow: 0, marginBottom: space.sm },
  rule: { height: 1, marginVertical: 4, backgroundColor: colors.border },
  source: { marginTop: 4, fontSize: 13, color: colors.text2 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
