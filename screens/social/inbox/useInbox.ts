/*
 * Loads the notifications and keeps an editable copy of them in state, with the unread count and
 * the local unread marks. Marking one as read changes the copy before the server answers, while
 * deleting, marking all and clearing change it afterwards. Marking as unread stays local, so those
 * marks are put back whenever newly loaded data replaces the copy.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import { readOlderNotices } from '@/member-frame/data/members';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { refreshFigures } from '@/services/headerFigures';
import { pageCache } from '@/services/pageCache';
import { logAndThrow } from '@/utils/failure';
import { firstPresent, number, type Wire } from '@/utils/json';
import { requireSuccess, throwIfRefused } from '@/utils/reply';
import { countUnread, type InboxNotification, toInboxNotification } from './records';

type Id = InboxNotification['id'];

const readInbox = async (): Promise<InboxNotification[]> =>
  (await readOlderNotices()).map(toInboxNotification);

interface Inbox {
  source: InboxNotification[];
  items: InboxNotification[];
  unreadCount: number;
  /** Notifications that the member has marked as unread. The server doesn't know about these. */
  markedUnreadIds: readonly Id[];
}

function toInbox(notifications: InboxNotification[], markedUnreadIds: readonly Id[] = []): Inbox {
  // With notifications 1 and 2 both read on the server and 2 among the marked ids, 2 becomes
  // unread and the count is 1.
  const items = notifications.map((one) =>
    markedUnreadIds.includes(one.id) ? { ...one, is_read: false } : one,
  );
  return { source: notifications, items, unreadCount: countUnread(items), markedUnreadIds };
}

/**
 * One constant array, because a new `[]` on each render would differ from `inbox.source` every
 * time and set state without end.
 */
const NO_NOTIFICATIONS: InboxNotification[] = [];

/** Holds the notifications, and lets the member mark and delete them. */
export function useInbox() {
  const load = useCached(
    'older-notifications',
    () => readInbox().catch(logAndThrow('Notifications error:')),
    [],
  );
  const { data = NO_NOTIFICATIONS } = load;
  const [inbox, setInbox] = useState(() => toInbox(data));
  // Setting state during rendering makes React render again at once with the new copy. The check
  // on `source` ends this, since `toInbox` stores the same `data` there.
  if (inbox.source !== data) setInbox(toInbox(data, inbox.markedUnreadIds));

  // The count moves by one without looking at the row, so call this for a real change of state, as
  // `toggleRead` does.
  const setRead = (id: Id, is_read: boolean) =>
    setInbox((previous) => ({
      ...previous,
      items: previous.items.map((one) => (one.id === id ? { ...one, is_read } : one)),
      unreadCount: Math.max(0, previous.unreadCount + (is_read ? -1 : 1)),
      markedUnreadIds: is_read
        ? previous.markedUnreadIds.filter((other) => other !== id)
        : [...previous.markedUnreadIds, id],
    }));
  const removeItems = (isRemoved: (one: InboxNotification) => boolean, reply: Wire = {}) =>
    setInbox((previous) => {
      const items = previous.items.filter((one) => !isRemoved(one));
      // Marks of removed notifications are dropped first, because the length of this list enters
      // the count below.
      const markedUnreadIds = previous.markedUnreadIds.filter((id) =>
        items.some((one) => one.id === id),
      );
      const count = firstPresent(reply.unread_count);
      // The server doesn't count the marked ones as unread, so they are added: its 4 and one mark
      // here make 5. Without a count in the reply the old number stays, which fits clearing, as
      // that removes read items.
      const newUnreadCount =
        count === undefined ? previous.unreadCount : number(count) + markedUnreadIds.length;
      return { ...previous, items, markedUnreadIds, unreadCount: newUnreadCount };
    });

  /** The row shows as read immediately, whether or not the server saves it. */
  function markRead(id: Id): void {
    setRead(id, true);
    api.markNotificationRead(id).then(refreshOthers, () => undefined);
  }

  async function remove(id: Id): Promise<void> {
    // Waits for the server, so if this throws, the item stays in the list.
    const reply = await api.deleteNotification(id).then(requireSuccess);
    removeItems((one) => one.id === id, reply);
    refreshOthers();
  }

  const markingAll = useAction(async () => {
    throwIfRefused(await api.markAllNotificationsRead());
    setInbox((previous) => ({
      ...previous,
      items: previous.items.map((one) => ({ ...one, is_read: true })),
      unreadCount: 0,
      markedUnreadIds: [],
    }));
    refreshOthers();
  });

  const clearing = useAction(async () => {
    if (inbox.markedUnreadIds.length === 0) {
      await api.deleteReadNotifications().then(requireSuccess);
      removeItems((one) => one.is_read);
    } else {
      // The server would also delete those that were marked as unread here.
      for (const { id } of inbox.items.filter((one) => one.is_read)) {
        // One at a time, with each row removed after its own deletion, so a failure halfway leaves
        // the undeleted ones in the list.
        await api.deleteNotification(id).then(requireSuccess);
        removeItems((one) => one.id === id);
      }
    }
    refreshOthers();
  });

  const { items, unreadCount } = inbox;
  return {
    load,
    items,
    unreadCount,
    markRead,
    toggleRead: ({ id, is_read }: InboxNotification) =>
      is_read ? setRead(id, false) : markRead(id),
    remove,
    markingAll,
    clearing,
  };
}

/** Updates the number on the bell, and makes other pages load again. */
function refreshOthers(): void {
  pageCache.clear();
  void refreshFigures();
}
