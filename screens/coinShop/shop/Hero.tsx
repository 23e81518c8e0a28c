/*
 * Shows the member's three balances under a heading with a link that explains them. The figures
 * come from one table, whose keys pick the amounts out of `balance`. They stand side by side if
 * there is room and are stacked otherwise, with the dividing lines turned to match.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Gem } from '@/member-frame/kit/Gem';
import { Heading } from '@/member-frame/kit/Heading';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { FitText } from '@/platform/FitText';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import type { Balance } from '@/services/balance';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';

/**
 * The room that the three figures need to stand next to each other.
 */
const BESIDE_FROM = 340;
const PALE = '#E3F1E9';

/**
 * `amountKey` must name a field of `Balance`, and `as const` lets the compiler check that. An
 * entry with a `color` gets the layers icon in that colour. One without it, like the diamonds,
 * gets the gem, so adding a colour also changes the symbol.
 */
const FIGURES = [
  { amountKey: 'diamonds', label: 'Diamonds', line: 'Open task applications' },
  {
    amountKey: 'gold',
    label: 'Bonus',
    line: 'Buy cosmetics. Expire after 30 days.',
    color: colors.gold,
  },
  {
    amountKey: 'silver',
    label: 'Silver',
    line: 'Practice currency. Free quizzes pay silver.',
    color: PALE,
  },
] as const;

interface HeroProps {
  balance: Balance;
  onExplain: () => void;
}

/** Shows the member's balances above each tab. */
export function Hero({ balance, onExplain }: HeroProps) {
  // Decides the layout and the dividers together: a line on the left of a column, or above a
  // stacked figure. The first figure has none in either case.
  const isBeside = useHasRoom(BESIDE_FROM);
  return (
    <View style={styles.hero}>
      <View style={styles.head}>
        <Heading style={styles.title}>Your rewards</Heading>
        <Touch role="link" hitSlop={10} onPress={onExplain}>
          <Text style={styles.link}>How rewards work →</Text>
        </Touch>
      </View>
      <View style={isBeside && styles.beside}>
        {FIGURES.map(({ amountKey, label, line, ...iconProps }, index) => {
          // A dash stands for a balance that hasn't loaded, because a 0 would tell the member that
          // they have nothing. The same text goes into the label for screen readers, which reads,
          // for example, “Diamonds: —”.
          const amount = balance.hasLoadedCoins ? formatCount(balance[amountKey]) : '—';
          return (
            <View
              key={amountKey}
              accessible
              aria-label={`${label}: ${amount}. ${line}`}
              style={[
                isBeside ? styles.figure : styles.stacked,
                index > 0 && (isBeside ? styles.ruled : styles.under),
              ]}
            >
              <View style={styles.sign}>
                {'color' in iconProps ? (
                  <Icon name="layers" size={17} color={iconProps.color} />
                ) : (
                  <Gem size={17} color={colors.btnInk} style={styles.gem} />
                )}
              </View>
              <FitText size={22} style={styles.amount}>
                {amount}
              </FitText>
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.line}>{line}</Text>
            </View>
          );
        })}
      </View>
    </View>
  );
}

/**
 * `sign` has a fixed height, so the amounts line up whichever symbol is above them. `minWidth: 0`
 * lets a column become narrower than its content, so a long amount can't push the others aside.
 */
const styles = StyleSheet.create({
  hero: {
    marginBottom: space.lg,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.btnBg,
  },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: space.md,
    marginBottom: space.md,
  },
  title: { fontSize: 17, fontWeight: '800', color: colors.btnInk },
  link: { paddingVertical: 4, fontSize: 13, fontWeight: '700', color: colors.btnInk },
  beside: { flexDirection: 'row' },
  figure: { flex: 1, minWidth: 0, paddingHorizontal: 8 },
  stacked: { paddingVertical: 10 },
  ruled: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: colors.mint },
  under: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.mint },
  sign: { height: 20, justifyContent: 'center' },
  gem: { alignSelf: 'flex-start' },
  amount: { marginTop: 4, fontWeight: '800', color: colors.btnInk },
  label: { fontSize: 13, fontWeight: '700', color: colors.btnInk },
  line: { marginTop: 2, fontSize: 12, lineHeight: 16, color: PALE },
});
