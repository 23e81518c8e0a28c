/*
 * Holds the platform and username being edited and saves them through earnApi. An undefined draft
 * means that nothing is being edited, and calling save then does nothing. When a save is done, the
 * draft is cleared before onSaved runs.
 */
import { useState } from 'react';
import { earnApi, type Platform } from '@/member-frame/data/earn';
import { useAction } from '@/member-frame/kit/useAction';

interface UsernameDraft {
  platform: Platform;
  username: string;
}

/** Returns the username that the member is editing, and saves it. */
export function useUsername(onSaved: () => void) {
  const [draft, setDraft] = useState<UsernameDraft>();
  const saving = useAction(
    async ({ platform, username }: UsernameDraft) => {
      await earnApi.setHandle(platform, username);
    },
    {
      alert: 'Not saved',
      onDone() {
        setDraft(undefined);
        onSaved();
      },
    },
  );
  return {
    draft,
    busy: saving.busy,
    edit: setDraft,
    save: () => draft && void saving.run(draft),
  };
}
