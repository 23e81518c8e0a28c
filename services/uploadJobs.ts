import { Store } from '../utils/store';

export interface UploadJob {
  id: number;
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
  /** The member wants to see no card of it. */
  hidden?: boolean;
  /** It was sent before, and may have arrived. */
  tried: boolean;
  /** How long it rests after the next failure; after one it goes on by itself. */
  wait?: number;
}

/** What the member is shown of them. */
export const isShown = ({ hidden, status }: UploadJob): boolean => !hidden && status !== 'done';

/** Apart from the queue that works on them, which only comes when there is something to send. */
export const uploadJobs = new Store<readonly UploadJob[]>([]);
