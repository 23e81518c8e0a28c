import { useEffect, useRef } from 'react';
import { blockUser, listBlocks, unblockUser } from '@/api/chat';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { marking, useMark } from '@/services/marks';
import { pageCache } from '@/services/pageCache';

/** Whether the member has blocked somebody. `confirmBlocking` asks before it changes that. */
export function useBlock(id: number, name: string) {
  const isBlocked = Boolean(useMark('blocked', id));
  const blocks = useAsync(listBlocks, []);
  const hasChanged = useRef(false);
  useEffect(() => {
    // Ignore the list once the member has changed something, as it may be older.
    if (blocks.data && !hasChanged.current)
      marking.setBlocked(id, blocks.data.map(Number).includes(id));
  }, [blocks.data, id]);

  const changing = useAction(async (shouldBlock: boolean) => {
    hasChanged.current = true;
    try {
      await (shouldBlock ? blockUser(id) : unblockUser(id));
      marking.setBlocked(id, shouldBlock);
      // The server sends only the name of a blocked member, so other pages must load again.
      pageCache.invalidate();
    } catch (error) {
      // The next load shows whether it was done after all.
      hasChanged.current = false;
      showFailure(shouldBlock ? 'Could not block' : 'Could not unblock', error);
    }
  });

  function confirmBlocking(): void {
    const verb = isBlocked ? 'Unblock' : 'Block';
    const explanation = isBlocked
      ? undefined
      : `${name} will not be able to message you or see your profile. You can undo this in Settings.`;
    bvAlert(`${verb} ${name}?`, explanation, [
      { text: 'Cancel', style: 'cancel' },
      { text: verb, style: 'destructive', onPress: () => changing.run(!isBlocked) },
    ]);
  }
  return { isBlocked, confirmBlocking };
}
