import { share } from '../../platform/share';
import { bvAlert } from '../../services/alert';

export interface ShareRequest {
  title?: string;
  url?: string;
  message?: string;
}

/** Opens the share sheet; fails when there is none to show. */
export async function bvShare({ title, url = '', message = url }: ShareRequest): Promise<void> {
  // Android hands on the message alone: a link that isn't in it would be lost.
  const text = message.includes(url) ? message : `${message}\n${url}`.trim();
  const outcome = await share(text, title);
  if (outcome === 'copied') bvAlert('Copied', 'Paste it where you want to share it.');
}
