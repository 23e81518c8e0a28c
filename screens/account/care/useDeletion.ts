import { AccountChanged, account } from '../../../api/account';
import { api } from '../../../api/backend';
import { forgetQuiz } from '../../../member-frame/data/quizzes';
import { orFound } from '../../../member-frame/kit/once';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { auth } from '../../../services/auth';
import { dropVideo, keptVideos } from '../../../services/keptVideos';
import { unfinishedWork } from '../../../services/unfinishedWork';
import { dropUnsentFiles } from '../../../services/unsent';
import { unsentForms } from '../../../services/unsentForms';
import { pause } from '../../../utils/pause';
import { type Reply, requireSuccess } from '../../../utils/reply';

type Proof = Parameters<typeof api.deleteAccount>[0];

const DONE: Reply = { success: true };

/**
 * Finds out whether the account was deleted. That ends all its sessions, so a member who is still
 * signed in still has the account.
 */
async function findDeletion(): Promise<Reply | undefined> {
  return (await api.isSignedIn()) ? undefined : DONE;
}

/** Deletes the account, signs out, and removes everything of the member from this phone. */
export function useDeletion(failure: string) {
  return useAction(
    async (proof: Proof) => {
      const videos = keptVideos();
      let isExpired = false;
      const stop = account.onChange((_, expired) => {
        isExpired = expired;
      });
      try {
        const removed = api.deleteAccount(proof).then((reply) => requireSuccess(reply, failure));
        await orFound(removed, findDeletion);
      } catch (error) {
        // Another call may have been the first to find out that the session has ended.
        if (!(error instanceof AccountChanged && isExpired)) throw error;
        await pause(0);
      } finally {
        stop();
      }
      if (account.uid() !== undefined && isExpired) return;
      void auth.logout();
      for (const video of videos) void dropVideo(video);
      dropUnsentFiles();
      void unfinishedWork.forget();
      void unsentForms.forget();
      void forgetQuiz();
      bvAlert('Account Deleted', 'Your account has been permanently deleted.', [
        { text: 'OK', style: 'cancel' },
      ]);
    },
    { alert: 'Error', failure: 'Failed to delete account' },
  );
}
