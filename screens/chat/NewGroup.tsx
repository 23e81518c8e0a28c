/*
 * Collects a title and a set of people in a form, sends them as a new group, and opens its thread.
 * The form's `values` hold whole people, so that they can be drawn as chips, while its `request`
 * holds just what is sent: the title and the ids. The rows and the chips keep no state of their
 * own; both call `toggle`, which changes `picked`, and the page renders from that. The creator is
 * not in `picked` but counts as a member, which is why sizes here are the number picked plus one.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, type TextInput, View } from 'react-native';
import { type ChatPerson, createGroup, listConversations, listPeople } from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { Button, Input, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { List } from '@/member-frame/kit/List';
import { SearchBar } from '@/member-frame/kit/SearchBar';
import { Strip } from '@/member-frame/kit/Strip';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { searchTextOf } from './people/suggestions';

type Props = Pick<ScreenProps, 'onForward' | 'onBack'>;

/**
 * The form's starting values. The array is typed as readonly because this one object is shared by
 * every visit to the page, so changes have to make a new array.
 */
const EMPTY_GROUP = { title: '', picked: [] as readonly ChatPerson[] };

/** Creates a group: the member names it and chooses its members. */
export default function CommunityNewGroup({ onForward, onBack }: Props) {
  const people = useCached('people', listPeople, []);
  // Kept out of the form: searching narrows the list below but changes neither the title nor the
  // people picked.
  const [query, setQuery] = useState('');
  // Lets the page point to the name field when the name is what's missing.
  const titleInput = useRef<TextInput>(null);
  const form = useForm({
    name: 'group',
    lifetime: { copy: 'group' },
    initial: EMPTY_GROUP,
    // Derived from the values, so names and pictures of the people picked don't become part of
    // what is sent.
    request: (group) => ({
      title: group.title,
      userIds: group.picked.map(({ userId }) => userId),
    }),
    send: ({ title, userIds }) => createGroup(title, userIds),
    alert: 'Could not create the group',
    once: {
      name: 'group',
      describe: ({ title }) => [`the group “${title}”`, 'created'],
      list: () => listConversations(),
      // Recognises the new group among the new conversations by its title and size. With 3 people
      // picked, it must have 4 members, because the creator is one of them. Comparing the title
      // alone could hit another group of the same name.
      match: (newEntries, { title, userIds }) =>
        newEntries.find((one) => one.title === title && one.memberCount === userIds.length + 1),
      awayButton: 'Open the group',
    },
    // The size comes from the ids that were sent, not from the current form values. `?? undefined`
    // turns a null title into a missing one, as `peerName` is optional.
    onDone: (group, [{ userIds }]) =>
      onForward('community-thread', {
        conversationId: group.id,
        isGroup: true,
        peerName: group.title ?? undefined,
        memberCount: userIds.length + 1,
      }),
  });

  const { picked } = form.values;
  // Looks at the title as it would be sent, not at the raw field value, so the button and the hint
  // judge the same text that the server gets.
  const hasTitle = form.request.title !== '';
  // Compares ids, not objects: after the list is loaded again, the same person may be a different
  // object.
  const isPicked = ({ userId }: ChatPerson) => picked.some((one) => one.userId === userId);
  // Adds a person or takes them out. Sorting by id makes the request depend on who is picked and
  // not on the order of taps: 12, then 5, then 9 gives 5, 9, 12. The spread makes a copy first,
  // because `sort` changes its array in place and `picked` belongs to the form. Removing keeps the
  // order, so it needs no sort.
  const toggle = (person: ChatPerson) =>
    form.change({
      picked: isPicked(person)
        ? picked.filter(({ userId }) => userId !== person.userId)
        : [...picked, person].sort((one, other) => one.userId - other.userId),
    });
  // The names and usernames below are lowercased before they are compared with this text. Either
  // one may match, and a missing one counts as an empty string. People already picked stay picked
  // when the search hides their rows.
  const search = searchTextOf(query);
  return (
    <Screen
      title="New group"
      onBack={onBack}
      scroll={false}
      missing={
        !form.busy &&
        (!hasTitle
          ? { text: 'Name the group.', field: titleInput }
          : picked.length === 0 && { text: 'Add at least one member.' })
      }
      footer={
        <Button
          title={picked.length ? `Create group · ${picked.length + 1}` : 'Create group'}
          accessibilityLabel="Create group"
          icon="checkmark"
          busy={form.busy}
          disabled={!hasTitle || picked.length === 0}
          onPress={form.submit}
        />
      }
    >
      <List
        load={people}
        rows={people.data?.filter(({ name = '', username }) =>
          [name, username ?? ''].some((text) => text.toLowerCase().includes(search)),
        )}
        keyOf={({ userId }) => userId}
        header={
          <>
            <View style={styles.naming}>
              <Disc size={48} background={c.green}>
                <Icon name="people" size={22} color={c.white} />
              </Disc>
              <Input
                {...form.text('title')}
                ref={titleInput}
                placeholder="Group name"
                aria-label="Group name"
                maxLength={120}
                style={styles.title}
              />
            </View>
            <PickedPeople people={picked} onRemove={toggle} />
            <SearchBar value={query} onChangeText={setQuery} placeholder="Search members..." />
            <Text style={styles.section}>
              {picked.length ? `${picked.length} selected` : 'Tap to add members'}
            </Text>
          </>
        }
        empty={<Text style={styles.none}>No members match “{query.trim()}”.</Text>}
      >
        {(person) => (
          <PersonOption
            person={person}
            isPicked={isPicked(person)}
            onPress={() => toggle(person)}
          />
        )}
      </List>
    </Screen>
  );
}

interface PickedProps {
  people: readonly ChatPerson[];
  /**
   * The page passes `toggle`. Everybody shown here is picked, so for them it always removes.
   */
  onRemove: (person: ChatPerson) => void;
}

function PickedPeople({ people, onRemove }: PickedProps) {
  // Without this, the empty strip would still add its bottom margin to the header.
  if (people.length === 0) return null;
  return (
    <Strip style={styles.picked}>
      {people.map((person) => (
        <Pressable
          key={person.userId}
          role="button"
          aria-label={`Remove ${person.name}`}
          onPress={() => onRemove(person)}
          style={styles.chip}
        >
          <PersonAvatar uri={person.avatarUrl} name={person.name} size={26} />
          <Text numberOfLines={1} style={styles.chipName}>
            {person.name}
          </Text>
          <Icon name="close" size={15} color={c.muted} />
        </Pressable>
      ))}
    </Strip>
  );
}

interface PersonOptionProps {
  person: ChatPerson;
  /**
   * Comes from the page's `picked`, so the tick also disappears when the person is removed through
   * their chip.
   */
  isPicked: boolean;
  onPress: () => void;
}

/**
 * The whole row acts as one checkbox, so its label has to carry both texts. `filter(Boolean)`
 * drops a missing handle, which leaves the name alone without a trailing comma.
 */
function PersonOption({ person, isPicked, onPress }: PersonOptionProps) {
  const { name, handle, avatarUrl } = person;
  return (
    <Pressable
      role="checkbox"
      aria-checked={isPicked}
      aria-label={[name, handle].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [styles.person, pressed && styles.pressed]}
    >
      <PersonAvatar uri={avatarUrl} name={name} size={46} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {handle && (
          <Text numberOfLines={1} style={styles.handle}>
            {handle}
          </Text>
        )}
      </View>
      <View style={[styles.tick, isPicked && styles.ticked]}>
        {isPicked && <Icon name="checkmark" size={16} color={c.white} />}
      </View>
    </Pressable>
  );
}

/**
 * The tick is a circle because its radius of 13 is half its size of 26. `ticked` comes after
 * `tick` in the row's style list, so its green border replaces the grey one. In a chip, `chipName`
 * may shrink, so a long name is cut and the close icon still fits within 190.
 */
const styles = StyleSheet.create({
  naming: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 14 },
  title: {
    flex: 1,
    height: 48,
    borderBottomWidth: 1,
    borderBottomColor: c.border,
    fontSize: 17,
    fontWeight: '600',
  },
  picked: { marginBottom: 14 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    maxWidth: 190,
    minHeight: 44,
    paddingLeft: 8,
    paddingRight: 12,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  chipName: { flexShrink: 1, fontSize: 13, fontWeight: '600', color: c.text },
  section: {
    marginTop: 16,
    marginBottom: 6,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.5,
    textTransform: 'uppercase',
    color: c.muted,
  },
  none: { paddingVertical: space.xl, fontSize: 14, textAlign: 'center', color: c.muted },
  person: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 64 },
  pressed: { opacity: 0.7 },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 15.5, fontWeight: '600', color: c.text },
  handle: { fontSize: 13, color: c.muted },
  tick: {
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: '#C4CBD4',
    borderRadius: 13,
  },
  ticked: { borderColor: c.green, backgroundColor: c.green },
});
