/*
 * Joins the live chat lists with the chosen filter and the search text, and shows the result under
 * a header of shortcuts, banners and people. `useLiveChats` supplies the lists; this page doesn't
 * change them, it narrows them with `filterChats` on each render. The header and the page report
 * their sizes to `useScrollToChats`, which also learns whether there are unread chats, and a touch
 * stops its scrolling. Tapping a person opens a thread through `openWith`, which marks that person
 * until the attempt ends.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type ChatPerson, listRequests } from '@/api/chat';
import { AskBrivanoRow } from '@/member-frame/cards/AskBrivanoRow';
import { EarnBanner } from '@/member-frame/cards/EarnBanner';
import { Screen } from '@/member-frame/kit';
import { useGoIfOpen } from '@/member-frame/kit/historyStep';
import { List } from '@/member-frame/kit/List';
import { SearchBar } from '@/member-frame/kit/SearchBar';
import { useCached, useCachedScroll } from '@/member-frame/kit/useCached';
import { openThreadWith } from '@/services/chat/openThread';
import { space } from '@/theme/tokens';
import { messageOf } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { ActiveNow } from './inbox/ActiveNow';
import { Chat } from './inbox/Chat';
import { chosenFilter, countUnread, filterChats, readChats, showProblem } from './inbox/chats';
import { Filters, InboxHead, RequestsBanner } from './inbox/top';
import { useLiveChats } from './inbox/useLiveChats';
import { useScrollToChats } from './inbox/useScrollToChats';

/** Shows the member's chats, newest first, and ways to start a new one. */
export default function CommunityInbox({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  // The filter lives in a store outside this component, so it outlasts the page. The search text
  // below is local and starts empty on each mount.
  const filter = useStore(chosenFilter);
  const [query, setQuery] = useState('');
  const [openingId, setOpeningId] = useState<number>();
  // Counts as 0 until the requests have loaded and also if they can't be read, which keeps the
  // banner out of the header.
  const requestCount = useCached('requests', listRequests, []).data?.length ?? 0;
  const { lists, refreshing, refreshCount, refresh } = useLiveChats();
  useCachedScroll();

  const goIfOpen = useGoIfOpen(go);
  // The `catch` turns a failure into a message, so the last line runs either way and the person
  // doesn't stay marked as opening. `goIfOpen` is passed instead of `go` because the thread may be
  // ready after the member has moved on.
  const openWith = async (person: ChatPerson) => {
    setOpeningId(person.userId);
    await openThreadWith(person, goIfOpen).catch((error) => showProblem(messageOf(error)));
    setOpeningId(undefined);
  };

  // A problem ends the loading state even though nothing has loaded; otherwise a failed first read
  // would look like one that is still running.
  const loading = !lists.isLoaded && !lists.problem;
  const scrolling = useScrollToChats(countUnread(lists, 'Unread') > 0);
  const isArchived = filter === 'Archived';
  // The chats before search and filter, used just to pick the text for an empty list. With 12
  // chats and a search that matches none, it is `NO_MATCH`; with no archived chats at all, it is
  // `NOTHING_ARCHIVED`, whatever the search says.
  const conversations = isArchived ? lists.archived : lists.conversations;
  return (
    <Screen scroll={false}>
      <View
        onTouchStart={scrolling.stopScrolling}
        onLayout={scrolling.measurePage}
        style={styles.body}
      >
        <List
          listRef={scrolling.view}
          load={{ loading, error: lists.problem, refreshing, refresh, reload: readChats }}
          rows={filterChats(lists, filter, query)}
          keyOf={({ id }) => id}
          header={
            <View onLayout={scrolling.measureHead}>
              <InboxHead onNew={() => go('community-new-chat')} />
              <SearchBar
                value={query}
                onChangeText={setQuery}
                placeholder="Search conversations, names or interests..."
              />
              <Filters lists={lists} filter={filter} requestCount={requestCount} go={go} />
              {requestCount > 0 && (
                <RequestsBanner count={requestCount} onPress={() => go('community-requests')} />
              )}
              <View style={styles.wide}>
                <AskBrivanoRow go={go} />
                <EarnBanner go={go} refreshKey={refreshCount} />
              </View>
              <ActiveNow
                people={lists.people}
                loading={loading}
                isLoaded={lists.isLoaded}
                openingId={openingId}
                onOpen={openWith}
                onMore={() => go('community-new-chat')}
              />
            </View>
          }
          failure={{
            icon: 'cloud-offline-outline',
            title: 'Could not load chats',
            text: lists.problem,
          }}
          empty={conversations.length > 0 ? NO_MATCH : isArchived ? NOTHING_ARCHIVED : NO_CHATS}
        >
          {(chat) => <Chat chat={chat} isArchived={isArchived} go={go} />}
        </List>
      </View>
    </Screen>
  );
}

/**
 * For a list that has chats, all of them hidden by the filter or the search. `as const` keeps the
 * icon a literal type instead of a plain string.
 */
const NO_MATCH = {
  icon: 'chatbubbles-outline',
  title: 'No conversations match',
  hint: 'Try different words, or choose “All”.',
} as const;

/**
 * Used under the Archived filter when the archive itself is empty.
 */
const NOTHING_ARCHIVED = {
  icon: 'archive-outline',
  title: 'Nothing archived',
  hint: 'Archived chats will show up here.',
} as const;

/**
 * Used under the other filters when the member has no chats outside the archive.
 */
const NO_CHATS = {
  icon: 'chatbubbles-outline',
  title: 'No conversations yet',
  hint: 'Tap New Chat to find someone by name or @username.',
} as const;

/**
 * The negative margin in `wide` cancels side padding of the same size, so the two cards can reach
 * further out than the rest of the header.
 */
const styles = StyleSheet.create({
  body: { flex: 1 },
  wide: { marginHorizontal: -space.lg },
});
