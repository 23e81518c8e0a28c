/*
 * Finds one chat in the member's conversation list and lets a page show and change whether it is
 * muted. A value still being saved wins over the local copy, which starts from the loaded list and
 * takes the new value once setMuted succeeds.
 */
import { listConversations, setMuted } from '@/api/chat';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';

/** Whether a chat is muted. Undefined if the chat isn't in the member's list. */
export function useMute(conversationId: string) {
  const load = useAsync(async () => {
    if (!conversationId) return undefined;
    const conversation = (await listConversations()).find(
      ({ id }) => String(id) === conversationId,
    );
    // The wrapping object keeps a chat that is not in the list (undefined) apart from one that is
    // listed but not muted (false).
    return conversation && { isMuted: Boolean(conversation.isMuted) };
  }, [conversationId]);
  const [chat, setChat] = useLocalCopy(load.data);
  const { pendingValueOf, change } = useOptimisticChanges<boolean>(async (id, isMuted) => {
    try {
      await setMuted(id, isMuted);
      setChat(() => ({ isMuted }));
    } catch (error) {
      showFailure('Could not change that', error, 'Please try again.');
    }
  });
  const pendingMuted = pendingValueOf(conversationId);
  return {
    isMuted: pendingMuted ?? chat?.isMuted,
    isSaving: pendingMuted !== undefined,
    changeMuted: (isMuted: boolean) => void change(conversationId, isMuted),
  };
}
