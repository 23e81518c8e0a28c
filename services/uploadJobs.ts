import { Store } from '../utils/store';

export interface UploadJob {
  clipId: number;
  videoUri: string;
  filename: string;
  status: 'queued' | 'reading' | 'uploading' | 'done' | 'failed';
  /** From 0 to 100. */
  progress: number;
  /** To one decimal; 0 when it isn't known, absent until the file was looked at. */
  sizeMB?: number;
  /** Written for the member. */
  error?: string;
  /** The member who started it: it runs under no other. */
  owner: number | undefined;
}

/** Apart from the queue that works on them, which only comes when there is something to send. */
export const uploadJobs = new Store<readonly UploadJob[]>([]);
