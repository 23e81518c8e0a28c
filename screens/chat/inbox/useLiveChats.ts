import { useEffect, useEffectEvent, useState } from 'react';
import { chatSocket } from '@/api/chatSocket';
import { usePullToRefresh } from '@/member-frame/kit/usePolling';
import { useStore } from '@/utils/store';
import { chats, followChats, readChats, showProblem } from './chats';

/** Loads the chats when the inbox opens, and whenever there may be new messages. */
export function useLiveChats() {
  const { refreshing, onRefresh } = usePullToRefresh(readChats);
  const [refreshCount, setRefreshCount] = useState(0);
  const startReading = useEffectEvent(() => {
    // Members who come back have already seen the last error.
    if (chats.get().problem) showProblem(undefined);
    void readChats();
    chatSocket.connect().catch(() => undefined);
  });
  useEffect(() => {
    startReading();
    return followChats();
  }, []);
  const refresh = () => {
    setRefreshCount(refreshCount + 1);
    onRefresh();
  };
  return { lists: useStore(chats), refreshing, refreshCount, refresh };
}
