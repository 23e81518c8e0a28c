/*
 * Renders the confirmation sheet for a boost. Its amounts come from the quote passed in, and it
 * splits the cost into Gold and Diamonds itself, using Gold first. It buys nothing: the buttons
 * call back to the parent, which controls `open` and `busy`.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button, Sheet } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { c, space, type } from '@/theme/tokens';
import type { BoostQuote } from './boosts';

interface ConfirmProps {
  open: boolean;
  quote: BoostQuote;
  /**
   * Passed to the activate button alone; the "Not now" button stays as it is.
   */
  busy: boolean;
  onActivate: () => void;
  onClose: () => void;
}

/** Shows what a boost costs, before the member buys it. */
export function Confirm({ open, quote, busy, onActivate, onClose }: ConfirmProps) {
  const { cost, gold, payable, placement, hours } = quote;
  // Gold pays as much as it can, up to the cost. A cost of 100 with 30 Gold gives 30 from Gold and
  // 70 from Diamonds. With 150 Gold it gives 100 and 0, and the Diamonds row is left out.
  const fromGold = Math.min(gold, cost);
  const fromDiamonds = Math.max(0, cost - fromGold);
  return (
    <Sheet open={open} onClose={onClose} title="Confirm your boost" maxHeight="90%">
      <ScrollView style={styles.body}>
        <ValueRow label="Cost" value={cost} strong />
        <View style={styles.parts}>
          {fromGold > 0 && <ValueRow label="from Gold" value={fromGold} />}
          {fromDiamonds > 0 && <ValueRow label="from Diamonds" value={fromDiamonds} />}
        </View>
        <View style={styles.part}>
          <ValueRow label="You hold now" value={payable} />
          <ValueRow
            label="After this boost"
            value={Math.max(0, payable - cost)}
            color={c.greenDark}
          />
        </View>
        <View style={styles.part}>
          <ValueRow label="Placement" value={placement} />
          <ValueRow label="Duration" value={`${hours} hours`} />
        </View>
        <Text style={styles.fine}>
          A boost cannot be paid for with cash earnings, and it is not refunded if you cancel early.
        </Text>
      </ScrollView>
      <Button
        title="Activate boost"
        accessibilityLabel={`Activate boost now for ${cost}`}
        busy={busy}
        onPress={onActivate}
      />
      <Button title="Not now" variant="secondary" onPress={onClose} style={styles.later} />
    </Sheet>
  );
}

/**
 * `body` doesn't grow but may shrink, so long content scrolls inside it while the buttons, which
 * sit outside the scroll view, stay in place.
 */
const styles = StyleSheet.create({
  body: { flexGrow: 0, flexShrink: 1 },
  parts: { paddingLeft: space.md },
  part: {
    marginTop: space.sm,
    paddingTop: space.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
  fine: { ...type.small, marginVertical: space.md, lineHeight: 18 },
  later: { marginTop: space.sm },
});
