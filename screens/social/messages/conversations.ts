/*
 * Turns the server's conversation and search replies into plain records, and keeps the
 * conversation list fresh for a screen. A poll calls `readConversations`, and its result goes into
 * a store outside the hook, from which `useConversations` takes its rows, so the list outlives the
 * component. A problem is kept apart from the rows: with rows it marks them as outdated, and
 * without rows it becomes the error.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import { flag, numberFrom, recordOf, textFrom } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';
import { failureText } from '@/member-frame/kit/errorText';
import { useCachedScroll } from '@/member-frame/kit/useCached';
import { usePolling, usePullToRefresh } from '@/member-frame/kit/usePolling';
import { AccountStore } from '@/services/accountStore';
import { firstFilled, number } from '@/utils/json';
import { sameContent } from '@/utils/same';
import { useStore } from '@/utils/store';

export type DmConversation = ReturnType<typeof toConversation>;
export type UserSearchResult = ReturnType<typeof toSearchResult>;

const toConversation = recordOf({
  /** Undefined if only the partner is known, because `id` is then the partner's. */
  conversationId: ({ channel_id, partner_id, id }) =>
    number(firstFilled(channel_id, !partner_id && id)) || undefined,
  // A 0 becomes undefined, as in `conversationId`, so one check covers a missing id.
  partnerId: ({ partner_id }) => number(partner_id) || undefined,
  name: textFrom(['partner_name', 'name'], 'Unknown'),
  lastMessage: textFrom(['last_message', 'preview']),
  time: textFrom(['time_ago', 'last_message_time']),
  unreadCount: numberFrom('unread_count'),
  online: flag('is_online'),
  isGroup: flag('is_group'),
  pinned: flag('is_pinned'),
});

const toSearchResult = recordOf({
  id: ({ id, partner_id }) => number(firstFilled(id, partner_id)),
  name: textFrom('name', 'Unknown'),
  /** Something else that helps to recognise the member. */
  contact: textFrom(['handle', 'email', 'login', 'phone'], 'Tap to message'),
});

export const findMembers = async (query: string) =>
  rowsIn(await api.searchUsers(query)).map(toSearchResult);

export const readConversations = async (): Promise<DmConversation[]> =>
  rowsIn(await api.getChatConversations()).map(toConversation);

export type Filter = 'all' | 'unread' | 'groups';

/** Returns pinned conversations first, and the others in the server's order. */
export function filterChats(chats: readonly DmConversation[], filter: Filter): DmConversation[] {
  // Once 'unread' is ruled out, 'all' passes every row, and 'groups' is what remains.
  const matches = chats.filter(({ unreadCount, isGroup }) => {
    if (filter === 'unread') return unreadCount > 0;
    return filter === 'all' || isGroup;
  });
  // `filter` has made a new array, so sorting in place leaves the argument as it was. If only `b`
  // is pinned, 1 - 0 = 1 puts it first; equal rows give 0, and the stable sort keeps their order.
  return matches.sort((a, b) => Number(b.pinned) - Number(a.pinned));
}

const POLL_MS = 10_000;

/** The last loaded conversations, shown immediately when the member comes back from a chat. */
const conversations = new AccountStore<readonly DmConversation[] | undefined>(undefined);

/** Loads the member's conversations regularly. If a load fails, the last ones stay. */
export function useConversations() {
  useCachedScroll();
  const rows = useStore(conversations);
  const [problem, setProblem] = useState<string>();
  const poll = usePolling(readConversations, {
    firstPause: 0,
    pause: POLL_MS,
    onReply(latest) {
      // Keeps the old array if nothing has changed, so a poll without news doesn't give the screen
      // new rows.
      if (!sameContent(conversations.get(), latest)) conversations.set(latest);
      setProblem(undefined);
    },
    onFailure: (error) => setProblem(failureText(error)),
  });
  const { refreshing, onRefresh: refresh } = usePullToRefresh(poll);
  return {
    chats: rows ?? [],
    load: {
      loading: !rows && !problem,
      error: rows ? undefined : problem,
      outdated: Boolean(rows && problem),
      refreshing,
      refresh,
      reload() {
        // Without rows, this turns `loading` true again and removes `error` until the poll has an
        // outcome.
        setProblem(undefined);
        // Nobody waits for this promise, so without the catch a rejected poll would be an
        // unhandled rejection.
        void poll().catch(() => undefined);
      },
    },
  };
}
