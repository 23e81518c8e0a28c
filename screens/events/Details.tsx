/*
 * Shows the facts of an event as rows in a card, each with an icon, a label and a value. The
 * location also has a link that searches for the same text that is displayed, first in a maps app
 * and then on the web. A row is drawn for the host only if there is a name.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type EventInfo, placeOf } from '@/member-frame/data/events';
import { openOutside } from '@/member-frame/kit/openOutside';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import { MAPS_SEARCH } from '@/platform/settings';
import { Touch } from '@/platform/Touch';
import { c, radius, space } from '@/theme/tokens';

/** Lists the date, place and other details of an event. */
export function Details({ event }: { event: EventInfo }) {
  const { when, hostName, going, interested } = event;
  // Used both as the visible value and as the search text, so the map looks for what the member
  // reads.
  const place = placeOf(event);
  return (
    <View style={styles.card}>
      <Row first icon="calendar-outline" label="Date" value={when} />
      <Row icon="location-outline" label="Location" value={place}>
        <Touch
          role="button"
          aria-label="View map"
          hitSlop={12}
          onPress={() => void openMap(place)}
          style={styles.link}
        >
          <Text style={styles.linkLabel}>View map</Text>
          <Icon name="chevron-forward" size={14} color={c.green} />
        </Touch>
      </Row>
      {hostName ? <Row icon="person-outline" label="Host" value={hostName} /> : null}
      <Row
        icon="people-outline"
        label="Going"
        value={`${going} going · ${interested} interested`}
      />
    </View>
  );
}

interface RowProps {
  icon: IconName;
  label: string;
  value: string;
  /**
   * The first row has no line above it, as the card's border is already there.
   */
  first?: boolean;
  /**
   * Placed after the value, and wrapped below it when the row is too narrow.
   */
  children?: React.ReactNode;
}

function Row({ icon, label, value, first, children }: RowProps) {
  return (
    <View style={[styles.row, !first && styles.next]}>
      <Icon name={icon} size={18} color={c.green} />
      <View style={styles.label}>
        <FitText size={14} style={styles.name}>
          {label}
        </FitText>
      </View>
      <View style={styles.rest}>
        <Text style={styles.value}>{value}</Text>
        {children}
      </View>
    </View>
  );
}

/** Opens the place in the phone's maps app, or in a browser if there is none. */
async function openMap(place: string): Promise<void> {
  // Without this, a place such as "Bar & Grill" would end at the "&", and the rest would be read
  // as another parameter. It becomes "Bar%20%26%20Grill".
  const query = encodeURIComponent(place);
  // The coordinates 0,0 are a placeholder in this kind of address: the maps app searches for `q`
  // instead. No error text is passed here, because a failure leads to the second attempt.
  if (await openOutside(`geo:0,0?q=${query}`)) return;
  // The last attempt, so this one carries the text for the member.
  await openOutside(`${MAPS_SEARCH}?api=1&query=${query}`, {
    title: 'Could not open maps',
    message: 'No maps app is available on this device.',
  });
}

/**
 * The fixed width of `label` makes the values of all rows start at the same place. `value` asks
 * for at least 120 before the link has to wrap.
 */
const styles = StyleSheet.create({
  card: {
    paddingHorizontal: space.md,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.card,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm, paddingVertical: 13 },
  next: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: c.border },
  label: { width: 66 },
  name: { color: c.muted },
  // On a narrow phone, the link wraps below the value.
  rest: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  value: {
    flexGrow: 1,
    flexBasis: 120,
    fontSize: 14,
    lineHeight: 19,
    fontWeight: '600',
    color: c.text,
  },
  link: { flexDirection: 'row', alignItems: 'center' },
  linkLabel: { fontSize: 13, fontWeight: '700', color: c.green },
});
