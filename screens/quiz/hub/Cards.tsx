/*
 * Draws the two kinds of category card that the quiz hub lists. Both take the same props, work out
 * a fee from the category and the price filter with cardFeeOf, and pass that fee on when tapped.
 * QuizCard stresses difficulty and size, while BrowseCard stresses the price range and the highest
 * prize. Neither keeps state, so a changed filter shows as soon as the parent renders again.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Progress } from '@/member-frame/kit';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { colors, mintType } from '@/theme/colors';
import { type HexColor, readableInk, tintOf } from '@/theme/palettes';
import { radius, space } from '@/theme/tokens';
import { formatWhole, useMoney } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import { pluralize, withSpaces } from '@/utils/pluralize';
import { diamondsForFee } from '@/utils/quizPay';
import { cardFeeOf, groupOf, type HubCategory, paidTiers } from './categories';

interface CardProps {
  category: HubCategory;
  /** The price filter that is set. */
  priceFilter: string;
  /** Called with the entry fee that the card shows. */
  onOpen: (category: HubCategory, fee: number) => void;
}

/**
 * Keyed by the difficulty codes of the categories. The percentage fills the difficulty bar in
 * steps of 25. The colours have to be hex values, because readableInk and tintOf derive the ink
 * and background of the tag from them.
 */
const LEVELS: Record<string, { color: HexColor; percent: number }> = {
  easy: { color: colors.greenVal, percent: 25 },
  medium: { color: colors.goldVal, percent: 50 },
  hard: { color: colors.red, percent: 75 },
  very_hard: { color: '#7F1D1D', percent: 100 },
};
/**
 * For a difficulty that LEVELS does not know: the tag still shows its name, over a full green bar.
 */
const OTHER_LEVEL = { color: colors.greenVal, percent: 100 };

export function QuizCard({ category, priceFilter, onOpen }: CardProps) {
  const { fmtShort } = useMoney();
  const { name, code, difficulty, quizCount, tiers } = category;
  const fee = cardFeeOf(category, priceFilter);
  const cost = fee > 0 ? fmtShort(fee) : 'Free';
  // Null if the difficulty is missing or 'mixed'. The card then has no tag and no bar, and its
  // accessibility label leaves the difficulty out.
  const level =
    difficulty && difficulty !== 'mixed' ? (lookUp(LEVELS, difficulty) ?? OTHER_LEVEL) : null;
  // A category without a quiz count shows its number of tiers instead, so the card never says '0
  // tests'.
  const sizeText =
    quizCount > 0 ? `${formatWhole(quizCount)} tests` : pluralize(tiers.length, 'tier');
  return (
    <Card
      onPress={() => onOpen(category, fee)}
      accessibilityLabel={`${name}, ${level ? `${withSpaces(difficulty)}, ` : ''}${cost}`}
    >
      <View style={styles.line}>
        {level && (
          <Text
            style={[
              styles.tag,
              { color: readableInk(level.color), backgroundColor: tintOf(level.color) },
            ]}
          >
            {withSpaces(difficulty).toUpperCase()}
          </Text>
        )}
        <Text style={[styles.group, styles.grow]}>{groupOf(code).toUpperCase()}</Text>
        {quizCount > 0 && <Text style={styles.small}>{`${quizCount} Q`}</Text>}
      </View>
      <Text style={styles.name}>{name}</Text>
      <Text style={styles.small}>{`10 questions · ${sizeText}`}</Text>
      {level && (
        <View style={styles.level}>
          <Progress pct={level.percent} color={level.color} accessibilityLabel="Difficulty" />
        </View>
      )}
      <View style={styles.line}>
        <Text style={[styles.price, styles.grow]}>{cost}</Text>
        <PlayLabel isPaid={fee > 0} />
      </View>
    </Card>
  );
}

/** Twelve categories have their own letters and colour. */
const CATEGORY_BADGES: Record<string, readonly [letters: string, tint: HexColor]> = {
  general: ['GK', '#12703F'],
  sports: ['SP', '#1D4ED8'],
  food: ['FD', '#C2410C'],
  cars: ['CR', '#475569'],
  fashion: ['FS', '#BE185D'],
  kenya: ['KE', '#B91C1C'],
  movies: ['MV', '#6D28D9'],
  music: ['MU', '#0E7490'],
  religion: ['RE', '#A16207'],
  geography: ['GE', '#0F766E'],
  business: ['BA', '#4D7C0F'],
  health: ['HW', '#9F1239'],
};

export function BrowseCard({ category, priceFilter, onOpen }: CardProps) {
  const { fmtShort } = useMoney();
  // Only the badge depends on this. In a narrow space it is dropped to leave the width to the name
  // and the price.
  const hasRoom = useHasRoom(350);
  const { name, code, tiers } = category;
  // Other categories get the first two letters of their name and the green of 'general': a
  // category named 'History' shows 'HI'.
  const [letters, tint] = lookUp(CATEGORY_BADGES, code) ?? [
    name.slice(0, 2).toUpperCase(),
    '#12703F',
  ];
  // The 'free' filter hides the paid tiers, so even a category that has some is shown as 'Free'
  // and 'Pays Silver'.
  const paidFees = priceFilter === 'free' ? [] : paidTiers(category);
  const isPaid = paidFees.length > 0;
  const fee = cardFeeOf(category, priceFilter);
  // With tiers of 0.5, 1 and 2 dollars and the filter 'all', this is 0.5. Without paid tiers,
  // Math.min() of nothing is Infinity, which is why the next line tests isPaid before it formats
  // the amount.
  const lowestFee = priceFilter === 'all' ? Math.min(...paidFees) : fee;
  const cost = isPaid && lowestFee > 0 ? fmtShort(lowestFee) : 'Free';
  // Ten questions at the rate of the dearest tier: if diamondsForFee gives 4 for it, the card says
  // 'Up to 40 ◇'. The isPaid test also keeps the -Infinity of an empty Math.max out of the text.
  const prize = isPaid ? `Up to ${10 * diamondsForFee(Math.max(...paidFees))} ◇` : 'Pays Silver';
  return (
    <Card
      onPress={() => onOpen(category, fee)}
      accessibilityLabel={`${name}, ${cost}, ${prize}`}
      style={styles.browse}
    >
      {hasRoom && (
        <Text
          aria-hidden
          allowFontScaling={false}
          style={[styles.badge, { color: tint, backgroundColor: tintOf(tint) }]}
        >
          {letters}
        </Text>
      )}
      <View style={styles.grow}>
        <Text style={styles.browseName}>{name}</Text>
        <Text style={styles.small}>{`${pluralize(tiers.length, 'tier')} available`}</Text>
        <Text style={styles.prize}>{prize}</Text>
      </View>
      <View style={styles.side}>
        <Text style={styles.pill}>{cost}</Text>
        <PlayLabel isPaid={isPaid} />
      </View>
    </Card>
  );
}

/** Looks like a button, but the whole card can be tapped. */
function PlayLabel({ isPaid }: { isPaid: boolean }) {
  // The plain style has to come last, because it overrides both colours of the button style. For a
  // paid card the entry is false, which React Native skips.
  return <Text style={[styles.go, !isPaid && styles.plain]}>{isPaid ? 'Play' : 'Win Silver'}</Text>;
}

/**
 * The badge is a square of 44 by 44: its line height equals its width, which also centres the
 * letters vertically. Its text ignores the font scale of the phone, as larger letters would not
 * fit. The rounded Text styles hide their overflow because iOS would otherwise draw square
 * corners.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  grow: { flex: 1 },
  tag: {
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '800',
  },
  group: { fontSize: 11, fontWeight: '700', letterSpacing: 0.6, color: colors.text3 },
  small: { fontSize: 13, color: colors.text2 },
  name: { ...mintType.h3, marginTop: 8, marginBottom: 2 },
  level: { marginTop: 10 },
  price: mintType.h2,
  go: {
    marginTop: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 14,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  plain: { color: colors.greenVal, backgroundColor: colors.bg3 },
  browse: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  badge: {
    width: 44,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 15,
    lineHeight: 44,
    fontWeight: '800',
    textAlign: 'center',
  },
  browseName: mintType.name,
  prize: { marginTop: 2, fontSize: 13, fontWeight: '700', color: colors.goldVal },
  side: { alignItems: 'flex-end' },
  pill: { fontSize: 14, fontWeight: '700', color: colors.text1 },
});
