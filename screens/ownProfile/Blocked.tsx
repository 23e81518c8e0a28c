/*
 * Lists the members that someone has blocked and lets them be unblocked. Loading reads the ids
 * first and then looks up each member, leaving out those that fail. The visible rows are worked
 * out on each render from the loaded list minus the ids unblocked on this page, so a row
 * disappears without another load. A failed unblocking shows an alert and leaves the row in place.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { listBlocks, unblockUser } from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { type CommunityPerson, getMember } from '@/member-frame/data/people';
import { Async, Screen } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Touch } from '@/platform/Touch';
import { isBlindTap, useRowMoves } from '@/platform/tapRule';
import { marking } from '@/services/marks';
import { c, radius, space, type } from '@/theme/tokens';
import { mapFewAtOnce } from '@/utils/fewAtOnce';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

const NOBODY = {
  icon: 'shield-checkmark',
  title: "You haven't blocked anyone",
  hint: 'Blocking someone stops them messaging you and hides your profile from them.',
} as const;

/** The members that the member has blocked and can unblock. */
export default function CommunityBlocked({ onNavigate, onBack }: Props) {
  const load = useAsync(readBlockedMembers, []);
  // Members who were unblocked stay hidden, even if an older list arrives later.
  const [unblockedIds, setUnblockedIds] = useState<readonly number[]>([]);
  // The id travels as the argument of `run`, so `runningArgs` tells which row is being unblocked.
  // Only that row is dimmed and disabled.
  const unblocking = useAction(
    async (id: number) => {
      await unblockUser(id);
      // Runs only after the server has accepted. If unblockUser rejects, the mark stays as it was.
      marking.setBlocked(id, false);
    },
    {
      alert: 'Could not unblock',
      // Builds on the previous ids, so members unblocked earlier stay hidden too.
      onDone: (_, [id]) => setUnblockedIds((previous) => [...previous, id]),
    },
  );
  // Stays undefined until there is data, so a list that hasn't loaded isn't taken for an empty
  // one. With members 3, 1 and 4 loaded and 1 unblocked, the rows are 3 and 4.
  const rows = load.data?.filter(({ id }) => !unblockedIds.includes(id));
  // Gets the ids in the order shown, so it must use the filtered rows. `onUnblock` below asks
  // isBlindTap first and does nothing if that returns true.
  useRowMoves(rows?.map(({ id }) => id));
  // Async gets the filtered rows in place of the loaded data, so the list it shows is also empty
  // once the last member is unblocked.
  return (
    <Screen
      title="Blocked Users"
      sub="People who cannot message you or see your profile."
      onBack={onBack}
      refresh={pullToRefresh(load)}
    >
      <Async
        load={{ ...load, data: rows }}
        failure={{ text: toMemberText(load.error) }}
        empty={NOBODY}
      >
        {(people) =>
          people.map((person) => (
            <BlockedRow
              key={person.id}
              person={person}
              isUnblocking={person.id === unblocking.runningArgs?.[0]}
              onOpen={() => onNavigate('community-member', { id: person.id })}
              onUnblock={() => !isBlindTap() && void unblocking.run(person.id)}
            />
          ))
        }
      </Async>
    </Screen>
  );
}

/**
 * Rejects if the ids can't be read, or if there are ids but no member could be looked up. A
 * partial failure still gives a list.
 */
async function readBlockedMembers(): Promise<CommunityPerson[]> {
  const ids = await listBlocks();
  // Keeps the error of the lookup that failed last, for the case where none succeeds.
  let problem: unknown;
  // Each failure is caught on its own, so one missing member doesn't lose the rest.
  const people = await mapFewAtOnce(ids, (id) =>
    getMember(id).catch((error: unknown) => {
      problem = error;
      return undefined;
    }),
  );
  // If member 2 of 3, 2 and 1 fails, this leaves 3 and 1 and the error is dropped. If all three
  // fail, the error is thrown. With no ids, the empty list is a true answer and is returned.
  const members = people.filter((person) => person !== undefined);
  // An empty list would say that nobody is blocked.
  if (ids.length > 0 && members.length === 0) throw problem;
  return members;
}

interface BlockedRowProps {
  person: CommunityPerson;
  isUnblocking: boolean;
  onOpen: () => void;
  onUnblock: () => void;
}

/**
 * The profile and the unblock button are siblings, not nested, so a press on one doesn't set off
 * the other.
 */
function BlockedRow({ person, isUnblocking, onOpen, onUnblock }: BlockedRowProps) {
  // An empty or absent username leaves out the second line.
  const { name, username, photo } = person;
  return (
    <View style={styles.row}>
      <Pressable role="button" aria-label={`View ${name}`} onPress={onOpen} style={styles.person}>
        <PersonAvatar uri={photo} name={name} size={46} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={type.h3}>
            {name}
          </Text>
          {username ? (
            <Text numberOfLines={1} style={type.small}>
              {username}
            </Text>
          ) : null}
        </View>
      </Pressable>
      <Touch
        role="button"
        aria-label={`Unblock ${name}`}
        disabled={isUnblocking}
        hitSlop={4}
        onPress={onUnblock}
        style={[styles.unblock, isUnblocking && styles.lifting]}
      >
        <Text style={styles.unblockLabel}>{isUnblocking ? 'Unblocking…' : 'Unblock'}</Text>
      </Touch>
    </View>
  );
}

/**
 * The unblock button is at least 38 high, and its `hitSlop` of 4 adds to both edges, so it can be
 * pressed over a height of 38 + 4 + 4 = 46.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    marginBottom: space.sm,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1 },
  unblock: {
    minHeight: 38,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  lifting: { opacity: 0.5 },
  unblockLabel: { fontSize: 13.5, fontWeight: '700', color: c.greenDark },
});
