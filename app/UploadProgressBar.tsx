import { loadable } from '@/member-frame/kit/loadable';
import { authStore } from '@/services/auth';
import { isShown, uploadJobs } from '@/services/videos/uploadJobs';
import { useStore } from '@/utils/store';

const UploadCards = loadable(
  () => import('./UploadCards'),
  undefined,
  () => undefined,
);

/** Shows the signed-in member's uploads. The code of the cards is only loaded if there are any. */
export function UploadProgressBar() {
  const uid = useStore(authStore, ({ user }) => user?.uid);
  const hasUploads = useStore(uploadJobs, (jobs) =>
    jobs.some((job) => job.owner === uid && isShown(job)),
  );
  return hasUploads ? <UploadCards owner={uid} /> : null;
}
