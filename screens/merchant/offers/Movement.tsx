/*
 * Turns an entry of the offer balance's history into a row: what happened and for which offer, the
 * facts in small print below, and the signed number of diamonds on the right.
 */
import { StyleSheet, Text, View } from 'react-native';
import { dayAndTime } from '@/member-frame/kit/portal';
import type { OfferBalance } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';

type Entry = OfferBalance['history'][number];

/**
 * The value type includes undefined because a kind may have no entry here; the row then shows the
 * offer's name alone.
 */
const KINDS: Readonly<Record<string, string | undefined>> = {
  gift: 'Brivano launch gift',
  topup: 'Top-up',
  redemption: 'Redemption',
  reversal: 'Reversed redemption',
  adjustment: 'Adjustment',
};

/** One line of the history of the offer balance. */
export function Movement({ entry }: { entry: Entry }) {
  const { kind, diamonds, offer } = entry;
  // Zero counts as a gain: 0 is shown as "+0" and −20 as "−20". The sign is written separately,
  // hence Math.abs below.
  const isGain = diamonds >= 0;
  return (
    <View accessible style={styles.row}>
      <View style={styles.words}>
        <Text style={type.body}>{[lookUp(KINDS, kind), offer].filter(Boolean).join(' · ')}</Text>
        <Text style={type.small}>{factsOf(entry)}</Text>
      </View>
      <Text style={[styles.diamonds, isGain && styles.gain]}>
        {`${isGain ? '+' : '−'}${formatWhole(Math.abs(diamonds))}`}
      </Text>
    </View>
  );
}

/**
 * Parts that come out false are filtered out before joining, so a finished entry with an amount of
 * 0 shows just its day and time.
 */
function factsOf({ at, amountKes, method, state }: Entry): string {
  const source = method === 'earnings' ? 'from earnings' : 'by M-Pesa';
  const stateText = state === 'pending' ? 'waiting for M-Pesa' : 'not paid';
  return [
    dayAndTime(at),
    amountKes !== 0 && `${shillings(amountKes)} ${source}`,
    state !== 'done' && stateText,
  ]
    .filter(Boolean)
    .join(' · ');
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  words: { flex: 1, gap: 2 },
  diamonds: { ...type.h3 },
  gain: { color: c.greenDark },
});
