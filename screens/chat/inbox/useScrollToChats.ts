import { useContext, useEffect, useRef, useState } from 'react';
import type { FlatList, LayoutChangeEvent } from 'react-native';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { pageCache } from '@/services/pageCache';
import { space } from '@/theme/tokens';

/** Content above the chats may load a moment later and move them down. */
const SETTLING_MS = 2_000;
/**
 * On a slow connection, chats load after the page opens. After this long, the page no longer
 * scrolls to them, as the member may be reading.
 */
const MAX_WAIT_MS = 20_000;
/** The height of two chats. If there is room for them, the page stays at its top. */
const TWO_CHATS_HEIGHT = 148;
/** The padding of the page, above and below. The list covers it too. */
const PAGE_PADDING = space.lg + 48;

/**
 * Scrolls the inbox to the chats if some are unread, but hardly any in sight, as on a small phone.
 * Doesn't scroll if the member has touched the page or came back to it.
 */
export function useScrollToChats(hasUnread: boolean) {
  const view = useRef<FlatList>(null);
  const step = useContext(HistoryStep);
  const [deadline] = useState(() => {
    const isBack = step !== undefined && pageCache.isCaching(step);
    return isBack ? 0 : Date.now() + MAX_WAIT_MS;
  });
  const headHeight = useRef(0);
  const pageHeight = useRef(0);
  const scrollUntil = useRef(deadline);

  const scrollToChats = () => {
    if (!hasUnread || Date.now() > scrollUntil.current) return;
    scrollUntil.current = Math.min(scrollUntil.current, Date.now() + SETTLING_MS);
    // Either may be measured first.
    if (!pageHeight.current || pageHeight.current - headHeight.current >= TWO_CHATS_HEIGHT) return;
    view.current?.scrollToOffset({ offset: headHeight.current, animated: false });
  };
  useEffect(scrollToChats, [hasUnread]);
  return {
    view,
    stopScrolling: () => {
      scrollUntil.current = 0;
    },
    measurePage: ({ nativeEvent }: LayoutChangeEvent) => {
      pageHeight.current = nativeEvent.layout.height + PAGE_PADDING;
      scrollToChats();
    },
    measureHead: ({ nativeEvent }: LayoutChangeEvent) => {
      headHeight.current = nativeEvent.layout.height + space.lg;
      scrollToChats();
    },
  };
}
