/*
 * Draws the part of the offer form that holds the number of redemptions, the start and the end. It
 * keeps no state: values come in through `entries`, and an edit goes out through `onChange` as a
 * partial change that the parent has to merge and pass back. The start fields are there only for a
 * later start, and the savings row depends on a quote that the parent supplies.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/portal';
import type { OfferQuote } from '@/screens/merchant/calls';
import { Choice, MomentFields } from '@/screens/merchant/kit';
import { dayIn } from '@/screens/merchant/moments';
import { shillings } from '@/screens/merchant/texts';
import { c, radius, type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { onlyDigits } from '@/utils/typed';
import type { Entries } from './entries';

interface LimitsProps {
  entries: Entries;
  /**
   * Without a quote, or with savings of 0, the savings row is left out and the rest of the card
   * stays usable.
   */
  quote?: OfferQuote;
  /**
   * Gets just the fields that changed, so it must be merged into the entries and not replace them.
   */
  onChange: (changes: Partial<Entries>) => void;
}

/** How often an offer can be used, and from when to when. */
export function Limits({ entries, quote, onChange }: LimitsProps) {
  // Choosing "Start now" sends `isLater: false` alone. A start day and time typed before are not
  // cleared here, so whoever reads the entries has to look at `isLater` first.
  const { most, isLater, startDay, startTime, endDay } = entries;
  return (
    <Card>
      <Heading style={styles.title}>Limits & schedule</Heading>
      <Field
        label="Maximum redemptions"
        required
        keyboardType="number-pad"
        value={most}
        onChangeText={(typed) => onChange({ most: onlyDigits(typed) })}
        placeholder="e.g. 50"
      />
      <View role="radiogroup" aria-label="Start" style={styles.starts}>
        <Choice
          title="Start now"
          sub="Your offer is published immediately."
          selected={!isLater}
          onPress={() => onChange({ isLater: false })}
        />
        <Choice
          title="Schedule start"
          sub="Choose a future date and time."
          selected={isLater}
          onPress={() => onChange({ isLater: true })}
        />
      </View>
      {isLater && (
        <MomentFields
          label="Start date"
          name="Start"
          day={startDay}
          time={startTime}
          onDay={(typed) => onChange({ startDay: typed })}
          onTime={(typed) => onChange({ startTime: typed })}
        />
      )}
      <Field
        label="End date (YYYY-MM-DD)"
        aria-label="End date"
        required
        value={endDay}
        onChangeText={(typed) => onChange({ endDay: typed })}
        maxLength={10}
        placeholder={dayIn(14)}
      />
      {quote && quote.maxSavingsKes > 0 && (
        <Row style={styles.savings}>
          <View style={styles.words}>
            <Text style={styles.name}>Maximum customer savings</Text>
            <Text style={type.small}>
              {`If all ${quote.maxRedemptions} redemptions are used · ${formatWhole(quote.diamondsBudget)} diamonds`}
            </Text>
          </View>
          <Text style={type.h3}>{shillings(quote.maxSavingsKes)}</Text>
        </Row>
      )}
    </Card>
  );
}

/**
 * The words start from a width of 150 and grow, so on a narrow card the amount wraps below them
 * instead of squeezing them.
 */
const styles = StyleSheet.create({
  title: { ...type.h3, marginBottom: 10 },
  starts: { gap: 8, marginBottom: 10 },
  savings: {
    flexWrap: 'wrap',
    gap: 10,
    marginTop: 4,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.orangeSoft,
  },
  words: { flexGrow: 1, flexBasis: 150, gap: 2 },
  name: { ...type.body, fontWeight: '700' },
});
