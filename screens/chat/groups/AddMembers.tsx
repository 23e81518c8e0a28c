/*
 * Lets a member open a panel, pick one person who isn't in the group yet, and add that person.
 * Opening the panel loads the list of people, and the people in `members` are then filtered out on
 * each render. A press on a person sends the request, and success closes the panel and calls
 * `onAdded`. The list of members belongs to the parent: nothing here changes it, so the parent
 * must refresh it.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import {
  addGroupMembers,
  type ChatPerson,
  type GroupMember,
  listGroupMembers,
  listPeople,
} from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { LoadingState } from '@/member-frame/kit';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { orShowFailure } from '@/screens/chat/orShowFailure';
import { c, radius } from '@/theme/tokens';

interface AddMembersProps {
  conversationId: string;
  /**
   * People in this list are left out of the choices, so a stale list would offer someone who is
   * already in the group.
   */
  members: readonly GroupMember[];
  onAdded: () => void;
}

/**
 * Fetches the members again instead of relying on a list that a screen already holds. A failed
 * request rejects and doesn't return false, so callers can tell "not in the group" from "unknown".
 */
export const isInGroup = async (id: string, userId: number): Promise<boolean> =>
  (await listGroupMembers(id)).some((one) => one.userId === userId);

/** Adds people to the group, one at a time. */
export function AddMembers({ conversationId: id, members, onAdded }: AddMembersProps) {
  const [isOpen, setOpen] = useState(false);
  // Undefined means that the list is still loading, and an empty array means that it arrived with
  // nobody in it.
  const [people, setPeople] = useState<ChatPerson[]>();
  const { run: showPeople } = useAction(async () => {
    setOpen(true);
    // Drops the list from the last time, so that reopening the panel shows the loading state and
    // not old people.
    setPeople(undefined);
    // A falsy result means that there is no list to show. The panel then closes, as it would
    // otherwise stay in its loading state.
    const result = await orShowFailure('Could not load members', listPeople());
    if (result) setPeople(result.reply);
    else setOpen(false);
  });
  const { run: addMember } = useAction(
    async (userId: number, _name: string) => {
      await addGroupMembers(id, [userId]);
      return true;
    },
    {
      alert: 'Could not add',
      once: {
        name: `into group ${id}`,
        describe: (_, name) => [name, 'added'],
        // Gives the same `true` as a finished request if the person turns out to be in the group,
        // and `NOTHING_DONE` if not.
        check: async (userId) => (await isInGroup(id, userId)) || NOTHING_DONE,
      },
      onDone() {
        setOpen(false);
        onAdded();
      },
    },
  );

  if (!isOpen) {
    return (
      <Pressable
        role="button"
        aria-label="Add members"
        onPress={showPeople}
        style={({ pressed }) => [styles.opener, pressed && styles.pressed]}
      >
        <Icon name="person-add" size={20} color={c.greenDark} />
        <Text style={styles.openerLabel}>Add members</Text>
      </Pressable>
    );
  }
  // Stays undefined until `people` arrives, which keeps the loading state apart from the "Everyone
  // is already in this group." text. With people 9, 3 and 5 and members 11 and 3, the choices are
  // 9 and 5.
  const nonMembers = people?.filter(({ userId }) => !members.some((one) => one.userId === userId));
  return (
    <View style={styles.box}>
      <View style={styles.head}>
        <Text style={styles.title}>Add someone</Text>
        <Pressable
          role="button"
          aria-label="Cancel"
          onPress={() => setOpen(false)}
          style={styles.close}
        >
          <Icon name="close" size={22} color={c.muted} />
        </Pressable>
      </View>
      {!nonMembers && <LoadingState height={90} />}
      {nonMembers?.length === 0 && (
        <Text style={styles.none}>Everyone is already in this group.</Text>
      )}
      {nonMembers?.map((person) => (
        <Pressable
          key={person.userId}
          role="button"
          aria-label={['Add', person.name, person.handle].filter(Boolean).join(' ')}
          onPress={() => void addMember(person.userId, person.name ?? 'The member')}
          style={({ pressed }) => [styles.person, pressed && styles.pressed]}
        >
          <PersonAvatar uri={person.avatarUrl} name={person.name} size={42} />
          <View style={styles.words}>
            <Text numberOfLines={1} style={styles.name}>
              {person.name}
            </Text>
            {person.handle && (
              <Text numberOfLines={1} style={styles.handle}>
                {person.handle}
              </Text>
            )}
          </View>
          <Icon name="add-circle" size={24} color={c.green} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  opener: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 14,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  pressed: { opacity: 0.7 },
  openerLabel: { fontSize: 15, fontWeight: '700', color: c.greenDark },
  box: { padding: 12, borderWidth: 1, borderColor: c.border, borderRadius: radius.md },
  head: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, fontSize: 15, fontWeight: '700', color: c.text },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  none: { paddingVertical: 12, fontSize: 14, color: c.muted },
  person: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 15, fontWeight: '600', color: c.text },
  handle: { fontSize: 13, color: c.muted },
});
