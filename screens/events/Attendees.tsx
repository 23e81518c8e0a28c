/*
 * Loads an event together with its attendees, then uses those attendees to ask for suggestions
 * that leave them out. The attendees pass through the filter and order, and are cut to a first
 * batch until the member expands the list. Suggestions live in a local copy, so that following
 * someone can update a single entry without loading them all again. The page waits for the event
 * and attendees, but not for the suggestions.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getEventAttendees } from '@/member-frame/data/events';
import {
  type CommunityPerson,
  followOrUnfollow,
  getSuggestedPeople,
} from '@/member-frame/data/people';
import { Button, Screen } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Gate } from '@/member-frame/kit/Gate';
import { List } from '@/member-frame/kit/List';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { useCached } from '@/member-frame/kit/useCached';
import { useGated } from '@/member-frame/kit/useGated';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { AttendeeCard } from './attendees/AttendeeCard';
import { Filters } from './attendees/Filters';
import { Invitation } from './attendees/Invitation';
import { attendeesFor, type Filter, type Order } from './attendees/list';
import { Suggestions } from './attendees/Suggestions';
import { EventHeader } from './EventHeader';
import { eventIdIn, hostOf, readEvent, requireEventId, shareEvent } from './event';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/**
 * Divisible by 2, 3 and 4, the possible numbers of columns, so the collapsed list ends with a full
 * row.
 */
const COLLAPSED_COUNT = 12;
/**
 * One shared array, so that the fallback is the same object on each render. It must not be changed
 * in place.
 */
const NOBODY: CommunityPerson[] = [];

/** Lists the people who attend an event, and suggests others to follow or invite. */
export default function CommunityEventAttendees({ params, onNavigate, onBack }: Props) {
  const id = eventIdIn(params);
  const { content, error, retry, load } = useGated('attendees', id, readAttendees);
  // Runs again when `content` changes, because the people to leave out come from it. Before the
  // first load it gives an empty list without a request.
  const loadedSuggestions = useCached('suggestions', () => readSuggestions(content?.people), [
    content,
  ]);
  // The buttons below must not move while the suggestions load again.
  const lastSuggestions = useLastDefined(loadedSuggestions.data);
  const [suggestions, changeSuggestions] = useLocalCopy(lastSuggestions ?? NOBODY);
  // The changes are keyed by the person's id as text, while the request takes a number.
  const following = useOptimisticChanges<boolean>(async (personId, willFollow) => {
    const isFollowing = await followOrUnfollow(Number(personId), willFollow);
    // Without a definite answer, the local copy stays as it was.
    if (isFollowing === undefined) return;
    // Starts from the previous list, not from the one of this render, so that two follows that
    // overlap don't undo each other.
    changeSuggestions((previous) =>
      previous.map((one) => (one.id === personId ? { ...one, isFollowing } : one)),
    );
  });
  const [filter, setFilter] = useState<Filter>('All');
  const [order, setOrder] = useState<Order>('recent');
  // With 15 attendees, 12 are shown above "See All 15". With 12 or fewer, the button is left out.
  const [isExpanded, setExpanded] = useState(false);
  // Pages narrower than 360 get three columns instead of four. If `useHasRoom` finds too little
  // room, both give way to two.
  const usualColumns = usePageWidth() < 360 ? 3 : 4;
  const columns = useHasRoom(250) ? usualColumns : 2;
  // Must stay below all hooks, since React needs the same hooks in the same order on each render.
  if (error || !content) return <Gate error={error} onRetry={retry} onBack={onBack} />;

  const { event, people } = content;
  // The button's count comes from this filtered list, so it can differ from the total in the
  // invitation.
  const attendees = attendeesFor(people, filter, order);
  const invite = () => shareEvent(event);
  const openMember = (person: CommunityPerson) => onNavigate('community-member', { id: person.id });
  return (
    <Screen scroll={false}>
      <List
        load={load}
        rows={isExpanded ? attendees : attendees.slice(0, COLLAPSED_COUNT)}
        keyOf={(person) => `${person.state}-${person.id}`}
        columns={columns}
        empty={{
          icon: 'people-outline',
          title:
            filter === 'Interested'
              ? 'Nobody has marked this one Interested yet.'
              : 'Nobody has responded yet. Invite a few people.',
        }}
        header={
          <>
            <View style={styles.header}>
              <EventHeader
                title={event.title}
                subtitle={hostOf(event)}
                activeTab="Members"
                eventId={id}
                onBack={onBack}
                onNavigate={onNavigate}
                onShare={invite}
              />
            </View>
            <Invitation going={people.goingTotal} onInvite={invite} />
            <Filters
              people={people}
              filter={filter}
              onFilter={(newFilter) => {
                setFilter(newFilter);
                // Another filter starts collapsed again. Changing the order keeps the list as it
                // is, because the same people stay in it.
                setExpanded(false);
              }}
              order={order}
              onOrder={setOrder}
            />
          </>
        }
        footer={
          <View style={styles.footer}>
            {attendees.length > COLLAPSED_COUNT && (
              <Touch
                role="button"
                aria-label={isExpanded ? 'Show fewer' : `See all ${attendees.length}`}
                hitSlop={8}
                onPress={() => setExpanded(!isExpanded)}
                style={styles.more}
              >
                <Text style={styles.moreLabel}>
                  {isExpanded ? 'Show fewer' : `See All ${attendees.length}`}
                </Text>
                <Icon
                  name={isExpanded ? 'chevron-up' : 'chevron-forward'}
                  size={16}
                  color={c.green}
                />
              </Touch>
            )}
            <Suggestions people={suggestions} following={following} onOpen={openMember} />
            <Button
              title="Invite Friends"
              icon="person-add"
              accessibilityLabel="Invite friends to this event"
              onPress={invite}
            />
            <Text style={[type.small, styles.centred]}>
              Share this event and bring more amazing people!
            </Text>
          </View>
        }
      >
        {(person) => <AttendeeCard person={person} onPress={() => openMember(person)} />}
      </List>
    </Screen>
  );
}

async function readAttendees(id: number) {
  // Comes first, so that a bad id fails before any request is sent. As the function is async, the
  // error arrives as a rejected promise, like a failed request.
  requireEventId(id);
  // The requests run side by side, and if either fails, the whole page counts as failed.
  const [event, people] = await Promise.all([readEvent(id), getEventAttendees(id)]);
  return { event, people };
}

/** Loads suggested people, without those who already attend. */
async function readSuggestions(
  people: { going: CommunityPerson[]; interested: CommunityPerson[] } | undefined,
) {
  if (!people) return NOBODY;
  // Includes those who are only interested, since they are in the list above as well.
  const ids = [...people.going, ...people.interested].map(({ id }) => id);
  return getSuggestedPeople({ limit: 10, exclude_ids: ids });
}

/**
 * The negative margins of `header` cancel the page's padding on three sides. They have to change
 * together with that padding.
 */
const styles = StyleSheet.create({
  // As wide as the window.
  header: { marginTop: -space.lg, marginHorizontal: -space.lg, marginBottom: space.md },
  footer: { gap: space.md, paddingTop: space.md },
  more: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: 4,
    minHeight: 40,
  },
  moreLabel: { fontSize: 15, fontWeight: '700', color: c.green },
  centred: { textAlign: 'center' },
});
