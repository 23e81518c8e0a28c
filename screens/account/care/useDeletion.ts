import { AccountChanged, account } from '@/api/account';
import { api } from '@/api/backend';
import { forgetDiamondQuiz } from '@/member-frame/data/quizzes';
import { resultOrFind } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { auth } from '@/services/auth';
import { dropUnsentFiles } from '@/services/chat/unsent';
import { deletionRequest } from '@/services/deletionRequest';
import { unfinishedWork } from '@/services/unfinishedWork';
import { unsentForms } from '@/services/unsentForms';
import { dropVideo, keptVideos } from '@/services/videos/keptVideos';
import { mayBeDone } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { type Reply, requireSuccess } from '@/utils/reply';

type Proof = Parameters<typeof api.deleteAccount>[0];

const DONE: Reply = { success: true };

/** Signs out, and removes everything of a member whose account was deleted from this phone. */
function forgetMember(): void {
  void deletionRequest.drop();
  void auth.logout();
  for (const video of keptVideos()) void dropVideo(video);
  dropUnsentFiles();
  void unfinishedWork.forgetMember();
  void unsentForms.forgetMember();
  void forgetDiamondQuiz();
  bvAlert('Account Deleted', 'Your account has been permanently deleted.', [
    { text: 'OK', style: 'cancel' },
  ]);
}

/**
 * Call this when a session has ended. Deleting an account ends all its sessions, so if the reply
 * was lost, any later call may find that out, even after a restart.
 */
export async function finishDeletion(): Promise<void> {
  await unfinishedWork.read();
  let uid: number | undefined;
  // The end of a session closes all alerts. None can be shown while a call of that session ends.
  do {
    await pause(0);
    uid = await deletionRequest.read();
  } while (account.isStale());
  // Somebody may have signed in meanwhile.
  if (!uid || account.uid() !== undefined) return;
  // After a restart, the app doesn't know whose data is on the phone.
  account.setMember(uid);
  forgetMember();
}

/** Deletes the account, and everything of the member on this phone. */
export function useDeletion(failure: string) {
  return useAction(
    async (proof: Proof) => {
      const earlierRequest = await deletionRequest.read();
      await deletionRequest.keep();
      const findDeletion = async () => {
        if (!(await api.isSignedIn())) return DONE;
        await deletionRequest.drop();
        return undefined;
      };
      try {
        const response = api.deleteAccount(proof).then((reply) => requireSuccess(reply, failure));
        await resultOrFind(response, findDeletion);
      } catch (error) {
        if (error instanceof AccountChanged) return;
        // An earlier request has deleted the account. `finishDeletion` tells the member.
        if (earlierRequest && account.uid() === undefined) return;
        if (!mayBeDone(error)) await deletionRequest.drop();
        throw error;
      }
      // If another call has found out first, `finishDeletion` tells the member.
      if (account.uid() !== undefined) forgetMember();
    },
    { alert: 'Error', failure: 'Failed to delete account' },
  );
}
