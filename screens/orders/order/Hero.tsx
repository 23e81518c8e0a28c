/*
 * Sums up an order in one card: an icon, a title, a sentence and, until the order has ended, when
 * and how the goods change hands. `textsFor` picks the texts in a fixed order: an unanswered order
 * first, then the wording for the order's state, then the general text for a confirmed order. The
 * colour is looked up separately by state.
 */
import { StyleSheet, Text } from 'react-native';
import type { Order } from '@/member-frame/data/orders';
import { Card, Heading } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { handoverText, unpaidText } from '@/screens/orders/checkout';
import { c, type } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';
import { hasEnded } from '@/utils/orderStates';

interface StateTexts {
  icon: IconName;
  title: string;
  /**
   * A function, because several sentences need the shop's name or the payment's message.
   */
  textFor: (order: Order) => string;
}

/**
 * Also the fallback for states without an entry in `STATES`. That covers "paid" and states that
 * the app doesn't know, such as "accepted", so neither leaves the card empty.
 */
const PAID: StateTexts = {
  icon: 'checkmark-circle-outline',
  title: 'Order confirmed',
  textFor: ({ merchant }) => `${merchant.name} has your order.`,
};

/**
 * Replaces the text of the state, whichever it is, while `unanswered` is set.
 */
const UNANSWERED: StateTexts = {
  icon: 'time-outline',
  title: 'Not accepted yet',
  textFor: ({ merchant }) => `${merchant.name} hasn’t accepted your order yet.`,
};

/**
 * The value type includes undefined so that the compiler demands a fallback for a missing state.
 */
const STATES: Readonly<Record<string, StateTexts | undefined>> = {
  draft: { icon: 'card-outline', title: 'Payment not completed', textFor: unpaidText },
  pending_payment: {
    icon: 'phone-portrait-outline',
    title: 'Waiting for payment',
    textFor: () => 'Approve the M-Pesa prompt on your phone.',
  },
  preparing: {
    icon: 'restaurant-outline',
    title: 'Being prepared',
    textFor: ({ merchant }) => `${merchant.name} is getting your order ready.`,
  },
  ready: {
    icon: 'bag-check-outline',
    title: 'Ready for pickup',
    textFor: () => 'Show your pickup code at the counter.',
  },
  collected: {
    icon: 'checkmark-done-outline',
    title: 'Collected',
    textFor: () => 'Thanks for shopping with Brivano.',
  },
  cancelled: {
    icon: 'close-circle-outline',
    title: 'Cancelled',
    textFor: () => 'This order was cancelled.',
  },
  review: {
    icon: 'hourglass-outline',
    title: 'Being checked',
    textFor: () =>
      'Your payment arrived and Brivano support is checking one detail. You do not need to pay again.',
  },
};

/** Texts for orders that a rider delivers. */
const BY_RIDER: typeof STATES = {
  ready: {
    icon: 'bicycle-outline',
    title: 'On its way',
    textFor: () => 'Give your delivery code to the rider when you have your order.',
  },
  collected: {
    icon: 'checkmark-done-outline',
    title: 'Delivered',
    textFor: () => 'Thanks for shopping with Brivano.',
  },
};

/**
 * States without an entry are drawn in green.
 */
const INKS: Readonly<Record<string, string | undefined>> = { cancelled: c.red, draft: c.muted };

function textsFor({ state, fulfilment, unanswered }: Order): StateTexts {
  // Has to come before the lookup, or a paid order would be called confirmed before the shop has
  // accepted it.
  if (unanswered) return UNANSWERED;
  // The later spread wins: a delivery gets its own texts for "ready" and "collected" and keeps the
  // shared ones for the other states.
  const states = fulfilment.mode === 'delivery' ? { ...STATES, ...BY_RIDER } : STATES;
  return lookUp(states, state) ?? PAID;
}

/** Shows the status of the order. */
export function Hero({ order }: { order: Order }) {
  const { state } = order;
  const { icon, title, textFor } = textsFor(order);
  // An ended order has no handover to announce, so the line is left out. It is also left out while
  // `handoverText` is empty because nothing has been chosen.
  const handover = hasEnded(state) ? '' : handoverText(order);
  return (
    <Card tone={state === 'ready' ? 'good' : undefined} style={styles.hero}>
      <Icon name={icon} size={32} color={lookUp(INKS, state) ?? c.green} />
      <Heading style={type.h2}>{title}</Heading>
      <Text style={styles.line}>{textFor(order)}</Text>
      {handover !== '' && <Text style={styles.handover}>{handover}</Text>}
    </Card>
  );
}

const styles = StyleSheet.create({
  hero: { alignItems: 'center', gap: 6 },
  line: { ...type.body, lineHeight: 20, textAlign: 'center', color: c.textSoft },
  handover: { fontSize: 14, fontWeight: '700', textAlign: 'center', color: c.text },
});
