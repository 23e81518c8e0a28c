/*
 * Takes a member from the confirmation of a fee to the ready room of the round. The deposits are
 * loaded first and shown with the fee. Confirming then either pays or, if this entry has been paid
 * before, opens that round without a second payment. A new payment is kept in `round`, which
 * replaces the form with `EntryPaid`, and the round opens when that part calls `onGone`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toQuizConfig } from '@/member-frame/data/quizConfigs';
import { readyRoomParams } from '@/member-frame/data/rounds';
import { Async, Button, Overlay } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { readDeposits } from '@/services/balance';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import type { Wire } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { ConfirmEntry } from './entry/ConfirmEntry';
import { EntryPaid } from './entry/EntryPaid';
import { useEntering } from './entry/useEntering';
import { usePaidEntry } from './entry/usePaidEntry';

/** The fee if the page was opened without a quiz. */
const USUAL_FEE = 0.5;

interface PayEntryProps extends Pick<ScreenProps, 'onNavigate' | 'onBack' | 'onBalanceChange'> {
  quiz: unknown;
}

/** Asks before it takes the fee, and then opens the round. */
export default function PayEntryScreen({
  quiz,
  onNavigate,
  onBack,
  onBalanceChange,
}: PayEntryProps) {
  // This default replaces only a missing fee, so a fee of 0 stays 0. The category code and name
  // below use `||`, so an empty text gets the default too.
  const { entry_fee: fee = USUAL_FEE, ...config } = toQuizConfig(quiz);
  const category = config.category_code || 'general';
  const categoryName = config.category_name || 'General Knowledge';
  const wallet = useAsync(readDeposits, []);
  const [round, setRound] = useState<Wire>();
  // The payment and the ready room both get this object, so they agree on the category and the
  // fee.
  const entry = { code: category, name: categoryName, fee };
  const paidEntry = usePaidEntry(category, fee);
  const openRound = (paidRound: Wire) =>
    onNavigate('ready-room', readyRoomParams(paidRound, entry));
  const paying = useEntering(entry, onNavigate, {
    alert: { refused: 'Not started', failed: 'Payment failed' },
    failure: 'Could not deduct from wallet. Please try again.',
    // Keeps the round instead of opening it, so that the member first sees that the fee was paid.
    onDone: (paidRound) => {
      onBalanceChange();
      setRound(paidRound);
    },
  });

  // Once the fee may have been paid, the member can only go on to the round.
  const cancel = () => {
    // The overlay closes through this function too, so the condition covers both it and the Cancel
    // buttons.
    if (!paying.busy && !round) onBack();
  };

  // The usual Cancel button is inside `ConfirmEntry`, which needs the deposits. If they can't be
  // loaded, the extra button below is the way out.
  return (
    <MintPage title={categoryName}>
      <Overlay
        open
        onClose={cancel}
        accessibilityLabel="Confirm Entry"
        dim={0.55}
        style={styles.layer}
      >
        {round ? (
          <EntryPaid amount={fee} categoryName={categoryName} onGone={() => openRound(round)} />
        ) : (
          <View style={styles.card}>
            <Async load={wallet} loadingText="Loading wallet...">
              {(deposits) => (
                <ConfirmEntry
                  categoryName={categoryName}
                  fee={fee}
                  deposits={deposits}
                  busy={paying.busy}
                  isPaid={paidEntry !== undefined}
                  problem={paying.lostArgs && paying.problem}
                  onConfirm={() => (paidEntry ? openRound(paidEntry.sent) : void paying.run(entry))}
                  onCancel={cancel}
                />
              )}
            </Async>
            {wallet.error && <Button title="Cancel" variant="secondary" onPress={cancel} />}
          </View>
        )}
      </Overlay>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'center', padding: space.lg },
  card: {
    flexShrink: 1,
    width: '100%',
    maxWidth: 420,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.bg1,
  },
});
