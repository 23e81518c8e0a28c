/*
 * Draws the fixed introduction to becoming a merchant: a summary card, the benefits, the things to
 * prepare and a note on the time needed. It takes no props and loads nothing, so it looks the same
 * for everyone. The benefits and requirements live in the two lists below, and changing the
 * wording or adding an entry needs no change to the layout.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { IconDisc } from '@/screens/merchant/kit';
import { c, radius, space, type } from '@/theme/tokens';

/**
 * Each entry is unpacked by position, so icon, title and text must keep this order. The title is
 * also the React key of its row, so two benefits can't share one.
 */
const BENEFITS: [icon: IconName, title: string, text: string][] = [
  ['storefront-outline', 'Be found nearby', 'Members near you see your shop and your offers.'],
  [
    'bag-handle-outline',
    'Take orders',
    'Members order and pay with M-Pesa; you prepare it for pickup or delivery.',
  ],
  [
    'diamond-outline',
    'Diamond offers',
    'Give members a price they unlock with the diamonds they earn.',
  ],
];

/**
 * Shown in this order, each with a checkmark. The line itself is the React key, so every
 * requirement needs its own wording.
 */
const REQUIREMENTS = [
  'Your ID or passport',
  'Business phone and location',
  'County business permit and KRA PIN certificate',
  'Proof of business address, such as a bill or lease',
  'An M-Pesa number to be paid on',
];

/** What a shop can do here, and what to have at hand for the application. */
export const Overview = () => (
  <>
    <Heading level={1} style={type.h1}>
      Become a Merchant
    </Heading>
    <Text style={styles.sub}>Reach members near you, take orders and run Diamond offers.</Text>
    <Card tone="good" style={styles.shop}>
      <Icon name="storefront" size={44} color={c.green} />
      <View style={styles.words}>
        <Text style={type.h3}>Your shop, on Brivano</Text>
        <Text style={styles.text}>Set up once. We review it, then you choose what to publish.</Text>
        <View style={styles.free}>
          <Text style={styles.freeWord}>Free to apply</Text>
        </View>
      </View>
    </Card>
    {BENEFITS.map(([icon, title, text]) => (
      <Row key={title} style={styles.benefit}>
        <IconDisc icon={icon} />
        <View style={styles.words}>
          <Text style={type.h3}>{title}</Text>
          <Text style={styles.text}>{text}</Text>
        </View>
      </Row>
    ))}
    <Card tone="warn" style={styles.ready}>
      <Text style={type.h3}>Have these ready</Text>
      {REQUIREMENTS.map((line) => (
        <Row key={line} style={styles.line}>
          <Icon name="checkmark" size={18} color={c.goldDark} />
          <Text style={styles.lineText}>{line}</Text>
        </Row>
      ))}
    </Card>
    <Row style={styles.line}>
      <Icon name="time-outline" size={18} color={c.muted} />
      <Text style={[type.small, styles.words]}>
        About 15 minutes. Your progress is saved as you go.
      </Text>
    </Row>
  </>
);

/**
 * flex: 1 in "words" and "lineText" makes long text wrap beside its icon instead of pushing past
 * the edge. Where a shared text style is spread, it comes first so that the properties after it
 * win. alignSelf keeps the "Free to apply" badge as narrow as its text instead of stretching
 * across the card.
 */
const styles = StyleSheet.create({
  sub: { ...type.small, marginTop: 4, marginBottom: space.md, lineHeight: 19 },
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1, gap: 2 },
  text: { ...type.body, lineHeight: 20, color: c.textSoft },
  free: {
    alignSelf: 'flex-start',
    marginTop: space.sm,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  freeWord: { fontSize: 12, fontWeight: '700', color: c.greenDark },
  benefit: { gap: 12, paddingVertical: space.sm },
  ready: { gap: space.sm, marginTop: space.md },
  line: { gap: space.sm },
  lineText: { ...type.body, flex: 1 },
});
