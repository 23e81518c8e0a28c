/*
 * Picks a square photo, uploads it and then updates the shared member store, with useAction
 * supplying the busy flag and the run function.
 */
import { api } from '@/api/backend';
import { useAction } from '@/member-frame/kit/useAction';
import { pickSmallPhoto } from '@/platform/pickers';
import { meStore } from '@/services/me';
import { record, text } from '@/utils/json';
import { refusalOf } from '@/utils/reply';

/** Changes the member's picture, which appears everywhere as soon as the server has it. */
export const useAvatarUpload = () =>
  useAction(
    async () => {
      // Without an image the action ends quietly: nothing is uploaded and no error is thrown.
      const image = await pickSmallPhoto({ maxSide: 800, quality: 0.7, isSquare: true });
      if (!image) return;
      const reply = record(await api.uploadAvatar(image));
      const url =
        text(record(reply.data).avatar_url) || text(record(record(reply.result).data).avatar_url);
      // The address may sit under data or under result.data. A reply with neither counts as
      // failed, and throwing here keeps the store untouched. The refresh is awaited first, so
      // bumpAvatar works on the reloaded member.
      if (!url) throw new Error(refusalOf(reply) || 'Could not update your photo.');
      await meStore.refresh();
      meStore.bumpAvatar(url);
    },
    { alert: 'Upload failed' },
  );
