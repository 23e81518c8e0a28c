/*
 * Lists the membership plans and opens a purchase sheet for the one the member picks. A single
 * load supplies the tiers, the current plan, the task earnings and the diamonds, and the cards and
 * the worked example are derived from it on each render. Choosing a plan stores it together with
 * that reply, which opens the way to `PurchaseSheet`; a payment there refreshes the load, so that
 * the cards can show the new plan. Task earnings count towards the price, while diamonds are shown
 * but don't pay for it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  billOf,
  type MembershipTier,
  type Plans,
  readOfferedPlans,
} from '@/member-frame/data/memberships';
import { Async, Card, Heading, Screen } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { afterSuccess, pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { FitText } from '@/platform/FitText';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { PlanCard } from './membership/PlanCard';
import { type Choice, PurchaseSheet } from './membership/PurchaseSheet';
import { cheapestOf, exampleOf, styleFor, usd, usdCents } from './membership/plans';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Shows the membership plans and the member's current one, and sells the others. */
export default function MembershipScreen({ onNavigate: go, onBack }: Props) {
  // The sheet sits outside `Async` and is mounted even before the plans arrive, which is why it
  // gets an empty list of tiers until then. The same load is refreshed by pulling down and after a
  // payment.
  const load = useAsync(readOfferedPlans, []);
  // Undefined while no plan is chosen, and set back to that when the sheet closes. It holds the
  // tier and the plans it was picked from, so the two still belong to one reply if the page
  // reloads meanwhile.
  const [choice, setChoice] = useState<Choice>();
  return (
    <Screen title="Membership" onBack={onBack} refresh={pullToRefresh(load)}>
      <Heading style={type.h2}>Choose your membership</Heading>
      <Text style={styles.lead}>Start free. Upgrade when you're ready to work with merchants.</Text>
      <Async load={load} failure={{ title: 'Could not load membership.' }}>
        {(plans) => {
          // `current` may be undefined. Then the hero has no pill and, as long as tiers have
          // codes, no card is marked as the current one.
          const { tiers, current, earningsUsd, diamonds } = plans;
          // Cards compare their tier with this one by identity, so `cheapestOf` has to return an
          // element of `tiers` and not a copy. The current plan is matched by `code` instead.
          const cheapestTier = cheapestOf(plans);
          // Without a suitable tier there is nothing to calculate with, and the card about
          // earnings is left out.
          const exampleTier = exampleOf(plans);
          // Keeps an unknown balance apart from an empty one: undefined leads to a dash and a
          // spoken label without a number, while 0 is formatted and shown like any other count.
          const diamondsText = diamonds === undefined ? undefined : formatWhole(diamonds);
          return (
            <>
              <Hero tiers={tiers} planName={current?.name} />
              <View style={styles.pair}>
                <Fund
                  label="Task earnings"
                  value={usdCents(earningsUsd)}
                  description={`Task earnings, ${usd(earningsUsd)}. Opens your wallet.`}
                  onPress={() => go('wallet')}
                />
                <Fund
                  label="Diamonds"
                  value={diamondsText ?? '—'}
                  description={`${diamondsText ? `${diamondsText} diamonds` : 'Diamonds'}. Opens your diamond wallet.`}
                  onPress={() => go('community-wallet')}
                />
              </View>
              {tiers.map((tier) => (
                <PlanCard
                  key={tier.code}
                  tier={tier}
                  isCurrent={tier.code === current?.code}
                  isCheapest={tier === cheapestTier}
                  onChoose={() => setChoice({ tier, plans })}
                />
              ))}
              {exampleTier && <EarningsFirst plans={plans} tier={exampleTier} />}
            </>
          );
        }}
      </Async>
      <PurchaseSheet
        tiers={load.data?.tiers ?? []}
        choice={choice}
        onNavigate={go}
        onClose={() => setChoice(undefined)}
        onPaid={() => afterSuccess(load.refresh)}
      />
    </Screen>
  );
}

/**
 * Draws one sign per tier in the order of the list, keyed by `code`, so codes must be unique. The
 * pill appears only if there is a plan name to put in it.
 */
function Hero({ tiers, planName }: { tiers: MembershipTier[]; planName: string | undefined }) {
  return (
    <Card tone="good">
      <Text style={type.h3}>Unlock more opportunities</Text>
      <Text style={type.small}>Choose how far you want to grow.</Text>
      {planName && (
        <View style={styles.current}>
          <StatusPill tone="full" dot={false} label={`Current: ${planName}`} />
        </View>
      )}
      <View style={styles.signs}>
        {tiers.map((tier) => {
          // The colours and the icon come from the shared `styleFor`, so a change to a tier's look
          // belongs there and not in this component.
          const { tone, soft, icon } = styleFor(tier);
          return (
            <View key={tier.code} style={styles.sign}>
              <View style={[styles.circle, { backgroundColor: soft }]}>
                <Icon name={icon} size={22} color={tone} />
              </View>
              <Text numberOfLines={1} style={styles.name}>
                {tier.name}
              </Text>
            </View>
          );
        })}
      </View>
    </Card>
  );
}

interface FundProps {
  label: string;
  value: string;
  /**
   * Spoken by screen readers in place of the label and the value. It therefore has to repeat the
   * amount and also say where the press leads.
   */
  description: string;
  onPress: () => void;
}

/**
 * Two of these share a row. `FitText` and the `minWidth: 0` in its style let a long amount fit
 * into half the width.
 */
const Fund = ({ label, value, description, onPress }: FundProps) => (
  <Card accessibilityLabel={description} onPress={onPress} style={styles.fund}>
    <Text style={type.small}>{label}</Text>
    <FitText size={20} style={styles.figure}>
      {value}
    </FitText>
  </Card>
);

/**
 * Works through one tier as an example of how a bill is split. It is given the whole of `plans`
 * because `billOf` needs it to find out how much the earnings cover.
 */
function EarningsFirst({ plans, tier }: { plans: Plans; tier: MembershipTier }) {
  // Here an unknown balance counts as 0, which simply hides the paragraph about diamonds. No dash
  // is needed, as the card above already shows one.
  const { earningsUsd, diamonds = 0 } = plans;
  // The row below reads as a subtraction, so the covered and the due part must add up to the
  // price: for an invoice of 10 with 4 covered, 6 must be left for M-Pesa.
  const { coveredUsd, dueUsd } = billOf(plans, tier);
  const price = usdCents(tier.priceUsd);
  // Formatted once and used twice, so the boxes and the spoken sentence can't differ. The sentence
  // replaces the separate boxes and signs for screen readers.
  const [coveredText, dueText] = [usdCents(coveredUsd), usdCents(dueUsd)];
  return (
    <Card>
      <View style={styles.line}>
        <Icon name="shield-checkmark" size={20} color={c.green} />
        <Text style={type.h3}>Your earnings pay first</Text>
      </View>
      <Text style={styles.text}>
        {`Your ${usdCents(earningsUsd)} Task Earnings are applied before M-Pesa is charged.`}
      </Text>
      <View
        accessible
        aria-label={`${tier.name} invoice ${price}, minus ${coveredText} of your task earnings, leaves ${dueText} to pay by M-Pesa.`}
        style={styles.sum}
      >
        <Part label="Invoice" value={price} />
        <Text style={type.h3}>−</Text>
        <Part label="Earnings" value={coveredText} color={c.greenDark} />
        <Text style={type.h3}>=</Text>
        <Part label="M-Pesa" value={dueText} />
      </View>
      {diamonds > 0 && (
        <Text style={styles.text}>
          <Text style={styles.green}>{`${formatWhole(diamonds)} Diamonds`}</Text> are for merchant
          discounts and never pay membership fees.
        </Text>
      )}
      <Notice
        tone="grey"
        icon="lock-closed"
        text="Membership starts only after confirmed payment."
      />
    </Card>
  );
}

/**
 * One box of the sum. The three boxes grow equally and may shrink below their content, which keeps
 * them and the signs between them on one line.
 */
const Part = ({
  label,
  value,
  color = c.text,
}: {
  label: string;
  value: string;
  color?: string;
}) => (
  <View style={styles.part}>
    <Text style={styles.caption}>{label}</Text>
    <FitText size={16} style={[styles.figure, styles.centred, { color }]}>
      {value}
    </FitText>
  </View>
);

/**
 * The `borderRadius` of `circle` is half its width and height, so change the three together to
 * keep it round.
 */
const styles = StyleSheet.create({
  lead: { ...type.body, marginTop: 4, marginBottom: space.md, lineHeight: 20, color: c.muted },
  current: { marginTop: space.sm },
  signs: { flexDirection: 'row', gap: space.md, marginTop: space.md },
  sign: { flexShrink: 1, width: 76, alignItems: 'center' },
  circle: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    borderWidth: 2,
    borderColor: c.white,
  },
  name: { ...type.small, marginTop: 4, fontWeight: '600', color: c.textSoft },
  pair: { flexDirection: 'row', gap: space.md },
  fund: { flex: 1, minWidth: 0 },
  figure: { fontWeight: '800' },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  text: { ...type.body, marginVertical: space.sm, lineHeight: 20 },
  green: { fontWeight: '700', color: c.greenDark },
  sum: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginVertical: space.sm },
  caption: { ...type.tiny, textAlign: 'center' },
  centred: { textAlign: 'center' },
  part: {
    flex: 1,
    minWidth: 0,
    padding: space.sm,
    borderRadius: 10,
    backgroundColor: c.surface2,
  },
});
