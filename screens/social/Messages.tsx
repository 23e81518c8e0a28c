/*
 * Lists a member's conversations and lets them look up another member to write to. One list serves
 * both: a usable query swaps the conversation rows for search results, and its load, failure text
 * and empty text switch along with it. Tapping a conversation navigates straight to the chat,
 * while tapping a search result first asks the backend for a channel and waits a limited time for
 * its id. The search text, the open flag and the chosen chip are state of the screen, and opening
 * or closing the search goes through one toggle that also clears the text.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { api } from '@/api/backend';
import { Button, SearchField } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { useGoIfOpen } from '@/member-frame/kit/historyStep';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { withTimeout } from '@/utils/withTimeout';
import {
  type DmConversation,
  type Filter,
  filterChats,
  findMembers,
  type UserSearchResult,
  useConversations,
} from './messages/conversations';
import { ConversationRow, MemberResultRow } from './messages/Rows';

/** A chat also opens without its conversation id, so don't wait longer than this for it. */
const START_MS = 4_000;

/**
 * Shown when conversations exist but the chosen chip leaves none of them. A member without
 * conversations gets `noMessages` instead.
 */
const NO_MATCH = {
  emoji: '💬',
  title: 'No conversations match',
  hint: 'Choose “All” to see every conversation.',
};

/**
 * The two shapes carry no tag. `keyOf` and the row renderer tell them apart by which property is
 * present, so a row must have exactly one of them.
 */
type Row = { chat: DmConversation } | { member: UserSearchResult };

/** The member's older conversations, which are separate from the community's chats. */
export default function MessagesScreen({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  const { chats, load } = useConversations();
  const [filter, setFilter] = useState<Filter>('all');
  const [isSearching, setSearching] = useState(false);
  const [searchText, setSearchText] = useState('');
  // A single character counts as no query, so the conversations stay in view until the second one
  // is typed: “ a ” gives an empty string and “ al ” gives “al”.
  const query = searchText.trim().length > 1 ? searchText.trim() : '';
  // Runs again when the trimmed query changes, so adding a space at the end starts no new search.
  // An empty query gives an empty list without a request.
  const search = useAsync(async () => (query ? findMembers(query) : []), [query], {
    neverAgain: true,
  });
  // Clearing the text in both directions matters on closing: the query becomes empty and the list
  // goes back to conversations. Without it, results would stay in view with no field to change
  // them.
  const toggleSearch = (isOpen: boolean) => {
    setSearching(isOpen);
    setSearchText('');
  };

  const goIfOpen = useGoIfOpen(go);
  // The member whose chat is being started, if there is one. It is a ref because a call that is
  // still waiting must see a newer tap at once, which a state value captured by its closure would
  // not show.
  const startingId = useRef<number>(undefined);
  const startChat = async ({ id: partnerId, name }: UserSearchResult) => {
    // A second tap on the same member is dropped while the first is still waiting. A tap on
    // another member goes on and takes over the ref.
    if (startingId.current === partnerId) return;
    startingId.current = partnerId;
    const channel = api
      .startChat(partnerId)
      .then((reply) => number(requireReply(reply).channel_id));
    // A rejected request becomes 0 here, so a failed start still opens the chat, just without a
    // conversation id.
    const conversationId = await withTimeout(channel, START_MS, 0).catch(() => 0);
    // The member has tapped somebody else since.
    if (startingId.current !== partnerId) return;
    // Cleared before leaving, so that the same member can be tapped again after coming back.
    startingId.current = undefined;
    toggleSearch(false);
    // An id of 0 is falsy and spreads to nothing, so the chat gets just the name and the partner.
    // An id of 57 adds `conversationId: 57`.
    goIfOpen('chat', { name, partnerId, ...(conversationId && { conversationId }) });
  };
  const openChat = ({ conversationId, name, partnerId, isGroup }: DmConversation) =>
    go('chat', { conversationId, name, partnerId, isGroup });

  // The chips filter conversations but not search results. Until a search has data, its rows are
  // an empty list.
  const rows: Row[] = query
    ? (search.data ?? []).map((member) => ({ member }))
    : filterChats(chats, filter).map((chat) => ({ chat }));
  // Built inside the component because its button needs `toggleSearch`.
  const noMessages = {
    emoji: '💬',
    title: 'No messages yet',
    hint: 'Tap the button below to start a conversation',
    action: <Button title="Start a chat" onPress={() => toggleSearch(true)} />,
  };
  return (
    <MintPage
      title="Messages"
      scroll={false}
      right={
        <Pressable
          role="button"
          aria-label={isSearching ? 'Close search' : 'Search members'}
          onPress={() => toggleSearch(!isSearching)}
          style={styles.toggle}
        >
          <Icon name={isSearching ? 'close' : 'search'} size={23} color={colors.text1} />
        </Pressable>
      }
    >
      <List
        load={query ? search : load}
        steady
        rows={rows}
        keyOf={keyOf}
        header={
          <>
            {isSearching && (
              <View style={styles.search}>
                <SearchField
                  autoFocus
                  value={searchText}
                  onChange={setSearchText}
                  placeholder="Search by name, phone, email..."
                />
              </View>
            )}
            <Chips value={filter} options={filtersOf(chats)} onChange={setFilter} />
            {query !== '' && !search.error && (
              <LiveRegionText role="status" style={styles.count}>
                {search.loading ? 'Searching...' : `${search.data?.length ?? 0} users found`}
              </LiveRegionText>
            )}
          </>
        }
        failure={{ title: query ? 'Could not search' : 'Could not load your messages' }}
        footer={<View style={styles.end} />}
        empty={query ? undefined : chats.length > 0 ? NO_MATCH : noMessages}
      >
        {(row) =>
          'chat' in row ? (
            <ConversationRow row={row.chat} onPress={() => openChat(row.chat)} />
          ) : (
            <MemberResultRow row={row.member} onPress={() => void startChat(row.member)} />
          )
        }
      </List>
      {!isSearching && (
        <Pressable
          role="button"
          aria-label="New message"
          onPress={() => toggleSearch(true)}
          style={({ pressed }) => [styles.write, pressed && styles.pressed]}
        >
          <Icon name="pencil" size={23} color={colors.btnInk} />
        </Pressable>
      )}
    </MintPage>
  );
}

/**
 * The prefix keeps the two kinds of row from sharing a key. Member 7 becomes “member 7”, and
 * conversation 12 with partner 7 becomes “12 7”.
 */
function keyOf(row: Row): string {
  if ('member' in row) return `member ${row.member.id}`;
  return `${row.chat.conversationId} ${row.chat.partnerId}`;
}

/** Counts conversations, not messages. */
function filtersOf(chats: readonly DmConversation[]) {
  // Leaves out a zero: 3 unread conversations give “Unread 3”, none give “Unread”. The counts come
  // from the full list, so they don't change with the chosen chip.
  const withCount = (label: string, count: number) => (count > 0 ? `${label} ${count}` : label);
  return [
    { key: 'all', label: 'All' },
    { key: 'unread', label: withCount('Unread', filterChats(chats, 'unread').length) },
    { key: 'groups', label: withCount('Groups', filterChats(chats, 'groups').length) },
  ] as const;
}

/**
 * The round button is positioned absolutely and takes up no room in the layout, which is why the
 * list needs a footer of its own. Its radius of 28 is half its size of 56, so keep the two in
 * step.
 */
const styles = StyleSheet.create({
  toggle: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  search: { marginBottom: space.md },
  count: { marginBottom: space.xs, fontSize: 14, fontWeight: '600', color: colors.text2 },
  // Leaves room to scroll the last row above the button.
  end: { height: 60 },
  write: {
    position: 'absolute',
    right: space.lg,
    bottom: space.lg,
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 28,
    backgroundColor: colors.btnBg,
    boxShadow: '0 3px 8px rgba(11, 31, 22, 0.25)',
  },
  pressed: { opacity: 0.8 },
});
