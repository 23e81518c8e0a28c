/*
 * Presents the one membership tier that the member can take up in order to join a course.
 * `useCourseAndPlans` loads the course and the plans together from the params, and
 * `findOfferedTier` picks the tier from the plans. With a tier, `Offer` leads on to the checkout;
 * without one, `NoTier` points to the membership page instead. The certification note and the
 * earnings card appear in both cases.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { MembershipTier, Plans } from '@/member-frame/data/memberships';
import { findOfferedTier } from '@/member-frame/data/memberships';
import { Async, Button, Card, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import { formatCount, kes, useMoney } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { Assurance } from './join/Assurance';
import { CourseLine } from './join/CourseLine';
import { NoTier } from './join/NoTier';
import { useCourseAndPlans } from './join/useCourseAndPlans';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Offers a membership to a member who wants to join a course. */
export default function V1CourseJoin({ params, onNavigate: go, onBack }: Props) {
  // The course may be missing even when the load has succeeded, which is why its fields are read
  // with `?.` below. The plans are required, as the current plan, the offer and the earnings all
  // come from them.
  const load = useCourseAndPlans(params);
  return (
    <Screen
      title="Choose how to join"
      sub="Select the option that works best for you."
      onBack={onBack}
    >
      <Async load={load}>
        {({ course, plans }) => {
          // Chosen again from the loaded plans on each render. The checkout receives only the
          // tier's code, not its price, so the amounts have to be worked out there from the plans.
          const tier = findOfferedTier(plans);
          return (
            <>
              <CourseLine
                name={course?.name}
                lessonCount={course?.lessons.length}
                tag={`Current plan: ${plans.currentName}`}
              />
              {tier ? (
                <Offer
                  tier={tier}
                  onChoose={() =>
                    go('community-course-checkout', {
                      courseId: course?.id,
                      tierCode: tier.code,
                    })
                  }
                />
              ) : (
                <NoTier
                  text="No upgrade is available on your account right now."
                  onMembership={() => go('membership')}
                />
              )}
              <Card>
                <Text style={type.h3}>Certification is charged separately</Text>
                <Text style={styles.text}>
                  Membership includes the learning. Sitting the certification exam is its own
                  charge, shown before you pay.
                </Text>
                <TextLink
                  title="About certification"
                  onPress={() => go('community-certification')}
                />
              </Card>
              <Earnings plans={plans} />
              <Assurance text="Secure payment · M-Pesa" />
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

/**
 * The shilling line is left out when `priceKes` is 0, so that a tier without a local price doesn't
 * read as costing nothing.
 */
function Offer({ tier, onChoose }: { tier: MembershipTier; onChoose: () => void }) {
  const { name, priceUsd, priceKes, features, plainFeatures } = tier;
  // Filters and unwraps in one pass: an included feature becomes a one-item array and any other an
  // empty one, which `flatMap` joins. For example, A (included), B (not included) and C (included)
  // give `['A', 'C']`. The plain features carry no such flag and are appended as they are. The
  // text of a feature is also its React key, so no text should occur twice across the two lists.
  const includedFeatures = features.flatMap(({ text, included: isIncluded }) =>
    isIncluded ? [text] : [],
  );
  return (
    <Card tone="good">
      <StatusPill tone="full" dot={false} label="★ RECOMMENDED" />
      <Text style={styles.title}>{`Join with ${name}`}</Text>
      <View style={styles.line}>
        <Text style={type.h1}>{`$${priceUsd}`}</Text>
        <Text style={type.small}>/ month</Text>
      </View>
      {priceKes !== 0 && <Text style={type.small}>{`about ${kes(priceKes)} a month`}</Text>}
      <View style={styles.features}>
        {[...includedFeatures, ...plainFeatures].map((feature) => (
          <View key={feature} style={styles.feature}>
            <Icon name="checkmark" size={18} color={c.green} />
            <Text style={styles.words}>{feature}</Text>
          </View>
        ))}
      </View>
      <Button title={`Choose ${name}`} onPress={onChoose} />
    </Card>
  );
}

/**
 * Only displays the balances; the split between earnings and M-Pesa isn't calculated here. A
 * missing diamond count is shown as 0.
 */
function Earnings({ plans: { earningsUsd, diamonds = 0 } }: { plans: Plans }) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Card tone="good">
      <Text style={type.h3}>Your earnings pay first</Text>
      <Text style={styles.text}>
        Available Task Earnings are applied before M-Pesa. Diamonds cannot be used for course
        payments.
      </Text>
      <View style={styles.figures}>
        <View style={styles.words}>
          <Text style={styles.figure}>{fmtWalletUSD(earningsUsd)}</Text>
          <Text style={type.small}>Task earnings</Text>
        </View>
        <View style={styles.words}>
          <Text style={[styles.figure, styles.muted]}>{formatCount(diamonds)}</Text>
          <Text style={type.small}>Diamonds (cannot pay)</Text>
        </View>
      </View>
    </Card>
  );
}

/**
 * `words` is shared by the feature texts and the two balance columns. Its `flex: 1` lets a long
 * feature wrap beside its tick and gives both balances equal width.
 */
const styles = StyleSheet.create({
  title: { ...type.h2, marginTop: space.sm },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 6, marginTop: 4 },
  features: { gap: 6, marginVertical: space.md },
  feature: { flexDirection: 'row', gap: space.sm },
  words: { ...type.body, flex: 1 },
  text: { ...type.body, marginTop: 6, lineHeight: 21, color: c.textSoft },
  figures: { flexDirection: 'row', gap: space.md, marginTop: space.md },
  figure: { fontSize: 19, fontWeight: '800', color: c.greenDark },
  muted: { color: c.muted },
});
