/*
 * Renders one event as a card: picture, title, a pill with the member's own answer, and lines for
 * time, place and attendance, above a row of buttons. Each button hands the event's id to
 * `onNavigate` together with the name of a page. The row loads nothing and holds no state, so what
 * it shows changes only with its props.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { type EventInfo, placeOf } from '@/member-frame/data/events';
import { Button, Card } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { IconLine } from './IconLine';

interface EventRowProps {
  event: EventInfo;
  /** The event is over, so the row links to its photos. */
  isPast: boolean;
  onNavigate: Navigate;
}

/** Shows one of the member's events, with buttons to its pages. */
export function EventRow({ event, isPast, onNavigate }: EventRowProps) {
  // `going` is the event's headcount, while `myState` is this member's own answer; the two are
  // shown in different places. IconLine draws nothing for an empty text, so an event without a
  // time or place just gets a shorter card.
  const { id, title, image, when, going, myState } = event;
  // Picks the pill's colour, icon and word together. Any state other than 'interested' is drawn as
  // the green tick with 'Going', so the row suits events that the member has answered and has no
  // look for an unanswered one.
  const isInterested = myState === 'interested';
  return (
    <Card style={styles.card}>
      <View style={styles.row}>
        <Picture source={mediaSource(image)} style={styles.photo} />
        <View style={styles.words}>
          <View style={styles.head}>
            <Text numberOfLines={3} style={styles.title}>
              {title}
            </Text>
            <View style={[styles.pill, isInterested && styles.blue]}>
              <Icon
                name={isInterested ? 'heart' : 'checkmark'}
                size={12}
                color={isInterested ? c.blue : c.greenDark}
              />
              <Text style={[styles.state, isInterested && styles.blueText]}>
                {isInterested ? 'Interested' : 'Going'}
              </Text>
            </View>
          </View>
          <IconLine icon="calendar-outline" text={when} />
          <IconLine icon="location-outline" text={placeOf(event)} />
          <IconLine icon="people-outline" text={`${going} going`} />
        </View>
      </View>
      <View style={styles.actions}>
        <Action
          title="View"
          label={`View ${title}`}
          onPress={() => onNavigate('community-event', { id })}
        />
        <Action
          title="Chat"
          label={`Chat about ${title}`}
          onPress={() => onNavigate('community-event-discussion', { id })}
        />
        {isPast && (
          <Action
            title="Gallery"
            label={`Gallery for ${title}`}
            onPress={() => onNavigate('community-event-gallery', { id })}
          />
        )}
      </View>
    </Card>
  );
}

/**
 * The visible title stays short, while the label names the event, as in "Chat about Summer
 * Picnic". Without it, a screen reader would read the same "View" and "Chat" for each row of a
 * list. The shared `flex: 1` style gives two or three buttons equal parts of the width.
 */
function Action({ title, label, onPress }: { title: string; label: string; onPress: () => void }) {
  return (
    <Button
      title={title}
      variant="secondary"
      accessibilityLabel={label}
      onPress={onPress}
      style={styles.action}
    />
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  row: { flexDirection: 'row', gap: 12 },
  photo: { width: 74, height: 98, borderRadius: radius.sm, backgroundColor: c.greenSoft },
  words: { flex: 1, gap: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginBottom: 2 },
  title: { ...type.h3, flex: 1 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: c.tintGreen,
  },
  blue: { backgroundColor: c.tintBlue },
  state: { fontSize: 12, fontWeight: '700', color: c.greenDark },
  blueText: { color: c.blue },
  actions: { flexDirection: 'row', gap: space.sm },
  action: { flex: 1, paddingHorizontal: space.sm },
});
