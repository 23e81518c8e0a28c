/*
 * Shows three fixed cards of advice beside or below the shop: what each currency is for, how to
 * earn instead of buy, and what purchases don't affect. It loads nothing and keeps no state. The
 * parent chooses the layout through `isWide` and handles the link to a quiz.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { Touch } from '@/platform/Touch';
import { colors } from '@/theme/colors';
import { c } from '@/theme/tokens';

/**
 * The rates and periods are plain text and aren't computed from anything, so they have to be
 * edited by hand when the terms change. The 30 days for bonus diamonds are also stated in `Hero`,
 * and both places must agree. Each name serves as a React key and has to be unique.
 */
const CURRENCIES = [
  {
    name: 'Diamonds',
    dot: c.blue,
    text: 'Bought or earned. Open task applications and unlock discounts at local merchants (100 diamonds = KSh 130 off). You can exchange 1,000 for $10.',
  },
  {
    name: 'Bonus diamonds',
    dot: colors.gold,
    text: 'From gifts, streaks and referrals. Buy cosmetics only, and expire 30 days after you get them. Never cash.',
  },
  {
    name: 'Silver',
    dot: '#9CA3AF',
    text: 'Practice only. Free quizzes pay Silver, so a free round cannot pay out.',
  },
];

/** Shown on the right of a wide screen, otherwise at the bottom. */
export function Side({ isWide, onPlay }: { isWide: boolean; onPlay: () => void }) {
  // The width isn't measured here, so the parent's layout and `isWide` must agree. When it is
  // false no width is set, and the cards take the room they are given.
  return (
    <View style={isWide && styles.wide}>
      <Card>
        <Heading style={styles.caps}>THREE CURRENCIES</Heading>
        {CURRENCIES.map(({ name, dot, text }) => (
          <View key={name} style={styles.currency}>
            <View style={[styles.dot, { backgroundColor: dot }]} />
            <View style={styles.words}>
              <Text style={styles.name}>{name}</Text>
              <Text style={styles.text}>{text}</Text>
            </View>
          </View>
        ))}
      </Card>
      <Card>
        <Heading style={styles.title}>Earn instead of buy</Heading>
        <Text style={styles.text}>
          Every correct quiz answer earns one diamond, so everything priced in diamonds here can be
          earned by playing.
        </Text>
        <Touch role="link" hitSlop={8} onPress={onPlay}>
          <Text style={styles.link}>Play a quiz →</Text>
        </Touch>
      </Card>
      <Card>
        <Heading style={styles.title}>Nothing here affects a task</Heading>
        <Text style={styles.text}>
          Power-ups and cosmetics apply to quizzes only. Task pay, badge assessments and client
          reviews are untouched by anything you buy.
        </Text>
      </Card>
    </View>
  );
}

/**
 * The fixed width applies only beside the shop. The dot's radius is half its size, which makes it
 * a circle, and its top margin lowers it towards the middle of the name's first line.
 */
const styles = StyleSheet.create({
  wide: { width: 340 },
  caps: { fontSize: 12, fontWeight: '700', letterSpacing: 1, color: colors.text2 },
  currency: { flexDirection: 'row', gap: 10, marginTop: 12 },
  dot: { width: 10, height: 10, marginTop: 5, borderRadius: 5 },
  words: { flex: 1 },
  name: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  title: { marginBottom: 4, fontSize: 15, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 13, lineHeight: 19, color: colors.text2 },
  link: { paddingTop: 10, fontSize: 14, fontWeight: '700', color: colors.greenVal },
});
