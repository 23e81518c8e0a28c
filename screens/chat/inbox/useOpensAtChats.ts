import { useContext, useEffect, useRef, useState } from 'react';
import type { FlatList, LayoutChangeEvent } from 'react-native';
import { HistoryStep } from '../../../member-frame/kit/historyStep';
import { pageCache } from '../../../services/pageCache';
import { space } from '../../../theme/tokens';

/** What stands above the chats may arrive a moment after them, and moves them down. */
const SETTLING_MS = 2_000;
/** Chats come later than the page on a slow line; who has read on by then stays there. */
const LONGEST_MS = 20_000;

/**
 * On a small phone the chats stand far down: with unread ones the inbox opens at them, unless the
 * member has touched it by then. Who comes back finds their place.
 */
export function useOpensAtChats(hasUnread: boolean) {
  const view = useRef<FlatList>(null);
  const step = useContext(HistoryStep);
  const [latest] = useState(() => {
    const isBack = step !== undefined && pageCache.by(step);
    return isBack ? 0 : Date.now() + LONGEST_MS;
  });
  const head = useRef(0);
  const until = useRef(latest);

  const lead = () => {
    if (!hasUnread || Date.now() > until.current) return;
    until.current = Math.min(until.current, Date.now() + SETTLING_MS);
    view.current?.scrollToOffset({ offset: head.current, animated: false });
  };
  useEffect(lead, [hasUnread]);
  return {
    view,
    stay: () => {
      until.current = 0;
    },
    measure: ({ nativeEvent }: LayoutChangeEvent) => {
      head.current = nativeEvent.layout.height + space.lg;
      lead();
    },
  };
}
