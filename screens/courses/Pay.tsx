/*
 * Starts a membership purchase, paid either by earnings alone or through an M-Pesa prompt. The
 * loaded plans give the tier named in the params, and `dueFor` works out what remains to be paid,
 * which decides between the activation view and the phone form. Both views run the same action,
 * whose result becomes the params of the status page. When a purchase for the tier is already
 * pending, `PayStatus` is rendered in place of the form.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  buyMembership,
  findChosenTier,
  isBought,
  MEMBERSHIP_IS_ACTIVE,
  type MembershipTier,
  purchaseOnce,
  readPlans,
  usePendingPurchase,
} from '@/member-frame/data/memberships';
import { Async, Button, Card, Screen } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Notice } from '@/member-frame/kit/Notice';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { c, space, type } from '@/theme/tokens';
import { kshCents, useMoney } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { courseIdIn } from './courseIdIn';
import { Assurance } from './join/Assurance';
import { NoTier } from './join/NoTier';
import { type Due, dueFor, rateInWords } from './join/sums';
import PayStatus from './PayStatus';

/**
 * Lets both payment pages be imported from this module.
 */
export { PayStatus };

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/**
 * Counts the digits that follow the fixed +254 prefix: "712 345 678" has 9 and is accepted, "712
 * 345 67" has 8 and keeps the pay button disabled.
 */
const MIN_DIGITS = 9;

/** Sends an M-Pesa prompt for a membership to the member's phone. */
export default function V1CoursePay({ params, onNavigate: go, onForward, onBack }: Props) {
  const load = useAsync(readPlans, []);
  const [phoneText, setPhoneText] = useState('');
  const { fmtWalletUSD } = useMoney();
  const phone = phoneText.trim();
  const plans = load.data;
  // While the plans are loading, `tier` and `amounts` are both empty as well, so later code has to
  // test them before use.
  const tier = plans && findChosenTier(plans, params.tierCode);
  const amounts = tier && dueFor(plans, tier);
  // Hooks must run on every render, so this one is called with an empty code until the tier is
  // known.
  const { payment: pendingPayment, forget } = usePendingPurchase(tier?.code ?? '');
  // The tier, the amounts and the phone are passed as arguments instead of being read from the
  // component, so the result describes what was submitted even if the form has changed by the time
  // the answer arrives.
  const paying = useAction(
    async (newTier: MembershipTier, due: Due, payerPhone: string) => {
      const { id, ...purchase } = await buyMembership(newTier.code, payerPhone);
      // The order of the spreads matters: fields of the purchase, such as `message`, must replace
      // the blank defaults from `paramsFor`. The `id` is taken out first, because the status page
      // expects it as `membershipId`.
      return { ...paramsFor(newTier, due, payerPhone), ...purchase, membershipId: id };
    },
    {
      failure: 'That payment could not be started.',
      // `payerPhone` is the third argument of the run. The activation button passes an empty
      // string, which is not `undefined`, so that run still continues to the status page.
      onDone(purchase, [, , payerPhone]) {
        // A purchase that was started on another page has no amounts to show here.
        if (payerPhone === undefined) onForward('membership');
        else go('community-course-pay-status', { ...purchase, courseId: courseIdIn(params) });
      },
      once: {
        ...purchaseOnce,
        // Recognises the purchase among newly found entries and builds a result of the same shape
        // as a normal run, so `onDone` can handle both. `isPaid` makes the status page finish
        // without waiting for a payment. `due` is read with `?.` because a run started on another
        // page may not have supplied it.
        match: (newEntries, newTier, due, payerPhone) =>
          isBought(newEntries, newTier)
            ? { ...paramsFor(newTier, due, payerPhone), covered: due?.dueUsd === 0, isPaid: true }
            : undefined,
        extraText: ({ isPaid, covered }) => (isPaid || covered ? MEMBERSHIP_IS_ACTIVE : ''),
        awayButton: 'Follow the payment',
      },
    },
  );
  // Spaces and punctuation are ignored for the count only; the phone is submitted as typed, apart
  // from the trimmed ends.
  const isPhoneComplete = phone.replace(/\D/g, '').length >= MIN_DIGITS;
  // The `busy` test keeps the form in place during its own run. Without it, a pending purchase
  // recorded before the run ends would swap the page for `PayStatus` while the action is still on
  // its way to `onDone`.
  if (pendingPayment && tier && amounts && !paying.busy) {
    // The phone and the message come from the pending purchase, not from the input, which may be
    // empty after the page is reopened. `forget` is handed over as `onNewPayment`, so asking for a
    // different number brings this form back instead of leaving the page.
    const openParams = {
      ...paramsFor(tier, amounts, pendingPayment.phone),
      message: pendingPayment.message,
    };
    return (
      <PayStatus
        params={{ ...openParams, courseId: courseIdIn(params) }}
        onForward={onForward}
        onBack={onBack}
        onNewPayment={forget}
      />
    );
  }
  return (
    <Screen
      title={amounts?.dueUsd === 0 ? 'Activate membership' : 'Choose payment method'}
      onBack={onBack}
    >
      <Async load={load}>
        {() => {
          if (!tier || !amounts) return <NoTier text="No membership is available to buy." />;
          // Nothing is due, so no number is asked for and the action runs with an empty phone.
          if (amounts.dueUsd === 0) {
            return (
              <>
                <Card tone="good">
                  <Text style={type.small}>{`${tier.name} membership · Monthly`}</Text>
                  <Text style={styles.amount}>Nothing to pay</Text>
                  <Text style={type.body}>
                    {`Your earnings cover ${fmtWalletUSD(tier.priceUsd)} — no M-Pesa prompt will be sent.`}
                  </Text>
                </Card>
                {paying.problem && <Notice tone="red" text={paying.problem} />}
                <Button
                  title={`Activate ${tier.name}`}
                  busy={paying.busy}
                  onPress={() => paying.run(tier, amounts, '')}
                />
                <TextLink title="Back to order summary" onPress={onBack} />
              </>
            );
          }
          // Used in both the card and the button, so the amount shown and the amount on the button
          // can't differ.
          const amount = kshCents(amounts.dueKes);
          return (
            <>
              <Card tone="good">
                <Text style={type.small}>Amount due now</Text>
                <Text style={styles.amount}>{fmtWalletUSD(amounts.dueUsd)}</Text>
                <Text style={styles.local}>{`≈ ${amount}`}</Text>
                <Text style={type.small}>{`Temporary rate · ${rateInWords(amounts.rate)}`}</Text>
                <Text style={type.small}>{`${tier.name} membership · Monthly`}</Text>
              </Card>
              <Card tone="good">
                <View style={styles.line}>
                  <View style={styles.words}>
                    <Text style={type.h3}>M-PESA</Text>
                    <Text style={type.small}>Prompt sent to your phone</Text>
                  </View>
                  <StatusPill tone="full" dot={false} label="SELECTED" />
                </View>
                <Field
                  label="M-Pesa number"
                  prefix="+254"
                  value={phoneText}
                  placeholder="712 345 678"
                  keyboardType="phone-pad"
                  autoComplete="tel"
                  autoCorrect={false}
                  onChangeText={(text) => {
                    // The raw text is stored, and trimming happens on render, so a space typed
                    // between digits isn't swallowed.
                    setPhoneText(text);
                    // A problem reported for the previous number no longer applies once the number
                    // is edited.
                    paying.clear();
                  }}
                />
                <Text style={styles.note}>You'll confirm the payment using your M-Pesa PIN.</Text>
              </Card>
              {paying.problem && <Notice tone="red" text={paying.problem} />}
              <Assurance text="You enter your PIN on your own phone. It is never sent to Brivano." />
              <Button
                title={paying.busy ? 'Sending prompt…' : `Pay ${amount} with M-Pesa`}
                disabled={!isPhoneComplete || paying.busy}
                onPress={() => paying.run(tier, amounts, phone)}
              />
              <TextLink title="Back to order summary" onPress={onBack} />
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

/** Returns the params for the page that waits for the payment. */
const paramsFor = ({ code, name }: MembershipTier, due: Due, phone: string) => ({
  ...due,
  tierCode: code,
  tierName: name,
  phone,
  membershipId: 0,
  covered: false,
  reused: false,
  message: '',
  isPaid: false,
});

const styles = StyleSheet.create({
  amount: { fontSize: 30, fontWeight: '800', color: c.greenDark },
  local: { ...type.h3, marginBottom: 6 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: space.sm },
  words: { flexShrink: 1 },
  note: { ...type.small, marginTop: space.sm },
});
