import { useState } from 'react';
import { earnApi, type Platform } from '../../member-frame/data/earn';
import { useAction } from '../../member-frame/kit/useAction';

interface Editing {
  platform: Platform;
  username: string;
}

/** Returns the username that the member is editing, and saves it. */
export function useUsername(onSaved: () => void) {
  const [editing, setEditing] = useState<Editing>();
  const saving = useAction(
    async ({ platform, username }: Editing) => {
      await earnApi.setHandle(platform, username);
    },
    {
      alert: 'Not saved',
      onDone() {
        setEditing(undefined);
        onSaved();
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
