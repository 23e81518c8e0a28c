/*
 * Collects the paying phone number, the SMS choice and the acceptance of the terms for a draft
 * order, then asks the server to send the payment prompt. `useOrder` holds the order, and whatever
 * changes it goes through `change`. Sending first reloads the order and stops if it has issues or
 * costs more than the page showed. The page doesn't navigate after a successful payment itself:
 * the answer is stored as the current order, and `useNextPage` reacts once its state is no longer
 * `draft`.
 */
import { useRef, useState } from 'react';
import { Pressable, type ScrollView, StyleSheet, Text, View } from 'react-native';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { CheckoutSteps } from '@/member-frame/cards/order/CheckoutSteps';
import { DiamondPanel } from '@/member-frame/cards/order/DiamondPanel';
import { IssueList } from '@/member-frame/cards/order/IssueList';
import { TotalBar } from '@/member-frame/cards/order/TotalBar';
import { type Order, orderApi } from '@/member-frame/data/orders';
import { Async, Button, LoadingState, Screen } from '@/member-frame/kit';
import { ERROR_TEXT } from '@/member-frame/kit/errorText';
import { Field } from '@/member-frame/kit/forms/Field';
import { showField } from '@/member-frame/kit/forms/showField';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { messageOf, Unconfirmed } from '@/utils/failure';
import { number } from '@/utils/json';
import { localPhone } from '@/utils/phone';
import type { ScreenProps } from '@/utils/routes';
import {
  firstIssue,
  firstStepName,
  hasArrived,
  issuesBesidesTerms,
  paymentOnce,
  useNextPage,
} from './checkout';
import { NumberedSteps } from './NumberedSteps';
import { TermsRow } from './TermsRow';
import { type LiveOrder, useOrder } from './useOrder';

/**
 * This text also serves as an identifier: the failure handler recognises a price change by
 * comparing messages with it. The thrown error and that comparison must keep using the same
 * constant.
 */
const PRICE_CHANGED = ERROR_TEXT.price_changed;

/** Whether the order now costs more than the member has seen. */
const isDearer = ({ amounts: latest }: Order, { amounts: previous }: Order) =>
  latest.total > previous.total || latest.diamonds > previous.diamonds;

type PayProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/** Asks for the M-Pesa number, and sends the prompt to that phone. */
export default function Pay({ params, onNavigate, onForward, onBack }: PayProps) {
  const orderId = number(params.orderId);
  const loadOrder = () => orderApi.review(orderId);
  const { order, loadedOrder, load, change } = useOrder(loadOrder);
  // Undefined means the member hasn't typed yet, so the saved number shows. An emptied field is an
  // empty string, which `??` keeps; the saved number therefore doesn't jump back in while the
  // member is clearing it.
  const [typedPhone, setTypedPhone] = useState<string>();
  // Undefined until the checkbox is pressed. Until then the order's own setting applies, or true
  // if there is none. A stored false is respected, because `??` passes over only null and
  // undefined.
  const [updatesChoice, setUpdatesChoice] = useState<boolean>();
  const [isSavingTerms, setSavingTerms] = useState(false);
  // Here `||` is needed rather than `??`: an empty payment phone must also fall through to the
  // contact phone.
  const savedPhone = loadedOrder?.payment.phone || loadedOrder?.fulfilment.contactPhone;
  const phone = typedPhone ?? localPhone(savedPhone ?? '');
  const wantsUpdates = updatesChoice ?? loadedOrder?.updatesOptIn ?? true;
  const issues = issuesBesidesTerms(order);
  const issuesView = useRef<View>(null);
  const termsView = useRef<View>(null);
  const scrollView = useRef<ScrollView>(null);
  // The first order this page showed, kept as the reference for the price warning.
  const [seenOrder, setSeenOrder] = useState(order);
  // Setting state during render is allowed here because the condition turns false as soon as it is
  // set. Without `!seenOrder`, each render would set it again, and the warning would have no
  // earlier price to compare with.
  if (!seenOrder && order) setSeenOrder(order);

  // Undefined while no order has loaded, false for a draft. In both cases `useNextPage` gets a
  // falsy page name. Once the order is placed, a pending payment leads to the payment status and
  // any other state to the order page.
  const isPlaced = order && order.state !== 'draft';
  const isWaiting = order?.state === 'pending_payment';
  useNextPage(
    isPlaced && (isWaiting ? 'community-payment-status' : 'community-order'),
    orderId,
    onForward,
  );

  /**
   * Loads the cart and shows it. An order that is already placed isn't shown here: `onDone` opens
   * its page.
   */
  async function reload(): Promise<Order | undefined> {
    // If the server returns no order, nothing on the page changes and the caller gets undefined,
    // which it has to handle.
    const latest = await loadOrder();
    if (latest?.state === 'draft') await change(async () => latest);
    return latest;
  }

  // The phone and the SMS choice come in as arguments, fixed at the moment of the press. The
  // checks run from local to remote: terms and number first, then the reloaded order, and the
  // payment request last.
  const sending = useAction(
    async (from: string, withUpdates: boolean) => {
      // This also covers an order that hasn't loaded, so `order` is defined from here on. The
      // terms row is scrolled into view, because it is at the bottom of the page and may be off
      // screen.
      if (!order?.terms.accepted) {
        showField(termsView.current ?? undefined, scrollView.current);
        throw new Error('Accept the order terms first.');
      }
      if (!from) throw new Error('Enter the M-Pesa number to pay from.');
      // The key is read before the first `await`, while the one belonging to this action is
      // current. It is then set again around the payment request, which comes after the reload has
      // given other code a chance to run.
      const key = currentIdempotencyKey();
      // The member may have added items on another phone. Then the prompt would ask for more than
      // this page shows.
      const latest = await reload();
      // Without a fresh order the price can't be compared, so the payment isn't requested.
      if (!latest) throw new Error();
      // The order was placed in the meantime, perhaps from another device. Returning it as the
      // result skips a second payment request, and `onDone` then leads to the right page.
      if (latest.state !== 'draft') return latest;
      // The button is disabled by the issues already on the page; this catches those that came
      // with the reload. Only the first one is reported here.
      const [issue] = issuesBesidesTerms(latest);
      if (issue) throw new Error(issue.message);
      // `order` is still the one from before the reload, even though the page now shows `latest`.
      // If the total rose from 500 to 550, this press stops with the message. The next press
      // compares 550 with 550 and goes on, as the member has then had the new price on screen.
      if (isDearer(latest, order)) throw new Error(PRICE_CHANGED);
      const result = await withIdempotencyKey(key, () => orderApi.pay(orderId, from, withUpdates));
      // An empty answer doesn't tell whether the request took effect, so it counts as neither
      // success nor an ordinary failure.
      if (!result) throw new Unconfirmed();
      return result;
    },
    {
      // The new state of the order opens the next page.
      onDone: (latest) => void change(async () => latest),
      // The error goes through `change` as a rejected promise, so an order inside it is handled
      // like any other update. The `catch` is needed because `change` may reject with the same
      // error, which would otherwise be an unhandled rejection.
      onFailure(error) {
        // The error may contain the current order, which `change` then shows.
        change(() => Promise.reject(error)).catch(() => undefined);
        // The page already shows this message.
        return messageOf(error) === PRICE_CHANGED;
      },
      once: {
        ...paymentOnce(orderId),
        // Looks up whether an earlier attempt went through. A draft means it didn't, and gives
        // undefined; a missing order gives undefined as well. An order in any other state is
        // returned as the outcome.
        async check() {
          const latest = await reload();
          return latest?.state === 'draft' ? undefined : latest;
        },
        extraText: (latest) => (hasArrived(latest) ? 'The payment has arrived.' : ''),
        awayButton: {
          title: 'Follow the payment',
          openPage: () => onNavigate('community-payment-status', { orderId }),
        },
      },
    },
  );

  // Wraps `change` for the terms row. The send button shows as busy while the answer is being
  // saved, so a payment can't overtake it. An old message, such as the one asking to accept the
  // terms, is cleared only when saving succeeds, while `finally` frees the button after a failure
  // too.
  const answerTerms: LiveOrder['change'] = async (...args) => {
    setSavingTerms(true);
    try {
      const latest = await change(...args);
      sending.clear();
      return latest;
    } finally {
      setSavingTerms(false);
    }
  };

  // Don't repeat a problem that is in the list of issues.
  const isListed = issues.some(({ message }) => message === sending.problem);
  const problem = isListed ? undefined : sending.problem;
  // Compares with the first order shown, not with the previous one. If the total goes from 500 to
  // 550, the warning stays through later reloads and disappears only when the total is back at 500
  // or less and the diamonds haven't risen either. It doesn't block sending. When `problem` holds
  // the same text, the `Set` in the footer shows it once.
  const warning = order && seenOrder && isDearer(order, seenOrder) ? PRICE_CHANGED : undefined;

  return (
    <Screen
      title="Payment"
      onBack={onBack}
      refresh={pullToRefresh(load)}
      scrollRef={scrollView}
      missing={!sending.busy && firstIssue(issues, issuesView)}
      footer={
        order?.state === 'draft' && (
          <TotalBar
            order={order}
            problem={[...new Set([warning, problem])].filter(Boolean).join(' ')}
          >
            <Button
              title={sending.busy ? 'Sending…' : 'Send M-Pesa prompt'}
              icon="phone-portrait-outline"
              busy={sending.busy || isSavingTerms}
              disabled={issues.length > 0}
              onPress={() => void sending.run(phone.trim(), wantsUpdates)}
            />
          </TotalBar>
        )
      }
    >
      <CheckoutSteps step={2} firstLabel={firstStepName(order)} />
      <Async load={load}>
        {(current) =>
          current.state === 'draft' ? (
            <>
              <Text style={styles.caption}>Amount to pay</Text>
              <Text style={styles.amount}>{ksh(current.amounts.total)}</Text>
              <Methods />
              <Field
                label="M-Pesa number"
                value={phone}
                inputMode="tel"
                autoComplete="tel"
                placeholder="0712 345 678"
                onChangeText={(text) => {
                  setTypedPhone(text);
                  // The message belonged to the previous number, so it goes as soon as the text
                  // changes.
                  sending.clear();
                }}
              />
              <Pressable
                role="checkbox"
                aria-checked={wantsUpdates}
                aria-label="Send me order updates by SMS"
                onPress={() => setUpdatesChoice(!wantsUpdates)}
                style={styles.updates}
              >
                <Icon
                  name={wantsUpdates ? 'checkbox' : 'square-outline'}
                  size={24}
                  color={wantsUpdates ? c.green : c.muted}
                />
                <Text style={[type.body, styles.words]}>Send me order updates by SMS</Text>
              </Pressable>
              <NumberedSteps
                steps={[
                  'Tap Send M-Pesa prompt.',
                  'Check your phone for the M-Pesa prompt.',
                  'Enter your M-Pesa PIN on your phone to pay.',
                ]}
              />
              <View style={styles.safe}>
                <Icon name="shield-checkmark-outline" size={20} color={c.green} />
                <Text style={[type.small, styles.words]}>
                  Brivano will never ask for your M-Pesa PIN. Enter it only in your phone's own
                  prompt.
                </Text>
              </View>
              <DiamondPanel order={current} />
              <IssueList ref={issuesView} issues={issues} />
              {issues.length > 0 && (
                <Button
                  title="Back to your order"
                  variant="secondary"
                  onPress={() => onForward('community-checkout-review', { orderId })}
                  style={styles.back}
                />
              )}
              <TermsRow ref={termsView} order={current} change={answerTerms} />
            </>
          ) : (
            <LoadingState />
          )
        }
      </Async>
    </Screen>
  );
}

/**
 * The second option's `aria-label` repeats this text in its own words. As `accessible` makes the
 * row a single element for screen readers, both have to be changed together.
 */
const NOT_AT_PICKUP = 'Not available: orders are paid in advance';

/**
 * The choice is fixed: neither row has a press handler, and the checked values are constants. The
 * second row is there only to tell the member that paying at pickup isn't offered.
 */
function Methods() {
  return (
    <View role="radiogroup" aria-label="Payment method">
      <View
        accessible
        role="radio"
        aria-checked
        aria-label="M-Pesa, a prompt is sent to your phone"
        style={[styles.method, styles.chosen]}
      >
        <Icon name="radio-button-on" size={22} color={c.green} />
        <View style={styles.words}>
          <Text style={styles.name}>M-Pesa</Text>
          <Text style={type.small}>A prompt is sent to your phone</Text>
        </View>
      </View>
      <View
        accessible
        role="radio"
        aria-checked={false}
        aria-disabled
        aria-label="Pay on pickup, not available: orders are paid in advance"
        style={[styles.method, styles.off]}
      >
        <Icon name="radio-button-off" size={22} color={c.muted} />
        <View style={styles.words}>
          <Text style={styles.name}>Pay on pickup</Text>
          <Text style={type.small}>{NOT_AT_PICKUP}</Text>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { ...type.small, textAlign: 'center' },
  amount: {
    marginBottom: space.md,
    fontSize: 32,
    fontWeight: '800',
    textAlign: 'center',
    color: c.text,
  },
  method: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.sm,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  chosen: { borderColor: c.green, backgroundColor: c.greenSoft },
  off: { opacity: 0.55 },
  words: { flex: 1 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  updates: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    marginVertical: space.sm,
  },
  back: { marginBottom: space.md },
  safe: { flexDirection: 'row', gap: space.sm, marginBottom: space.md },
});
