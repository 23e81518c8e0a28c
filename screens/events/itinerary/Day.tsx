/*
 * Draws one day of an event's itinerary: a header with the label, date and theme, then one row per
 * item. Day tells each row whether it is the last, and Entry uses that to end the vertical line
 * that runs between the times. A missing date, theme, description or picture leaves out its
 * element.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { EventDay, EventDayItem } from '@/member-frame/data/events';
import { Disc } from '@/member-frame/kit/Disc';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon, iconNamed } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';

/**
 * Items are neither sorted nor filtered here, so the caller's order is the order on screen. An
 * empty list leaves just the header.
 */
export function Day({ day: { label, date, theme, items } }: { day: EventDay }) {
  return (
    <View>
      <View style={styles.head}>
        <View style={styles.grow}>
          <Heading style={styles.title}>{label}</Heading>
          {date ? <Text style={type.small}>{date}</Text> : null}
        </View>
        {theme ? (
          <Text numberOfLines={1} style={styles.theme}>
            {theme}
          </Text>
        ) : null}
      </View>
      {items.map((item, index) => (
        <Entry key={item.id} item={item} last={index === items.length - 1} />
      ))}
    </View>
  );
}

/**
 * With three items, the rows at index 0 and 1 draw a rail under their time and the row at index 2
 * draws none, so the line stops at the last entry.
 */
function Entry({ item, last }: { item: EventDayItem; last: boolean }) {
  // The icon is a name that comes with the data. If iconNamed finds nothing for it, the row shows
  // a plain circle instead.
  const { time, title, description, icon, image } = item;
  return (
    <View style={styles.entry}>
      <View style={styles.times}>
        <Text style={styles.time}>{time}</Text>
        {!last && <View testID="rail" style={styles.rail} />}
      </View>
      <Disc size={34}>
        <Icon name={iconNamed(icon) ?? 'ellipse-outline'} size={17} color={c.greenDark} />
      </Disc>
      <View style={styles.grow}>
        <Text style={styles.what}>{title}</Text>
        {description ? <Text style={styles.about}>{description}</Text> : null}
      </View>
      {image ? <Picture source={mediaSource(image)} style={styles.photo} /> : null}
    </View>
  );
}

/**
 * The entry aligns its children to the top, so the times column needs its own stretch: without it
 * the rail could not grow to the row's height and would stay at its minimum of 14. The fixed width
 * of 60 keeps the discs of all rows in one line, however long a time is.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    marginBottom: space.md,
  },
  title: { fontSize: 21, fontWeight: '800', color: c.text },
  theme: {
    maxWidth: '50%',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
    color: c.greenDark,
    backgroundColor: c.greenSoft,
  },
  entry: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm, minHeight: 62 },
  times: { width: 60, alignItems: 'center', alignSelf: 'stretch' },
  time: { paddingTop: 8, fontSize: 13, fontWeight: '700', textAlign: 'center', color: c.text },
  rail: { flex: 1, width: 2, minHeight: 14, marginTop: 5, backgroundColor: c.greenCircle },
  what: { paddingTop: 7, fontSize: 15, lineHeight: 20, fontWeight: '700', color: c.text },
  about: { marginTop: 2, marginBottom: 12, fontSize: 13, lineHeight: 19, color: c.muted },
  photo: { width: 44, height: 44, borderRadius: radius.sm },
});
