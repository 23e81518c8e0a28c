import { share } from '../platform/share';
import { bvAlert } from '../services/alert';

interface ShareRequest {
  title?: string;
  url?: string;
  message?: string;
}

/** Opens the share sheet; fails when there is none to show. */
export async function bvShare({ title, url, message = url ?? '' }: ShareRequest): Promise<void> {
  const outcome = await share({ title, url, message });
  if (outcome === 'copied') bvAlert('Copied', 'Paste it where you want to share it.');
}
