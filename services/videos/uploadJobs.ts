import { Store } from '@/utils/store';

export interface UploadJob {
  id: number;
  clipId: number;
  videoUri: string;
  filename: string;
  status: 'queued' | 'reading' | 'uploading' | 'done' | 'failed';
  /** How much of the video has been sent, in percent. */
  progress: number;
  /** To one decimal. 0 if it isn't known, `undefined` until the file has been checked. */
  sizeMB?: number;
  /** Written for the member. */
  error?: string;
  /** The member who started the upload. It doesn't run while another member is signed in. */
  owner: number | undefined;
  /** The member has closed the upload's card. */
  hidden?: boolean;
  /** The video was sent before, and may have arrived. */
  hasBeenSent: boolean;
  /** How long the upload waits after the next lost connection before it continues automatically. */
  wait?: number;
}

/** Whether the member sees a card for the upload. */
export const isShown = ({ hidden, status }: UploadJob): boolean => !hidden && status !== 'done';

/** Not in `uploads.ts`, as that is only loaded if there is something to upload. */
export const uploadJobs = new Store<readonly UploadJob[]>([]);
