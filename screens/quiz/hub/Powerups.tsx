import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type PowerupStock, spendPowerup } from '../../../member-frame/data/powerups';
import { tellFailure } from '../../../member-frame/kit/tellFailure';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { colors } from '../../../theme/colors';
import { radius, space } from '../../../theme/tokens';
import { spaced } from '../../../utils/counting';
import { Refused } from '../../../utils/reply';

const SIGNS: Record<string, string> = { life: '❤️', freeze: '❄️', skip: '⏩', fifty_fifty: '🎯' };

interface PowerupsProps {
  stock: readonly PowerupStock[];
  /** By code. */
  used: Readonly<Record<string, number>>;
  configId: number;
  /** Of the question on show, from 0. */
  place: number;
  onUsed: (code: string) => void;
  /** Leaves the question on show. */
  onSkip: () => void;
}

/** What the member owns for this round; each works once in it. */
export function Powerups({ stock, used, configId, place, onUsed, onSkip }: PowerupsProps) {
  const using = useAction(
    async (code: string, skip: () => void) => {
      try {
        return { code, skip, told: await spendPowerup(code, configId, place) };
      } catch (error) {
        // A lost answer stays silent: the clock runs, and asking again takes no second one.
        if (error instanceof Refused) tellFailure('Error', error);
        throw error;
      }
    },
    {
      done({ code, skip, told }) {
        onUsed(code);
        if (code === 'skip') skip();
        bvAlert(told);
      },
    },
  );
  const shown = stock.filter(({ code, quantity }) => quantity > 0 || code in used);
  if (shown.length === 0) return null;
  return (
    <View style={styles.bar}>
      {shown.map(({ code, quantity }) => {
        const isUsed = code in used;
        return (
          <Pressable
            key={code}
            role="button"
            aria-label={`Use ${spaced(code)}, ${quantity} left`}
            aria-disabled={isUsed}
            disabled={isUsed}
            onPress={() => using.run(code, onSkip)}
            style={({ pressed }) => [styles.powerup, (isUsed || pressed) && styles.dimmed]}
          >
            <Text style={styles.sign}>{SIGNS[code] ?? '⚡'}</Text>
            <Text style={styles.count}>{quantity}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: space.md },
  powerup: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minWidth: 58,
    minHeight: 44,
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.pill,
    backgroundColor: colors.bg1,
  },
  dimmed: { opacity: 0.4 },
  sign: { fontSize: 17 },
  count: { fontSize: 15, fontWeight: '700', color: colors.text1 },
});
