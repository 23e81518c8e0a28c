/*
 * Turns the typed text into a list of matching members, each with a button that opens a chat. The
 * text passes through two stages: the trimmed text decides at once whether the box is visible,
 * while the debounced text starts the request. As long as the two differ, the box says it is
 * searching. Opening a chat has its own state, so its spinner and error are separate from those of
 * the search.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Disc } from '@/member-frame/kit/Disc';
import { failureText, toMemberText } from '@/member-frame/kit/errorText';
import { useGoIfOpen } from '@/member-frame/kit/historyStep';
import { useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { openThreadWith } from '@/services/chat/openThread';
import { c, radius } from '@/theme/tokens';
import { isRecord, number, records, text, type Wire } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { MessageButton } from './MessageButton';

const MIN_LENGTH = 2;
const PAUSE_MS = 320;

/** Searches all members by name, username or phone number while the member types. */
export function MemberSearch({ query, go }: { query: string; go: Navigate }) {
  const trimmedQuery = query.trim();
  const settledQuery = useDebounced(trimmedQuery, PAUSE_MS);
  const search = useAsync(() => findMembers(settledQuery), [settledQuery]);
  const [openingId, setOpeningId] = useState<number>();
  const goIfOpen = useGoIfOpen(go);
  /** Why the last chat didn't open, and the search in which it was tapped. */
  const [failure, setFailure] = useState<{ query: string; text: string }>();
  // Setting state while rendering makes React render again before it shows the old message. The
  // condition is false the second time, so this doesn't loop.
  if (failure && failure.query !== trimmedQuery) setFailure(undefined);
  const openChat = async (hit: Wire) => {
    const userId = number(hit.user_id);
    setOpeningId(userId);
    setFailure(undefined);
    // The query is the one from the moment of the tap. If the member has typed on since, the check
    // above drops the message.
    await openThreadWith({ userId, name: text(hit.name) }, goIfOpen).catch((error) =>
      setFailure({ query: trimmedQuery, text: failureText(error) }),
    );
    // Another member may have been tapped in the meantime, so only the spinner that this call
    // started is cleared.
    setOpeningId((latestId) => (latestId === userId ? undefined : latestId));
  };
  if (trimmedQuery.length < MIN_LENGTH) return null;

  const hits = search.data ?? [];
  // Covers the pause before the request too, while the hits can still belong to older text.
  const isSearching = search.loading || settledQuery !== trimmedQuery;
  const problem = failure?.text ?? (search.error && toMemberText(search.error));
  return (
    <View style={styles.box}>
      <LiveRegionText role="status" style={styles.head}>
        {isSearching ? 'Searching…' : `${pluralize(hits.length, 'member')} found`}
      </LiveRegionText>
      {problem && (
        <LiveRegionText urgent style={styles.problem}>
          {problem}
        </LiveRegionText>
      )}
      {hits.map((hit) => (
        <Hit
          key={text(hit.user_id)}
          hit={hit}
          isOpening={openingId === number(hit.user_id)}
          onMessage={() => void openChat(hit)}
        />
      ))}
      {!isSearching && !problem && hits.length === 0 && (
        <Text style={styles.none}>No member matches “{trimmedQuery}”.</Text>
      )}
    </View>
  );
}

async function findMembers(query: string): Promise<Wire[]> {
  // The search hook runs even when the component shows nothing, so short text has to be stopped
  // here as well.
  if (query.length < MIN_LENGTH) return [];
  const reply: unknown = await api.searchUsers(query);
  // The reply is either a bare list or an object with the list in `result`. Only the object goes
  // through `requireReply`.
  return records(isRecord(reply) ? requireReply(reply).result : reply);
}

interface HitProps {
  hit: Wire;
  isOpening: boolean;
  onMessage: () => void;
}

function Hit({ hit, isOpening, onMessage }: HitProps) {
  const name = text(hit.name);
  // Destructuring a string takes a whole code point, so a simple emoji isn't cut in half. An empty
  // name gives "?".
  const [initial = '?'] = name.trim();
  const contact = text(hit.handle) || text(hit.phone);
  return (
    <View style={styles.hit}>
      <Disc aria-hidden size={42} background={c.green}>
        <Text allowFontScaling={false} style={styles.initial}>
          {initial.toUpperCase()}
        </Text>
      </Disc>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {contact !== '' && (
          <Text numberOfLines={1} style={styles.contact}>
            {contact}
          </Text>
        )}
      </View>
      <MessageButton name={name} busy={isOpening} onPress={onMessage} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    gap: 10,
    marginTop: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  head: { fontSize: 13, fontWeight: '700', color: c.muted },
  problem: { fontSize: 13.5, color: c.red },
  none: { fontSize: 14, color: c.textSoft },
  hit: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  initial: { fontSize: 17, fontWeight: '800', color: c.white },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  contact: { fontSize: 13, color: c.muted },
});
