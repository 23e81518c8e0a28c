/*
 * Draws the heading row above a list of shops, and two cards that explain why a filter or sort
 * order has nothing to show. All three are plain views without state: a press only calls the
 * callback that was passed in, so the caller owns the filters and the switch to browsing.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

interface ResultsHeadProps {
  title: string;
  /** The number of results, or 0 until they have loaded. */
  count: number;
  /**
   * Only adds the words "nearest first" after the count. Nothing is sorted here, so the caller
   * must pass true only for a list that is already in that order.
   */
  isByDistance: boolean;
  /**
   * The Clear button exists only while this is set, so leave it out when there is nothing to
   * clear.
   */
  onClear?: () => void;
}

/**
 * The comparison `count > 0` also keeps a bare 0 from being rendered outside a Text, which React
 * Native rejects.
 */
export function ResultsHead({ title, count, isByDistance, onClear }: ResultsHeadProps) {
  return (
    <View style={styles.head}>
      <Heading style={styles.title}>{title}</Heading>
      {onClear && (
        <Touch role="button" hitSlop={12} onPress={onClear}>
          <Text style={styles.clear}>Clear</Text>
        </Touch>
      )}
      {count > 0 && (
        <Text style={type.small}>
          {pluralize(count, 'merchant')}
          {isByDistance && ' · nearest first'}
        </Text>
      )}
    </View>
  );
}

export function LocationOff({ onBrowse }: { onBrowse: () => void }) {
  return (
    <Card style={styles.card}>
      <Text style={type.h3}>Location is off</Text>
      <Text style={type.small}>
        We cannot sort by distance without location. Browse by category instead — every merchant is
        still listed.
      </Text>
      <Button title="Browse all" variant="secondary" onPress={onBrowse} />
    </Card>
  );
}

export function NoDeals({ onClear }: { onClear: () => void }) {
  return (
    <Card style={styles.card}>
      <Text style={type.h3}>No live offers right now.</Text>
      <Text style={type.small}>Every merchant is still listed — clear the filter to see them.</Text>
      <Button title="Clear filters" variant="secondary" onPress={onClear} />
    </Card>
  );
}

const styles = StyleSheet.create({
  // On one line if there is room.
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    columnGap: space.sm,
    marginBottom: 8,
  },
  title: { ...type.h3, flexGrow: 1 },
  clear: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  card: { gap: space.sm },
});
