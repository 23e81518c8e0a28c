/*
 * Presents a membership plan as a card in the colours that `styleFor` picks, with the features
 * that `featuresOf` lists. The parent decides whether the plan is the current or the cheapest one
 * and reacts to `onChoose`; the card keeps no state. Price, badge and features form a single
 * accessible element with a composed label, while the button stays outside it so that a screen
 * reader can reach it separately.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { MembershipTier } from '@/member-frame/data/memberships';
import { Button, Card } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import { featuresOf, styleFor, usd } from './plans';

interface PlanCardProps {
  tier: MembershipTier;
  isCurrent: boolean;
  /**
   * Affects two things: the "BEST FOR WORK" badge, if no other badge takes its place, and the
   * button, which becomes a primary one in the plan's colour.
   */
  isCheapest: boolean;
  onChoose: () => void;
}

/**
 * The keys are the badge texts themselves, so renaming one changes what is shown and, in lower
 * case, what is read out.
 */
const BADGES = {
  CURRENT: { backgroundColor: c.chip, color: c.textSoft },
  'MOST POPULAR': { backgroundColor: c.orangeSoft, color: c.goldDark },
  'BEST FOR WORK': { backgroundColor: c.greenSoft, color: c.greenDark },
};

/** Shows one plan with its price and features, and a button to choose it. */
export function PlanCard({ tier, isCurrent, isCheapest, onChoose }: PlanCardProps) {
  const { name, priceUsd, isFree, isPopular } = tier;
  const { tone, ink, soft, icon } = styleFor(tier);
  // The feature texts serve as keys in the list below, so they have to differ within a plan.
  const features = featuresOf(tier);
  const price = usd(priceUsd);
  let badge: keyof typeof BADGES | undefined;
  // The first match wins, so a current plan that is also popular shows only "CURRENT".
  if (isCurrent) badge = 'CURRENT';
  else if (isPopular) badge = 'MOST POPULAR';
  else if (isCheapest) badge = 'BEST FOR WORK';
  // On the screen only an icon and a paler colour tell the two cases apart, so the label has to
  // say it in words.
  const featureTexts = features.map(({ text, included }) =>
    included ? `Included: ${text}` : `Not included: ${text}`,
  );
  // A popular plan named "Plus" at "$5" reads "Plus, $5 per month, most popular". Without a badge
  // the undefined entry is filtered out, which avoids a trailing comma.
  const label = [`${name}, ${price} per month`, badge?.toLowerCase()].filter(Boolean).join(', ');

  return (
    <Card style={[styles.card, { borderColor: tone, backgroundColor: soft }]}>
      <View accessible aria-label={`${label}. ${featureTexts.join('. ')}`}>
        <View style={styles.head}>
          <Disc size={48} background={c.white}>
            <Icon name={icon} size={24} color={tone} />
          </Disc>
          <View style={styles.words}>
            <View style={styles.title}>
              <Text style={type.h2}>{name}</Text>
              {badge && <Text style={[styles.badge, BADGES[badge]]}>{badge}</Text>}
            </View>
            <Text style={[styles.price, { color: ink }]}>
              {price}
              <Text style={styles.month}> / month</Text>
            </Text>
          </View>
        </View>
        {features.map(({ text, included }) => (
          <View key={text} style={styles.feature}>
            <Icon
              name={included ? 'checkmark-circle' : 'close-circle'}
              size={18}
              color={included ? c.green : c.red}
            />
            <Text style={[styles.text, !included && styles.missing]}>{text}</Text>
          </View>
        ))}
      </View>
      {isCurrent && <Text style={styles.current}>Current plan</Text>}
      {/* A paid plan without a price would look as if the earnings covered it. */}
      {!isCurrent && !isFree && priceUsd > 0 && (
        <Button
          title={`Choose ${name}`}
          accessibilityLabel={`Choose ${name}, ${price} per month`}
          variant={isCheapest ? 'primary' : 'secondary'}
          color={isCheapest ? tone : undefined}
          onPress={onChoose}
          style={[styles.choose, { borderColor: tone }]}
        />
      )}
    </Card>
  );
}

/**
 * On iOS a `Text` needs `overflow: 'hidden'` for its background to follow the rounded corners,
 * hence its use in `badge` and `current`.
 */
const styles = StyleSheet.create({
  card: { borderWidth: 1 },
  badge: {
    overflow: 'hidden',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.sm,
    fontSize: 11,
    fontWeight: '800',
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: space.sm },
  words: { flex: 1 },
  // The badge wraps below a long name.
  title: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: space.sm,
  },
  price: { fontSize: 20, fontWeight: '800' },
  month: { fontSize: 14, fontWeight: '500', color: c.textSoft },
  feature: { flexDirection: 'row', alignItems: 'center', gap: space.sm, paddingVertical: 4 },
  text: { ...type.body, flex: 1 },
  missing: { color: c.muted },
  choose: { marginTop: space.md },
  current: {
    ...type.h3,
    marginTop: space.md,
    overflow: 'hidden',
    paddingVertical: 12,
    borderRadius: radius.sm,
    textAlign: 'center',
    color: c.muted,
    backgroundColor: c.chip,
  },
});
