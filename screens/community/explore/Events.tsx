/*
 * Shows events as cards in a sideways row; the upper part of a card opens the event, and the
 * button below it gives or withdraws the member's interest. The cards keep no state for the
 * answer. A press sends it with `rsvpEvent`, the updated event goes to `onAnswered`, and the
 * button changes once the caller passes that event back in `list`. A caller that ignores
 * `onAnswered` would therefore leave the old state on the screen.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Faces, facesFrom } from '@/member-frame/cards/Faces';
import { type EventInfo, hasInterest, placeOf, rsvpEvent } from '@/member-frame/data/events';
import type { CommunityPerson } from '@/member-frame/data/people';
import { LARGE_PHONE, useMetrics } from '@/member-frame/kit/metrics';
import { pressedState } from '@/member-frame/kit/pressed';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius } from '@/theme/tokens';
import { PageRail } from './PageRail';

/**
 * `text` is the part that `PageRail` multiplies by the font scale for its placeholders; `fixed`
 * stays the same. Changes to the card's paddings, picture or text sizes have to be matched here.
 */
const HEIGHT = { fixed: 226, text: 33 };

interface EventsProps {
  load: { loading: boolean };
  /**
   * While undefined, the row shows placeholders if `load.loading` is true and nothing otherwise.
   */
  list: EventInfo[] | undefined;
  /** Their faces are shown on the cards. */
  people: readonly CommunityPerson[];
  onOpen: (id: number) => void;
  /** Called with the updated event after the member has responded. */
  onAnswered: (event: EventInfo) => void;
}

export function Events({ load, list, people, onOpen, onAnswered }: EventsProps) {
  // Takes 62% of the screen width, but stops growing at `LARGE_PHONE`. If that limit isn't
  // reached, a width of 390 gives 241.8, rounded to 242. The row and its cards share the result,
  // so placeholders are as wide as the cards.
  const width = Math.round(Math.min(useMetrics().width, LARGE_PHONE) * 0.62);
  return (
    <PageRail list={list} loading={load.loading} width={width} height={HEIGHT}>
      {(event) => (
        <EventCard
          key={event.id}
          event={event}
          faces={facesFrom(people, event.id)}
          width={width}
          onPress={() => onOpen(event.id)}
          onAnswered={onAnswered}
        />
      )}
    </PageRail>
  );
}

interface EventCardProps {
  event: EventInfo;
  /**
   * May be empty. Then the plus sign is left out together with the faces, so the card says `7
   * going` instead of `+7 going`.
   */
  faces: readonly CommunityPerson[];
  width: number;
  onPress: () => void;
  onAnswered: (event: EventInfo) => void;
}

/**
 * The two pressable areas are siblings, not nested, so answering doesn't also open the event. An
 * event without a `date` gets no date label on its picture, and an empty `when` is left out of the
 * spoken label without leaving a comma.
 */
function EventCard({ event, faces, width, onPress, onAnswered }: EventCardProps) {
  const { id, title, when, image, day, date, month, going } = event;
  // Derived from the event on each render, and it also decides what the next press sends: `null`
  // if the member is interested now, otherwise `'interested'`.
  const isInterested = hasInterest(event);
  // If this fails, the button doesn't change, so the member needs no message.
  const answering = useAction(() => rsvpEvent(id, isInterested ? null : 'interested'), {
    onDone: onAnswered,
  });
  // The visible text stays `Interested` in both states, so the difference is carried by the icon,
  // the colours, the pressed state and the spoken label.
  return (
    <View style={[styles.card, { width }]}>
      <Pressable
        role="button"
        aria-label={[title, when].filter(Boolean).join(', ')}
        onPress={onPress}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <Picture source={mediaSource(image)} style={styles.picture} />
        {Boolean(date) && (
          <View style={styles.date}>
            <Text style={styles.small}>{day}</Text>
            <Text style={styles.number}>{date}</Text>
            <Text style={styles.small}>{month}</Text>
          </View>
        )}
        <View style={styles.body}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <View style={styles.line}>
            <Icon name="location-outline" size={12} color={c.muted} />
            <Text numberOfLines={1} style={styles.place}>
              {placeOf(event)}
            </Text>
          </View>
          <View style={styles.line}>
            {faces.length > 0 && <Faces people={faces} size={24} overlap={9} />}
            <Text style={styles.going}>{`${faces.length > 0 ? '+' : ''}${going} going`}</Text>
          </View>
        </View>
      </Pressable>
      <Pressable
        role="button"
        aria-label={isInterested ? `Remove interest in ${title}` : `Interested in ${title}`}
        {...pressedState(isInterested)}
        onPress={() => void answering.run()}
        style={({ pressed }) => [
          styles.button,
          isInterested && styles.on,
          pressed && styles.pressed,
        ]}
      >
        <Icon
          name={isInterested ? 'checkmark-circle' : 'calendar-outline'}
          size={16}
          color={isInterested ? c.white : c.greenDark}
        />
        <Text style={[styles.buttonLabel, isInterested && styles.onLabel]}>Interested</Text>
      </Pressable>
    </View>
  );
}

/**
 * The date lies over the picture because of its absolute position, and `overflow` cuts the picture
 * to the card's corners. The automatic top margin keeps the buttons at the bottom of cards that
 * are taller than their content.
 */
const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 14,
    backgroundColor: c.card,
  },
  pressed: { opacity: 0.85 },
  picture: { width: '100%', height: 116, backgroundColor: c.greenSoft },
  date: {
    position: 'absolute',
    top: 8,
    left: 8,
    minWidth: 42,
    alignItems: 'center',
    paddingHorizontal: 7,
    paddingVertical: 4,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  small: { fontSize: 10, fontWeight: '600', color: c.muted },
  number: { fontSize: 17, lineHeight: 20, fontWeight: '800', color: c.text },
  body: { gap: 6, padding: 10 },
  title: { fontSize: 15, fontWeight: '800', color: c.text },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  place: { flex: 1, fontSize: 12, color: c.muted },
  going: { fontSize: 12, fontWeight: '600', color: c.textSoft },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 42,
    marginTop: 'auto',
    marginHorizontal: 10,
    marginBottom: 10,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  on: { backgroundColor: c.green },
  buttonLabel: { fontSize: 13.5, fontWeight: '700', color: c.greenDark },
  onLabel: { color: c.white },
});
