import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  boughtOnce,
  buyMembership,
  chosenTier,
  IS_ACTIVE,
  isBought,
  type MembershipTier,
  readPlans,
  useOpenPurchase,
} from '../../member-frame/data/memberships';
import { Async, Button, Card, Screen } from '../../member-frame/kit';
import { Field } from '../../member-frame/kit/forms/Field';
import { TextLink } from '../../member-frame/kit/forms/TextLink';
import { Notice } from '../../member-frame/kit/Notice';
import { StatusPill } from '../../member-frame/kit/StatusPill';
import { useAction } from '../../member-frame/kit/useAction';
import { useAsync } from '../../member-frame/kit/useAsync';
import { c, space, type } from '../../theme/tokens';
import { kshCents, useMoney } from '../../utils/currency';
import type { ScreenProps } from '../../utils/routes';
import { courseIn } from './courseIn';
import { Assurance } from './join/Assurance';
import { NoTier } from './join/NoTier';
import { type Due, dueFor, rateInWords } from './join/sums';
import PayStatus from './PayStatus';

export { PayStatus };

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

const FEWEST_DIGITS = 9;

/** Sends an M-Pesa prompt for a membership to the member's phone. */
export default function V1CoursePay({ params, onNavigate: go, onForward, onBack }: Props) {
  const load = useAsync(readPlans, []);
  const [typed, setTyped] = useState('');
  const { fmtWalletUSD } = useMoney();
  const phone = typed.trim();
  const plans = load.data;
  const tier = plans && chosenTier(plans, params.tierCode);
  const sums = tier && dueFor(plans, tier);
  const { payment: openPayment, forget } = useOpenPurchase(tier?.code ?? '');
  const paying = useAction(
    async (bought: MembershipTier, due: Due, from: string) => {
      const { id, ...purchase } = await buyMembership(bought.code, from);
      return { ...toFollow(bought, due, from), ...purchase, membershipId: id };
    },
    {
      failure: 'That payment could not be started.',
      onDone(purchase, [, , from]) {
        // A purchase that was started on another page has no amounts to show here.
        if (from === undefined) onForward('membership');
        else go('community-course-pay-status', { ...purchase, courseId: courseIn(params) });
      },
      once: {
        ...boughtOnce,
        match: (fresh, bought, due, from) =>
          isBought(fresh, bought)
            ? { ...toFollow(bought, due, from), covered: due?.dueUsd === 0, isPaid: true }
            : undefined,
        extraText: ({ isPaid, covered }) => (isPaid || covered ? IS_ACTIVE : ''),
        open: 'Follow the payment',
      },
    },
  );
  const isPhone = phone.replace(/\D/g, '').length >= FEWEST_DIGITS;
  if (openPayment && tier && sums && !paying.busy) {
    const followed = { ...toFollow(tier, sums, openPayment.phone), message: openPayment.message };
    return (
      <PayStatus
        params={{ ...followed, courseId: courseIn(params) }}
        onForward={onForward}
        onBack={onBack}
        onAnother={forget}
      />
    );
  }
  return (
    <Screen
      title={sums?.dueUsd === 0 ? 'Activate membership' : 'Choose payment method'}
      onBack={onBack}
    >
      <Async load={load}>
        {() => {
          if (!tier || !sums) return <NoTier text="No membership is available to buy." />;
          if (sums.dueUsd === 0) {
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
                  onPress={() => paying.run(tier, sums, '')}
                />
                <TextLink title="Back to order summary" onPress={onBack} />
              </>
            );
          }
          const amount = kshCents(sums.dueKes);
          return (
            <>
              <Card tone="good">
                <Text style={type.small}>Amount due now</Text>
                <Text style={styles.amount}>{fmtWalletUSD(sums.dueUsd)}</Text>
                <Text style={styles.local}>{`≈ ${amount}`}</Text>
                <Text style={type.small}>{`Temporary rate · ${rateInWords(sums.rate)}`}</Text>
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
                  value={typed}
                  placeholder="712 345 678"
                  keyboardType="phone-pad"
                  autoComplete="tel"
                  autoCorrect={false}
                  onChangeText={(text) => {
                    setTyped(text);
                    paying.clear();
                  }}
                />
                <Text style={styles.note}>You'll confirm the payment using your M-Pesa PIN.</Text>
              </Card>
              {paying.problem && <Notice tone="red" text={paying.problem} />}
              <Assurance text="You enter your PIN on your own phone. It is never sent to Brivano." />
              <Button
                title={paying.busy ? 'Sending prompt…' : `Pay ${amount} with M-Pesa`}
                disabled={!isPhone || paying.busy}
                onPress={() => paying.run(tier, sums, phone)}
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
const toFollow = ({ code, name }: MembershipTier, due: Due, phone: string) => ({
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
