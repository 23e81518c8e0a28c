/*
 * Shows the order for one membership tier and lets the member go on to the payment page once they
 * have agreed to the terms. The tier is picked from the loaded plans with the code in the params,
 * and `billOf` works out how much of its price earnings cover and how much is due. The page and
 * its summary call `billOf` with the same plans and tier, so the button and the summary agree on
 * the amount. No payment is made here; the next page receives the course id and the tier code.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { LockedRest } from '@/member-frame/cards/LockedRest';
import {
  billOf,
  findChosenTier,
  type MembershipTier,
  type Plans,
  renewalText,
} from '@/member-frame/data/memberships';
import { Async, Button, Card, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ListRow, ValueRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import { formatCount, useMoney } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { Assurance } from './join/Assurance';
import { CourseLine } from './join/CourseLine';
import { NoTier } from './join/NoTier';
import { useCourseAndPlans } from './join/useCourseAndPlans';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * Shows what the membership costs. On the next page, the member enters the phone number to pay
 * from.
 */
export default function V1CourseCheckout({ params, onNavigate: go, onBack }: Props) {
  const load = useCourseAndPlans(params);
  // Starts as false whenever the page is mounted, so the button stays disabled until the member
  // ticks the box.
  const [hasAgreed, setAgreed] = useState(false);
  const { fmtWalletUSD } = useMoney();
  return (
    <Screen
      title="Review and pay"
      sub="Check your order before choosing how to pay."
      onBack={onBack}
    >
      <Async load={load}>
        {({ course, plans }) => {
          const tier = findChosenTier(plans, params.tierCode);
          // Everything below needs a tier for its price and code, so an account without one gets a
          // way to the membership page instead of an order.
          if (!tier) {
            return (
              <NoTier
                text="No membership is available to buy on your account."
                onMembership={() => go('membership')}
              />
            );
          }
          // Decides which version of the page is shown. If 6 is due, the payment card appears and
          // the button carries the formatted 6. If 0 is due, the card is hidden and the button
          // just says "Continue". The course is optional in both cases.
          const { dueUsd } = billOf(plans, tier);
          return (
            <>
              {course && <CourseLine name={course.name} tag={`Included with ${tier.name}`} />}
              <Summary plans={plans} tier={tier} />
              {dueUsd > 0 && (
                <Card>
                  <Text style={type.h3}>Payment method</Text>
                  <ListRow
                    icon="phone-portrait-outline"
                    title="M-Pesa"
                    text="You will get a prompt on your phone"
                    right={<StatusPill dot={false} label="ONLY METHOD" />}
                  />
                </Card>
              )}
              <Agreement
                hasAgreed={hasAgreed}
                onChange={() => setAgreed(!hasAgreed)}
                onTerms={() => go('terms')}
              />
              <Button
                title={dueUsd > 0 ? `Continue with M-Pesa · ${fmtWalletUSD(dueUsd)}` : 'Continue'}
                disabled={!hasAgreed}
                onPress={() =>
                  go('community-course-pay', { courseId: course?.id, tierCode: tier.code })
                }
              />
              <Assurance text="Secure checkout · M-Pesa" />
              {course && <TextLink title="Change enrolment option" onPress={onBack} />}
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

/**
 * The rows go from the price, through the earnings applied, to what is left. With a price of 10
 * and 4 covered, they show 10, a green −4 and the 6 that is due. With nothing covered the middle
 * row is dropped, and with nothing due the last row and the first note change their words.
 */
function Summary({ plans, tier }: { plans: Plans; tier: MembershipTier }) {
  const { fmtWalletUSD } = useMoney();
  const { coveredUsd, wallets, dueUsd } = billOf(plans, tier);
  // This is the full price, before earnings are taken off. It also goes into the renewal text, so
  // that text doesn't quote the reduced amount due now.
  const price = fmtWalletUSD(tier.priceUsd);
  return (
    <Card>
      <Text style={type.h3}>Order summary</Text>
      <Text style={styles.name}>{`${tier.name} membership`}</Text>
      <Text style={type.small}>Monthly · Cancel anytime</Text>
      <View style={styles.rows}>
        <ValueRow label="Membership" value={price} />
        {coveredUsd > 0 && (
          <ValueRow
            label="Task Earnings applied"
            value={`−${fmtWalletUSD(coveredUsd)}`}
            color={c.green}
          />
        )}
        <ValueRow
          strong
          label={dueUsd > 0 ? 'Amount due now' : 'Nothing to pay now'}
          value={fmtWalletUSD(dueUsd)}
        />
      </View>
      <LockedRest dollars={coveredUsd} wallets={wallets} />
      <Text style={styles.note}>
        {dueUsd > 0
          ? 'Estimated from your available earnings. The exact amount is confirmed when you pay.'
          : `Your earnings cover ${tier.name} in full this month, so no payment is requested.`}
      </Text>
      <Text style={styles.note}>{renewalText(price)}</Text>
      <Text style={styles.note}>
        {`Diamonds (${formatCount(plans.diamonds ?? 0)}) cannot be used for membership`}
      </Text>
    </Card>
  );
}

/**
 * The answer is held by the page rather than by the checkbox row, because the continue button
 * depends on it too.
 */
interface AgreementProps {
  hasAgreed: boolean;
  onChange: () => void;
  onTerms: () => void;
}

/**
 * The row and the box both call `onChange`. A touch on the box is handled by the inner Pressable
 * alone, so it flips the answer once, not twice. The row itself is hidden from screen readers and
 * the tab order so that it isn't offered as a second, unnamed control.
 */
function Agreement({ hasAgreed, onChange, onTerms }: AgreementProps) {
  return (
    // The whole row can be pressed. Screen readers only find the checkbox and the link.
    <Pressable accessible={false} tabIndex={-1} onPress={onChange} style={styles.agreement}>
      <Pressable
        role="checkbox"
        aria-checked={hasAgreed}
        aria-label="I agree to the Membership Terms and recurring monthly billing."
        onPress={onChange}
        style={styles.box}
      >
        <Icon
          name={hasAgreed ? 'checkbox' : 'square-outline'}
          size={24}
          color={hasAgreed ? c.green : c.muted}
        />
      </Pressable>
      <Text style={styles.words}>
        I agree to the{' '}
        <Text
          role="link"
          onPress={(event) => {
            // Without this, a press on the link could also reach the row and change the member's
            // answer while the terms open.
            event.stopPropagation();
            onTerms();
          }}
          style={styles.link}
        >
          Membership Terms
        </Text>{' '}
        and recurring monthly billing.
      </Text>
    </Pressable>
  );
}

/**
 * The box is 44 wide for easy touching, but its icon is 24. Centring leaves (44 − 24) / 2 = 10 on
 * each side, and the left margin of −10 takes that back, so the icon lines up with the edge of the
 * content. Change these numbers together.
 */
const styles = StyleSheet.create({
  name: { ...type.body, marginTop: space.sm, fontWeight: '700' },
  rows: { marginTop: space.sm },
  note: { ...type.small, marginTop: 6, lineHeight: 18 },
  agreement: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    marginBottom: space.md,
  },
  box: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
  words: { ...type.body, flex: 1, lineHeight: 21 },
  link: { fontWeight: '700', textDecorationLine: 'underline', color: c.green },
});
