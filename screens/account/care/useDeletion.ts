import { AccountChanged, account } from '../../../api/account';
import { api } from '../../../api/backend';
import { forgetQuiz } from '../../../member-frame/data/quizzes';
import { orFound } from '../../../member-frame/kit/once';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { auth } from '../../../services/auth';
import { dropVideo, type KeptVideo, keptVideos } from '../../../services/keptVideos';
import { unfinishedWork } from '../../../services/unfinishedWork';
import { dropUnsentFiles } from '../../../services/unsent';
import { unsentForms } from '../../../services/unsentForms';
import { mayBeDone } from '../../../utils/failure';
import { pause } from '../../../utils/pause';
import { type Reply, requireSuccess } from '../../../utils/reply';

type Proof = Parameters<typeof api.deleteAccount>[0];

const DONE: Reply = { success: true };

const HOUR = 3_600_000;

/** Signs out, and removes everything of a member whose account was deleted from this phone. */
function leaveNothing(videos: KeptVideo[]): void {
  void auth.logout();
  for (const video of videos) void dropVideo(video);
  dropUnsentFiles();
  void unfinishedWork.forget();
  void unsentForms.forget();
  void forgetQuiz();
  bvAlert('Account Deleted', 'Your account has been permanently deleted.', [
    { text: 'OK', style: 'cancel' },
  ]);
}

/** Deletes the account, and everything of the member on this phone. */
export function useDeletion(failure: string) {
  return useAction(
    async (proof: Proof) => {
      const videos = keptVideos();
      const sentAt = Date.now();
      // Deleting the account ends all its sessions. If the reply was lost, any later call may find
      // that out.
      const stop = account.onChange(async (_, expired) => {
        stop();
        // A session that ends much later has expired for another reason.
        if (!expired || Date.now() - sentAt > HOUR) return;
        // The change closes all alerts, and that call can't show any until it has ended.
        do await pause(0);
        while (account.isLate());
        leaveNothing(videos);
      });
      const findDeletion = async () => {
        if (!(await api.isSignedIn())) return DONE;
        stop();
        return undefined;
      };
      try {
        const removed = api.deleteAccount(proof).then((reply) => requireSuccess(reply, failure));
        await orFound(removed, findDeletion);
      } catch (error) {
        if (error instanceof AccountChanged) return;
        if (!mayBeDone(error)) stop();
        throw error;
      }
      stop();
      leaveNothing(videos);
    },
    { alert: 'Error', failure: 'Failed to delete account' },
  );
}
