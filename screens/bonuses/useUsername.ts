import { useState } from 'react';
import { earnApi, type Platform } from '../../member-frame/data/earn';
import { useAction } from '../../member-frame/kit/useAction';

interface Editing {
  platform: Platform;
  typed: string;
}

/** Returns the username that the member is editing, and saves it. */
export function useUsername(saved: () => void) {
  const [editing, setEditing] = useState<Editing>();
  const saving = useAction(
    async ({ platform, typed }: Editing) => {
      await earnApi.setHandle(platform, typed);
    },
    {
      alert: 'Not saved',
      onDone() {
        setEditing(undefined);
        saved();
      },
    },
  );
  return {
    editing,
    busy: saving.busy,
    edit: setEditing,
    save: () => editing && void saving.run(editing),
  };
}
