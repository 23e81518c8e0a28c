import { loadable } from '../member-frame/kit/loadable';
import { authStore } from '../services/auth';
import { isShown, uploadJobs } from '../services/uploadJobs';
import { useStore } from '../utils/store';

const UploadCards = loadable(
  () => import('./UploadCards'),
  undefined,
  () => undefined,
);

/** Shows the uploads of the signed-in member; what draws them comes with the first one. */
export function UploadProgressBar() {
  const uid = useStore(authStore, ({ user }) => user?.uid);
  const any = useStore(uploadJobs, (jobs) => jobs.some((job) => job.owner === uid && isShown(job)));
  return any ? <UploadCards owner={uid} /> : null;
}
