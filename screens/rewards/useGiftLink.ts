import { useState } from 'react';
import {
  createGiftLink,
  type GiftLink,
  giftLinkOnce,
  readGiftLink,
} from '@/member-frame/data/giftLinks';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useAsync } from '@/member-frame/kit/useAsync';

/** The member's only gift link, or the form to create it with a note. */
export function useGiftLink(create = createGiftLink) {
  const load = useAsync(readGiftLink, []);
  const [newLink, setNewLink] = useState<GiftLink>();
  const form = useForm({
    name: 'gift',
    initial: { note: '' },
    request: ({ note }: { note: string }) => note,
    keepsSpaces: true,
    send: create,
    alert: 'Error',
    failure: 'Could not create gift link',
    once: giftLinkOnce,
    onDone(link) {
      setNewLink(link);
      // If the first load failed, this may be an older link with another note.
      load.reloadQuietly();
    },
  });
  return { isLoading: load.loading, link: load.data ?? newLink, form };
}
