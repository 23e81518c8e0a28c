import { useEffect, useRef } from 'react';
import { blockUser, listBlocks, unblockUser } from '../../api/chat';
import { showFailure } from '../../member-frame/kit/showFailure';
import { useAction } from '../../member-frame/kit/useAction';
import { useAsync } from '../../member-frame/kit/useAsync';
import { bvAlert } from '../../services/alert';
import { marking, useMark } from '../../services/marks';
import { pageCache } from '../../services/pageCache';

/** Whether the member has blocked somebody. `ask` asks before it changes that. */
export function useBlock(id: number, name: string) {
  const blocked = Boolean(useMark('blocked', id));
  const blocks = useAsync(listBlocks, []);
  const changed = useRef(false);
  useEffect(() => {
    // Ignore the list once the member has changed something, as it may be older.
    if (blocks.data && !changed.current)
      marking.setBlocked(id, blocks.data.map(Number).includes(id));
  }, [blocks.data, id]);

  const changing = useAction(async (isBlocked: boolean) => {
    changed.current = true;
    try {
      await (isBlocked ? blockUser(id) : unblockUser(id));
      marking.setBlocked(id, isBlocked);
      // The server sends only the name of a blocked member, so other pages must load again.
      pageCache.invalidate();
    } catch (error) {
      // The next load shows whether it was done after all.
      changed.current = false;
      showFailure(isBlocked ? 'Could not block' : 'Could not unblock', error);
    }
  });

  function ask(): void {
    const word = blocked ? 'Unblock' : 'Block';
    const outcome = blocked
      ? undefined
      : `${name} will not be able to message you or see your profile. You can undo this in Settings.`;
    bvAlert(`${word} ${name}?`, outcome, [
      { text: 'Cancel', style: 'cancel' },
      { text: word, style: 'destructive', onPress: () => changing.run(!blocked) },
    ]);
  }
  return { blocked, ask };
}
