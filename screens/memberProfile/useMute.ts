import { listConversations, setMuted } from '../../api/chat';
import { tellFailure } from '../../member-frame/kit/tellFailure';
import { useAsync } from '../../member-frame/kit/useAsync';
import { useLocalCopy } from '../../member-frame/kit/useLocalCopy';
import { useOptimisticChanges } from '../../member-frame/kit/useOptimisticChanges';

/** Whether a chat is muted. Undefined if the chat isn't in the member's list. */
export function useMute(conversationId: string) {
  const load = useAsync(async () => {
    if (!conversationId) return undefined;
    const found = (await listConversations()).find(({ id }) => String(id) === conversationId);
    return found && { muted: Boolean(found.isMuted) };
  }, [conversationId]);
  const [chat, hold] = useLocalCopy(load.data);
  const { changing, change } = useOptimisticChanges<boolean>(async (id, wanted) => {
    try {
      await setMuted(id, wanted);
      hold(() => ({ muted: wanted }));
    } catch (error) {
      tellFailure('Could not change that', error, 'Please try again.');
    }
  });
  const now = changing(conversationId);
  return {
    muted: now ?? chat?.muted,
    saving: now !== undefined,
    mute: (wanted: boolean) => void change(conversationId, wanted),
  };
}
