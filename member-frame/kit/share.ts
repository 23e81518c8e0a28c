import { share } from '../../platform/share';
import { bvAlert } from '../../services/alert';
import { openOutside } from './openOutside';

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

/** Nothing is lost when a member closes the share sheet, or when there is none. */
export const offerToShare = (request: ShareRequest): Promise<void> =>
  bvShare(request).catch(() => undefined);

/** Tells whether the phone has WhatsApp to write the message in. */
export const shareOnWhatsApp = (message: string): Promise<boolean> =>
  openOutside(`whatsapp://send?text=${encodeURIComponent(message)}`);

/** To WhatsApp where the phone has it, else to whatever else there is. */
export async function offerOnWhatsApp(message: string): Promise<void> {
  if (!(await shareOnWhatsApp(message))) await offerToShare({ message });
}

/** Asks whether to share in a chat of the app or with whatever else the phone has. */
export function shareMenu(title: string, toChat: () => void, request: ShareRequest): void {
  bvAlert(title, undefined, [
    { text: 'Send in a Brivano chat', onPress: toChat },
    { text: 'Share another way', onPress: () => offerToShare(request) },
    { text: 'Cancel', style: 'cancel' },
  ]);
}
