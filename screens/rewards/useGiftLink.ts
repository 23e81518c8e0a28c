import { useState } from 'react';
import {
  createGiftLink,
  type GiftLink,
  giftLinkOnce,
  readGiftLink,
} from '../../member-frame/data/giftLinks';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { useAction } from '../../member-frame/kit/useAction';
import { useAsync } from '../../member-frame/kit/useAsync';

/** The member's only gift link, or the form to create it with a note. */
export function useGiftLink(create = createGiftLink) {
  const load = useAsync(readGiftLink, []);
  const [newLink, setNewLink] = useState<GiftLink>();
  const [{ note }, setForm, forget] = useFormDraft('gift', () => ({ note: '' }));
  const creating = useAction(create, {
    alert: 'Error',
    failure: 'Could not create gift link',
    once: giftLinkOnce,
    draft: { args: [note], forget },
    onDone(link) {
      setNewLink(link);
      // If the first load failed, this may be an older link with another note.
      load.reloadQuietly();
    },
  });
  return {
    isLoading: load.loading,
    link: load.data ?? newLink,
    note,
    changeNote: (text: string) => setForm({ note: text }),
    busy: creating.busy,
    create: () => creating.run(note),
  };
}
