import { useState } from 'react';
import { listConversations, setMuted } from '../../api/chat';
import { tellFailure } from '../../member-frame/kit/tellFailure';
import { useAsync } from '../../member-frame/kit/useAsync';
import { useChanges } from '../../member-frame/kit/useChanges';

/** Whether a chat is muted; none without a chat that the member's list names. */
export function useMute(conversationId: string) {
  const load = useAsync(async () => {
    if (!conversationId) return undefined;
    const found = (await listConversations()).find(({ id }) => String(id) === conversationId);
    return found && Boolean(found.isMuted);
  }, [conversationId]);
  const [saved, setSaved] = useState<boolean>();
  const { changing, change } = useChanges<boolean>(async (id, wanted) => {
    try {
      await setMuted(id, wanted);
      setSaved(wanted);
    } catch (error) {
      tellFailure('Could not change that', error, 'Please try again.');
    }
  });
  const now = changing(conversationId);
  return {
    muted: now ?? saved ?? load.data,
    saving: now !== undefined,
    mute: (wanted: boolean) => void change(conversationId, wanted),
  };
}
