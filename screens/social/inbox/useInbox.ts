import { useState } from 'react';
import { api } from '../../../api/backend';
import { olderNotices } from '../../../member-frame/data/members';
import { useAction } from '../../../member-frame/kit/useAction';
import { useCached } from '../../../member-frame/kit/useCached';
import { refreshFigures } from '../../../services/figures';
import { pageCache } from '../../../services/pageCache';
import { logged } from '../../../utils/failure';
import { number, present, type Wire } from '../../../utils/json';
import { requireSuccess, throwIfRefused } from '../../../utils/reply';
import { type InboxNotification, mapNotif, unreadOf } from './records';

type Id = InboxNotification['id'];

const readInbox = async (): Promise<InboxNotification[]> => (await olderNotices()).map(mapNotif);

interface Held {
  from: InboxNotification[];
  all: InboxNotification[];
  unread: number;
  /** Notifications that the member has marked as unread. The server doesn't know about these. */
  keptUnread: readonly Id[];
}

function heldFrom(from: InboxNotification[], keptUnread: readonly Id[] = []): Held {
  const all = from.map((one) => (keptUnread.includes(one.id) ? { ...one, is_read: false } : one));
  return { from, all, unread: unreadOf(all), keptUnread };
}

const NONE: InboxNotification[] = [];

/** Holds the notifications, and lets the member mark and delete them. */
export function useInbox() {
  const load = useCached(
    'older-notifications',
    () => readInbox().catch(logged('Notifications error:')),
    [],
  );
  const { data = NONE } = load;
  const [held, setHeld] = useState(() => heldFrom(data));
  if (held.from !== data) setHeld(heldFrom(data, held.keptUnread));

  const setRead = (id: Id, is_read: boolean) =>
    setHeld((now) => ({
      ...now,
      all: now.all.map((one) => (one.id === id ? { ...one, is_read } : one)),
      unread: Math.max(0, now.unread + (is_read ? -1 : 1)),
      keptUnread: is_read
        ? now.keptUnread.filter((other) => other !== id)
        : [...now.keptUnread, id],
    }));
  const takeOut = (gone: (one: InboxNotification) => boolean, reply: Wire = {}) =>
    setHeld((now) => {
      const all = now.all.filter((one) => !gone(one));
      const keptUnread = now.keptUnread.filter((id) => all.some((one) => one.id === id));
      const counted = present(reply.unread_count);
      const unread = counted === undefined ? now.unread : number(counted) + keptUnread.length;
      return { ...now, all, keptUnread, unread };
    });

  /** The row shows as read immediately, whether or not the server saves it. */
  function markRead(id: Id): void {
    setRead(id, true);
    api.markNotificationRead(id).then(changed, () => undefined);
  }

  async function remove(id: Id): Promise<void> {
    const reply = await api.deleteNotification(id).then(requireSuccess);
    takeOut((one) => one.id === id, reply);
    changed();
  }

  const markingAll = useAction(async () => {
    throwIfRefused(await api.markAllNotificationsRead());
    setHeld((now) => ({
      ...now,
      all: now.all.map((one) => ({ ...one, is_read: true })),
      unread: 0,
      keptUnread: [],
    }));
    changed();
  });

  const clearing = useAction(async () => {
    if (held.keptUnread.length === 0) {
      await api.deleteReadNotifications().then(requireSuccess);
      takeOut((one) => one.is_read);
    } else {
      // The server would also delete those that were marked as unread here.
      for (const { id } of held.all.filter((one) => one.is_read)) {
        await api.deleteNotification(id).then(requireSuccess);
        takeOut((one) => one.id === id);
      }
    }
    changed();
  });

  const { all, unread } = held;
  return {
    load,
    all,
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
function changed(): void {
  pageCache.clear();
  void refreshFigures();
}
