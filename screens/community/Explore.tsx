/*
 * Builds the community's start page from interests, events, missions and people, or passes the
 * member on to a search. CommunityExplore loads the interests first and compares them with the id
 * in the params; a match leads to the search page, and otherwise Explore is shown. Explore keeps
 * the chosen interest, which the interest list and the banners can both set. That choice and the
 * member's city decide which people are loaded, and those people also supply the faces for the
 * banners and events.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { listEvents } from '@/member-frame/data/events';
import { type CommunityInterest, listInterests } from '@/member-frame/data/interests';
import { listMissions } from '@/member-frame/data/missions';
import { findPeople } from '@/member-frame/data/people';
import { LoadingState, Screen } from '@/member-frame/kit';
import { withReason } from '@/member-frame/kit/errorText';
import { usePageSpaces } from '@/member-frame/kit/metrics';
import { Problem } from '@/member-frame/kit/Problem';
import { SearchBar } from '@/member-frame/kit/SearchBar';
import { SectionHead } from '@/member-frame/kit/SectionHead';
import { useCached } from '@/member-frame/kit/useCached';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { meStore } from '@/services/me';
import { toNumericId } from '@/utils/json';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { Banners } from './explore/Banners';
import { Events } from './explore/Events';
import { Interests } from './explore/Interests';
import { Missions } from './explore/Missions';
import { PeopleToMeet } from './explore/PeopleToMeet';
import { PageHeading } from './parts/PageHeading';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward'>;

/**
 * The tab for finding people and events. If it is opened from a community's card, it opens the
 * people who share that interest.
 */
export default function CommunityExplore({ params, onNavigate, onForward }: Props) {
  const interests = useCached('interests', listInterests, []);
  const targetId = toNumericId(params.targetId);
  // Stays undefined until the interests have loaded, and also if no interest has this id.
  const sharedInterest = interests.data?.find(({ id }) => id === targetId);
  useEffectWhen(
    sharedInterest,
    () => sharedInterest && onForward('community-search', { interest: sharedInterest.label }),
  );
  // The loading state also covers the moment after a match, while the search page is being opened.
  // Without a target id, the page appears at once and the interests follow. An id that matches
  // nothing leads to the normal page once loading ends.
  if (sharedInterest || (targetId && interests.loading)) return <LoadingState />;
  return <Explore interests={interests.data ?? []} go={onNavigate} />;
}

/** Shows people, events and missions. Each part loads separately. */
function Explore({ interests, go }: { interests: CommunityInterest[]; go: Navigate }) {
  const [interest, setInterest] = useState('');
  const city = useStore(meStore, (me) => me?.city ?? '');
  const events = useCached('events', () => listEvents('upcoming', 10), []);
  // Answering an event changes this copy, not events.data. The answered event replaces the one
  // with the same id, so the list is up to date without another request.
  const [upcomingEvents, changeEvents] = useLocalCopy(events.data);
  const missions = useCached('missions', () => listMissions(), []);
  // Choosing another interest or changing the city loads the people again. The events and missions
  // don't depend on either.
  const people = useCached('people', () => readPeopleToMeet(interest, city), [interest, city]);
  // The faces and the list of people come from here, not from people.data, so that they needn't
  // vanish while another interest loads.
  const lastResult = useLastDefined(people.data);
  const faces = lastResult?.people ?? [];

  return (
    <Screen bodyStyle={usePageSpaces()}>
      <PageHeading
        title="Explore"
        description="Discover people, events and communities that match your interests."
      />
      <Search go={go} />
      <Interests
        interests={interests}
        interest={interest}
        onChoose={setInterest}
        onMore={() => go('community-interests')}
      />
      <Banners interests={interests.slice(0, 3)} people={faces} onChoose={setInterest} />
      <View style={styles.section}>
        <SectionHead title="Upcoming Events" onSeeAll={() => go('community-events')} />
        <Events
          load={events}
          list={upcomingEvents?.slice(0, 4)}
          people={faces}
          onOpen={(id) => go('community-event', { id })}
          onAnswered={(event) =>
            changeEvents((previous) => previous?.map((one) => (one.id === event.id ? event : one)))
          }
        />
        {events.error && (
          <Problem
            text={withReason('Could not load events.', events.error)}
            onRetry={events.reload}
          />
        )}
      </View>
      <View style={styles.section}>
        <SectionHead title="Missions" sub="Save together for something" />
        <Missions
          list={missions.data ?? []}
          onStart={() => go('community-mission-create')}
          onOpen={(id) => go('community-mission', { id })}
        />
      </View>
      <View style={styles.section}>
        <SectionHead title="People to Meet" onSeeAll={() => go('community-search', {})} />
        <PeopleToMeet
          load={people}
          list={lastResult?.people}
          onOpen={(id) => go('community-member', { id })}
        />
        {people.error && (
          <Problem
            text={withReason('Could not load people.', people.error)}
            onRetry={people.reload}
          />
        )}
      </View>
    </Screen>
  );
}

/** Loads people from the member's city, or from all cities if there is nobody else. */
async function readPeopleToMeet(interest: string, city: string) {
  // Both searches share these filters. If no interest is chosen, the key is left out instead of
  // being sent without a value.
  const filters = { limit: 12, ...(interest && { interests: [interest] }) };
  const nearby = await findPeople({ ...filters, ...(city && { city }) });
  // Only the city is dropped for the second search; the interest stays. For chess in Oslo, an
  // empty first result leads to a search for chess everywhere. Without a city, the second search
  // would equal the first, so the empty result is returned as it is. A single person nearby is
  // enough to prevent the wider search.
  return city && nearby.people.length === 0 ? findPeople(filters) : nearby;
}

/** A separate component, so that typing doesn't render the whole page. */
function Search({ go }: { go: Navigate }) {
  const [searchText, setSearchText] = useState('');
  return (
    <SearchBar
      value={searchText}
      onChangeText={setSearchText}
      placeholder="Search people, events, interests..."
      onFilter={() => go('community-filters')}
      onSubmit={(text) => {
        const q = text.trim();
        // Submitting only spaces does nothing, and "  ana " searches for "ana".
        if (q) go('community-search', { q });
      }}
    />
  );
}

const styles = StyleSheet.create({
  section: { gap: 12, marginTop: 24 },
});
