/*
 * Picks the buttons for a merchant from its state: review actions while it is pending, listing and
 * pausing once approved, reactivating when suspended, and editing otherwise. Approving and
 * requesting changes are delegated to `review`. Pausing and reactivating go from `askToChange`
 * through a confirmation to the `changing` action, whose result reaches the parent through
 * `onChange`. `CHANGES` supplies the words for both and the state that each one should lead to.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import {
  type AdminMerchantRecord,
  adminApi,
  type MerchantRow,
  takesListings,
} from '@/screens/staff/calls';
import { bvAlert } from '@/services/alert';
import { space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import type { Review } from './useReview';

/**
 * `review` is used just in the pending state, and `onChange` just after a pause or a reactivation.
 */
interface FooterProps {
  merchant: AdminMerchantRecord;
  review: Review;
  onNavigate: Navigate;
  onChange: (row: MerchantRow) => void;
}

/**
 * The keys are the action names sent to the API. `state` is the merchant state that proves the
 * action worked, so it must match what the API reports afterwards.
 */
const CHANGES = {
  pause: {
    verb: 'Pause',
    doneText: 'paused',
    state: 'suspended',
    text: 'Members will stop seeing it and its offers until you reactivate it.',
  },
  reactivate: {
    verb: 'Reactivate',
    doneText: 'reactivated',
    state: 'approved',
    text: 'It returns to members if it has a photo and a live offer.',
  },
};

type Change = keyof typeof CHANGES;

/** Whether staff can do anything. They can't if the merchant's owner has left. */
export const hasActions = (merchant: MerchantRow): boolean =>
  takesListings(merchant) || merchant.state === 'suspended';

/** The next steps that the merchant's state allows. */
export function Footer({ merchant, review, onNavigate, onChange }: FooterProps) {
  const { id: merchantId, name: merchantName, state } = merchant;
  // The id in `name` keeps the changes of different merchants apart. The same action serves both
  // changes, so `changing.busy` covers either.
  const changing = useAction((action: Change) => adminApi.setMerchantState(merchantId, action), {
    alert: 'Not changed',
    once: {
      name: `state of merchant ${merchantId}`,
      describe: (action) => [merchantName, CHANGES[action].doneText],
      // Finds out whether a change took effect by reading the merchant again. If a pause finds the
      // state `suspended`, the fresh record is returned as its result. If it still finds
      // `approved`, the answer is `NOTHING_DONE`.
      async check(action) {
        const latest = await adminApi.merchant(merchantId);
        return latest.state === CHANGES[action].state ? latest : NOTHING_DONE;
      },
    },
    onDone: onChange,
  });
  // Nothing is sent until the second button of the alert is pressed. Cancel has no handler, so it
  // leaves the merchant as it was.
  const askToChange = (action: Change) => {
    const { verb, text } = CHANGES[action];
    bvAlert(`${verb} ${merchantName}?`, text, [
      { text: 'Cancel', style: 'cancel' },
      { text: verb, onPress: () => void changing.run(action) },
    ]);
  };

  // Approval needs all 4 checks, which is the number of rows in the checklist. With 3 done the
  // button stays disabled, while requesting changes is possible at any count. A row added to the
  // checklist means raising this number too.
  if (state === 'pending_review') {
    return (
      <View style={styles.row}>
        <Button
          title="Request changes"
          variant="secondary"
          disabled={review.busy}
          onPress={review.startRequest}
          style={styles.button}
        />
        <Button
          title={review.isApproving ? 'Approving…' : 'Approve merchant'}
          disabled={review.busy || review.doneCount < 4}
          onPress={review.approve}
          style={styles.button}
        />
      </View>
    );
  }
  if (state === 'approved') {
    return (
      <View style={styles.row}>
        <Button
          title="Add listing"
          icon="add"
          onPress={() => onNavigate('admin-listing-new', { merchantId, merchantName })}
          style={styles.button}
        />
        <Button
          title="Pause"
          icon="pause-outline"
          variant="secondary"
          busy={changing.busy}
          onPress={() => askToChange('pause')}
          style={styles.button}
        />
      </View>
    );
  }
  if (state === 'suspended') {
    return (
      <Button title="Reactivate" busy={changing.busy} onPress={() => askToChange('reactivate')} />
    );
  }
  // Reached in any state not handled above. The id makes the form open this merchant instead of
  // starting a new one.
  return (
    <Button
      title="Continue editing"
      onPress={() => onNavigate('admin-merchant-new', { merchantId })}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  // Each button is as wide as its text, and they share the rest of the width.
  button: { flexGrow: 1, flexShrink: 1 },
});
