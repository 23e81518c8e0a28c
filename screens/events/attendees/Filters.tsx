/*
 * Renders two controls for a list of attendees: chips that choose a filter and a button that
 * switches the order. It keeps no state of its own. The chosen values come in as props and a press
 * reports the wanted value through onFilter or onOrder, so the controls change once the parent
 * passes new props.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { EventAttendees } from '@/member-frame/data/events';
import { Chips } from '@/member-frame/kit/Chips';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, space } from '@/theme/tokens';
import { countOf, FILTERS, type Filter, type Order } from './list';

interface FiltersProps {
  people: EventAttendees;
  filter: Filter;
  onFilter: (filter: Filter) => void;
  order: Order;
  onOrder: (order: Order) => void;
}

/**
 * The chip labels use countOf, so they show the server's totals, not the lengths of the lists:
 * totals of 15 and 5 give "All (20)", "Going (15)" and "Interested (5)".
 */
export function Filters({ people, filter, onFilter, order, onOrder }: FiltersProps) {
  const isRecent = order === 'recent';
  return (
    <View style={styles.row}>
      <View style={styles.chips}>
        <Chips
          value={filter}
          options={FILTERS.map((key) => ({ key, label: `${key} (${countOf(people, key)})` }))}
          onChange={onFilter}
        />
      </View>
      <Touch
        role="button"
        aria-label={`Sorted by ${isRecent ? 'most recent' : 'name'}. Change.`}
        hitSlop={6}
        onPress={() => onOrder(isRecent ? 'name' : 'recent')}
        style={styles.order}
      >
        <Text style={styles.label}>{isRecent ? 'Most Recent' : 'A–Z'}</Text>
        <Icon name="swap-vertical" size={16} color={c.green} />
      </Touch>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  chips: { flex: 1 },
  order: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 40 },
  label: { fontSize: 13, fontWeight: '700', color: c.green },
});
