import { useState } from 'react';
import { api } from '../../../api/backend';
import { readOlderNotices } from '../../../member-frame/data/members';
import { useAction } from '../../../member-frame/kit/useAction';
import { useCached } from '../../../member-frame/kit/useCached';
import { refreshFigures } from '../../../services/figures';
import { pageCache } from '../../../services/pageCache';
import { logAndThrow } from '../../../utils/failure';
import { firstPresent, number, type Wire } from '../../../utils/json';
import { requireSuccess, throwIfRefused } from '../../../utils/reply';
import { type InboxNotification, mapNotif, unreadOf } from './records';

type Id = InboxNotification['id'];

const readInbox = async (): Promise<InboxNotification[]> =>
  (await readOlderNotices()).map(mapNotif);

interface Inbox {
  from: InboxNotification[];
  items: InboxNotification[];
  unread: number;
  /** Notifications that the member has marked as unread. The server doesn't know about these. */
  keptUnread: readonly Id[];
}

function toInbox(notifications: InboxNotification[], keptUnread: readonly Id[] = []): Inbox {
  const items = notifications.map((one) =>
    keptUnread.includes(one.id) ? { ...one, is_read: false } : one,
  );
  return { from: notifications, items, unread: unreadOf(items), keptUnread };
}

const NONE: InboxNotification[] = [];

/** Holds the notifications, and lets the member mark and delete them. */
export function useInbox() {
  const load = useCached(
    'older-notifications',
    () => readInbox().catch(logAndThrow('Notifications error:')),
    [],
  );
  const { data = NONE } = load;
  const [inbox, setInbox] = useState(() => toInbox(data));
  if (inbox.from !== data) setInbox(toInbox(data, inbox.keptUnread));

  const setRead = (id: Id, is_read: boolean) =>
    setInbox((previous) => ({
      ...previous,
      items: previous.items.map((one) => (one.id === id ? { ...one, is_read } : one)),
      unread: Math.max(0, previous.unread + (is_read ? -1 : 1)),
      keptUnread: is_read
        ? previous.keptUnread.filter((other) => other !== id)
        : [...previous.keptUnread, id],
    }));
  const takeOut = (isGone: (one: InboxNotification) => boolean, reply: Wire = {}) =>
    setInbox((previous) => {
      const items = previous.items.filter((one) => !isGone(one));
      const keptUnread = previous.keptUnread.filter((id) => items.some((one) => one.id === id));
      const count = firstPresent(reply.unread_count);
      const unread = count === undefined ? previous.unread : number(count) + keptUnread.length;
      return { ...previous, items, keptUnread, unread };
    });

  /** The row shows as read immediately, whether or not the server saves it. */
  function markRead(id: Id): void {
    setRead(id, true);
    api.markNotificationRead(id).then(refreshOthers, () => undefined);
  }

  async function remove(id: Id): Promise<void> {
    const reply = await api.deleteNotification(id).then(requireSuccess);
    takeOut((one) => one.id === id, reply);
    refreshOthers();
  }

  const markingAll = useAction(async () => {
    throwIfRefused(await api.markAllNotificationsRead());
    setInbox((previous) => ({
      ...previous,
      items: previous.items.map((one) => ({ ...one, is_read: true })),
      unread: 0,
      keptUnread: [],
    }));
    refreshOthers();
  });

  const clearing = useAction(async () => {
    if (inbox.keptUnread.length === 0) {
      await api.deleteReadNotifications().then(requireSuccess);
      takeOut((one) => one.is_read);
    } else {
      // The server would also delete those that were marked as unread here.
      for (const { id } of inbox.items.filter((one) => one.is_read)) {
        await api.deleteNotification(id).then(requireSuccess);
        takeOut((one) => one.id === id);
      }
    }
    refreshOthers();
  });

  const { items, unread } = inbox;
  return {
    load,
    items,
    unread,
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
