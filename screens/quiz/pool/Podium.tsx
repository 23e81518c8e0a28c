/*
 * Draws the top of a pool's ranking as steps of different heights. It goes through a fixed list of
 * steps and picks the entry for each rank, so the entries must already be sorted, with the winner
 * first. Steps without an entry are left out.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { type PoolEntry, prizeText } from '@/member-frame/data/pools';
import { FitText } from '@/platform/FitText';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';

/**
 * The order is that on the screen, from left to right, so the second place comes first. `height`
 * belongs to the bar, and `size` to the initials above it.
 */
const STEPS = [
  { rank: 2, name: '2nd', height: 54, size: 46 },
  { rank: 1, name: '1st', height: 74, size: 60 },
  { rank: 3, name: '3rd', height: 42, size: 46 },
];

/** The first three, with the winner in the middle. Hidden if there is only one. */
export function Podium({ entries }: { entries: readonly PoolEntry[] }) {
  if (entries.length < 2) return null;
  return (
    <View style={styles.podium}>
      {STEPS.map(({ rank, name, height, size }) => {
        // Ranks start at 1 and the array at 0: rank 2 reads `entries[1]`. With two entries, rank 3
        // finds nothing and its step is skipped.
        const entry = entries[rank - 1];
        if (!entry) return null;
        const isFirst = rank === 1;
        // `||` also catches an empty text, so a nameless entry shows "2nd", for example.
        const winner = firstWord(entry.name) || name;
        const prize = prizeText(entry.prize);
        return (
          <View
            key={rank}
            accessible
            aria-label={`${name}: ${winner}, ${prize}`}
            style={styles.step}
          >
            {isFirst && <Text style={styles.crown}>👑</Text>}
            <View style={[styles.circle, isFirst && styles.golden]}>
              <Initials name={winner} size={size} />
            </View>
            <FitText size={14} style={styles.name}>
              {winner}
            </FitText>
            <View style={[styles.bar, { height }, isFirst && styles.first]}>
              <Text allowFontScaling={false} style={styles.place}>
                {rank}
              </Text>
            </View>
            <Text style={styles.prize}>{prize}</Text>
          </View>
        );
      })}
    </View>
  );
}

/**
 * Splits at spaces, so a name that starts with one gives an empty text.
 */
export const firstWord = (name: string): string => name.split(' ')[0] ?? '';

const styles = StyleSheet.create({
  podium: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'center',
    gap: 10,
    marginVertical: space.lg,
  },
  step: { flex: 1, maxWidth: 120, alignItems: 'center' },
  crown: { fontSize: 24 },
  circle: { borderWidth: 3, borderColor: colors.border, borderRadius: 40 },
  golden: { borderColor: colors.gold },
  name: { marginVertical: 6, fontWeight: '700', textAlign: 'center', color: colors.text1 },
  bar: {
    alignItems: 'center',
    justifyContent: 'center',
    width: '100%',
    borderTopLeftRadius: radius.sm,
    borderTopRightRadius: radius.sm,
    backgroundColor: colors.bg3,
  },
  first: { backgroundColor: colors.gold },
  place: mintType.h1,
  prize: { marginTop: 4, fontSize: 15, fontWeight: '800', color: colors.greenVal },
});
