/*
 * Suggests people to write to, in three sections fed by two cached reads: `people` for the first
 * two and `companions` for the shared events. One search text and one chosen interest narrow all
 * three sections through `filterPeople`, while `MemberSearch` receives the same text on its own.
 * Tapping a person opens their profile; the message action goes through `writeTo`, which ignores
 * repeated taps while a chat is opening. If `people` fails, an error with a retry takes the place
 * of all three sections.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PersonRow } from '@/member-frame/cards/PersonRow';
import { listInterests } from '@/member-frame/data/interests';
import type { CommunityPerson } from '@/member-frame/data/people';
import { openChatWith } from '@/member-frame/data/people';
import { Card, ErrorState, Screen } from '@/member-frame/kit';
import { useGoIfOpen } from '@/member-frame/kit/historyStep';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Loaded } from '@/member-frame/kit/Loaded';
import { usePageSpaces } from '@/member-frame/kit/metrics';
import { SearchBar } from '@/member-frame/kit/SearchBar';
import { SectionHead } from '@/member-frame/kit/SectionHead';
import { reloadTogether } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { c } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { InterestRail } from './people/InterestRail';
import { MemberSearch } from './people/MemberSearch';
import { SuggestedPeople } from './people/SuggestedPeople';
import {
  filterPeople,
  peopleWithInterests,
  readCompanions,
  readPeople,
} from './people/suggestions';

/** Finds somebody to chat with, by name or by shared interests. */
export default function CommunityNewChat(props: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const { onNavigate: go, onBack } = props;
  const [query, setQuery] = useState('');
  // Holds the label of the chosen interest, not an id; it is empty until the member chooses one.
  const [interest, setInterest] = useState('');
  const interests = useCached('interests', listInterests, []);
  const people = useCached('people', readPeople, []);
  const goIfOpen = useGoIfOpen(go);
  // A ref rather than state, because a second quick tap has to see the new value at once, before
  // the page renders again.
  const openingId = useRef<number>(undefined);
  const writeTo = async (person: CommunityPerson) => {
    // Stops a repeat for the same person only. A tap on somebody else goes through and takes over
    // the ref.
    if (openingId.current === person.id) return;
    openingId.current = person.id;
    await openChatWith(person, goIfOpen);
    // Clears the ref only if it still belongs to this call. Tap person 3, then person 8: when the
    // chat with 3 is done the ref holds 8, so it stays, and another tap on 8 is still ignored.
    if (openingId.current === person.id) openingId.current = undefined;
  };

  // Read apart from `people`, so a failure here affects just the events section. The retry after a
  // failure of `people` reloads both.
  const companions = useCached('companions', readCompanions, []);

  // Until the people have loaded, `members` is empty, and the code below works with no matches.
  const { people: members = [], interests: ownInterests } = people.data ?? {};
  const matches = filterPeople(members, interest, query);
  // Starts after the first four matches, which “Suggested for you” already shows, so nobody
  // appears in both sections. Of 9 matches, the first 4 are suggested, the other 5 are checked for
  // shared interests, and at most 3 of those are shown. With 4 matches or fewer this section has
  // no rows.
  const similarPeople = peopleWithInterests(matches.slice(4), ownInterests).slice(0, 3);
  const openMember = ({ id }: CommunityPerson) => go('community-member', { id });
  const openSearch = () => go('community-search', {});
  // Shared by the last two sections. `event` is passed just for people from the same event, so the
  // calls for the interests section must not hand it to `map` directly: the index would arrive as
  // the event.
  const renderPerson = (person: CommunityPerson, event?: string) => (
    <PersonRow
      key={person.id}
      person={person}
      details={person.username}
      event={event}
      onPress={() => openMember(person)}
      action="Message"
      onAction={() => void writeTo(person)}
    />
  );
  return (
    <Screen
      title="Start a new chat"
      sub="Find interesting people to connect with."
      onBack={onBack}
      bodyStyle={usePageSpaces()}
    >
      <SearchBar
        value={query}
        onChangeText={setQuery}
        placeholder="Search by name, @username or phone..."
      />
      <NewGroup onPress={() => go('community-new-group')} />
      <MemberSearch query={query} go={go} />
      <View style={styles.section}>
        <InterestRail
          labels={(interests.data ?? []).map(({ label }) => label)}
          chosenLabel={interest}
          onChoose={setInterest}
        />
      </View>
      {people.error ? (
        <ErrorState code={people.error} onRetry={reloadTogether(people, companions).reload} />
      ) : (
        <>
          <View style={styles.section}>
            <SectionHead title="Suggested for you" onSeeAll={openSearch} />
            <SuggestedPeople
              people={matches.slice(0, 4)}
              loading={people.loading}
              onOpen={openMember}
              onMessage={writeTo}
            />
          </View>
          <View style={styles.section}>
            <SectionHead title="People from your interests" onSeeAll={openSearch} />
            {similarPeople.map((person) => renderPerson(person))}
          </View>
          <View style={styles.section}>
            <SectionHead title="Attending the same events" onSeeAll={openSearch} />
            <Loaded load={companions} failure="Could not load your events.">
              {({ event, people: others }) => {
                // The list of people has more details about each person than the list of attendees.
                const listedPeople = others.map(
                  (one) => members.find(({ id }) => id === one.id) ?? one,
                );
                // Takes one person per event at most. If the search or the interest rules out
                // everybody, `first` is undefined and nothing is drawn. The details looked up
                // above matter here too, as the filter runs on the fuller entry where there is
                // one.
                const [first] = filterPeople(listedPeople, interest, query);
                return first && renderPerson(first, event);
              }}
            </Loaded>
          </View>
        </>
      )}
    </Screen>
  );
}

/**
 * The row has its own accessibility label, which says what a tap does, whereas the visible title
 * is just “New group”.
 */
const NewGroup = ({ onPress }: { onPress: () => void }) => (
  <Card tone="good" style={styles.group}>
    <ListRow
      last
      icon="people"
      look={{ ink: c.white, tile: c.green }}
      title="New group"
      text="Talk to several members at once"
      accessibilityLabel="Create a new group"
      onPress={onPress}
    />
  </Card>
);

const styles = StyleSheet.create({
  section: { gap: 10, marginTop: 20 },
  group: { marginTop: 12, marginBottom: 0, paddingVertical: 4 },
});
