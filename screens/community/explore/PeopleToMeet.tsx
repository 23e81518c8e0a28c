/*
 * Shows people as photo tiles in a sideways row, each with a button to connect. The list comes
 * from the caller, but whether a person is connected comes from the shared marks, so a button can
 * change without a new list. Pressing the tile opens the person through `onOpen`, while the button
 * toggles the mark directly.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { OnlineDot, PersonTile } from '@/member-frame/cards/PersonTile';
import type { CommunityPerson } from '@/member-frame/data/people';
import { useMetrics } from '@/member-frame/kit/metrics';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon } from '@/platform/Icon';
import { marking, useMark } from '@/services/marks';
import { c, radius } from '@/theme/tokens';
import { PageRail } from './PageRail';

interface PeopleToMeetProps {
  load: { loading: boolean };
  list: CommunityPerson[] | undefined;
  onOpen: (id: number) => void;
}

export function PeopleToMeet({ load, list, onOpen }: PeopleToMeetProps) {
  // 44% of the screen width: 390 gives 171.6, rounded to 172.
  const width = Math.round(useMetrics().width * 0.44);
  // The 0.86 must match the `ratio` given to `PersonTile` below. A width of 172 gives 148 for that
  // part, so the fixed height is 148 + 76 = 224, and 272 with the text at a normal font scale.
  const height = { fixed: Math.round(width * 0.86) + 76, text: 48 };
  return (
    <PageRail list={list} loading={load.loading} width={width} height={height}>
      {(person) => (
        <PersonCard
          key={person.id}
          person={person}
          width={width}
          onPress={() => onOpen(person.id)}
        />
      )}
    </PageRail>
  );
}

interface PersonCardProps {
  person: CommunityPerson;
  width: number;
  onPress: () => void;
}

function PersonCard({ person, width, onPress }: PersonCardProps) {
  // The button says `Connect`, but what it reads and toggles is the `follows` mark for this ID. A
  // missing mark counts as not connected.
  const isConnected = Boolean(useMark('follows', person.id));
  return (
    <PersonTile
      person={person}
      width={width}
      ratio={0.86}
      onPress={onPress}
      hasGreenTags
      overlay={person.online && <OnlineDot size={14} style={styles.dot} />}
    >
      <Pressable
        role="button"
        aria-label={`${isConnected ? 'Disconnect from' : 'Connect with'} ${person.name}`}
        {...pressedState(isConnected)}
        onPress={() => marking.toggleFollow(person.id)}
        style={({ pressed }) => [
          styles.button,
          isConnected && styles.connected,
          pressed && styles.pressed,
        ]}
      >
        <Icon
          name={isConnected ? 'checkmark' : 'person-add-outline'}
          size={15}
          color={isConnected ? c.green : c.white}
        />
        <Text style={[styles.label, isConnected && styles.connectedLabel]}>
          {isConnected ? 'Connected' : 'Connect'}
        </Text>
      </Pressable>
    </PersonTile>
  );
}

/**
 * Both states keep the same green border, so the button's size doesn't change when it is pressed.
 * The `connected` styles work only because they come after the basic ones in the style arrays.
 */
const styles = StyleSheet.create({
  dot: { top: 8, right: 8 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 40,
    marginHorizontal: 8,
    marginBottom: 8,
    borderWidth: 1,
    borderColor: c.green,
    borderRadius: radius.pill,
    backgroundColor: c.green,
  },
  connected: { backgroundColor: c.greenSoft },
  pressed: { opacity: 0.85 },
  label: { fontSize: 13.5, fontWeight: '700', color: c.white },
  connectedLabel: { color: c.green },
});
