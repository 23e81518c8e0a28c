/*
 * Loads an event and shows it with its details, the faces of those who are going, and buttons to
 * respond. The loaded event passes through `useRsvp`, and everything on the page reads the event
 * that comes back from it, so that a response shows everywhere at once. The faces load separately
 * and don't hold up the page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Faces } from '@/member-frame/cards/Faces';
import { getEventAttendees, hasInterest } from '@/member-frame/data/events';
import type { CommunityPerson } from '@/member-frame/data/people';
import { Heading, Screen } from '@/member-frame/kit';
import { Gate } from '@/member-frame/kit/Gate';
import { useCached } from '@/member-frame/kit/useCached';
import { useGated } from '@/member-frame/kit/useGated';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import type { ScreenProps } from '@/utils/routes';
import { Answers } from './Answers';
import { Details } from './Details';
import { EventTabs } from './EventTabs';
import { eventIdIn, readEvent, shareEvent } from './event';
import { Hero } from './Hero';
import { useRsvp } from './useRsvp';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/**
 * With 9 people, 6 faces are shown and `moreCount` is 3. People without a photo keep their place
 * among the faces, but are passed as undefined.
 */
const FACE_COUNT = 6;

/** Shows an event, with buttons to respond to it. */
export default function CommunityEvent({ params, onNavigate, onBack }: Props) {
  const id = eventIdIn(params);
  const { content, error, retry } = useGated('event', id, readEvent);
  // Use this `event` below, not `content`, which is only what was loaded. It has to be checked for
  // undefined too, because nothing is there before the first load.
  const { event, answer, busy } = useRsvp(content);
  // The empty list stands in while the people load and also if that fails, so the error never
  // reaches the `Gate` below.
  const { data: people = [] } = useCached('going', () => readGoing(id), [id]);
  if (error || !event) return <Gate error={error} onRetry={retry} onBack={onBack} />;

  // The number in the heading comes from the event, not from the list of people, so it is right
  // even when the faces are missing.
  const { going, description } = event;
  return (
    <Screen
      bodyStyle={styles.page}
      footer={
        <Answers
          event={event}
          isInterested={hasInterest(event)}
          busy={busy}
          onAnswer={answer}
          onNavigate={onNavigate}
        />
      }
    >
      <Hero event={event} onBack={onBack} onShare={() => shareEvent(event)} />
      <EventTabs activeTab="Overview" eventId={id} onNavigate={onNavigate} />
      <View style={styles.body}>
        <Heading style={type.h2}>About This Event</Heading>
        <Text style={styles.about}>{withoutGaps(description)}</Text>
        <Heading style={type.h2}>Event Details</Heading>
        <Details event={event} />
        <View style={styles.line}>
          <Heading style={type.h2}>Going ({going})</Heading>
          <Touch
            role="button"
            aria-label="See all attendees"
            hitSlop={12}
            onPress={() => onNavigate('community-event-attendees', { id })}
            style={styles.line}
          >
            <Text style={styles.link}>See all</Text>
            <Icon name="chevron-forward" size={15} color={c.green} />
          </Touch>
        </View>
        <Faces
          people={people.slice(0, FACE_COUNT).map((person) => (person.photo ? person : undefined))}
          size={46}
          overlap={12}
          moreCount={people.length - FACE_COUNT}
        />
        {event.imageIsStandIn === true && (
          <Text style={type.small}>
            Demo event. This photo is a stand-in — no beach or hiking image was supplied.
          </Text>
        )}
      </View>
    </Screen>
  );
}

/** Loads the people who are going. If this fails, the page is shown without them. */
async function readGoing(id: number): Promise<CommunityPerson[]> {
  // Without a valid id, no request is sent. Those who are only interested are left out, as the
  // faces stand under "Going".
  return id ? (await getEventAttendees(id)).going : [];
}

/**
 * `page` removes the screen's padding so that the hero and tabs can reach its edges, and `body`
 * adds it again for the text. `line` serves both the heading's row and the link inside it.
 */
const styles = StyleSheet.create({
  page: { padding: 0, paddingBottom: 0 },
  body: { gap: space.md, padding: space.lg },
  about: { fontSize: 15, lineHeight: 22, color: c.textSoft },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 2 },
  link: { fontSize: 14, fontWeight: '700', color: c.green },
});
