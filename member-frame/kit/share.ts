import { openShareSheet } from '@/platform/share';
import { bvAlert } from '@/services/alert';
import { openOutside } from './openOutside';

export interface ShareRequest {
  title?: string;
  /** What friends should open. Not a picture: they would tap it and could do nothing. */
  url?: string;
  message?: string;
}

/** Opens the share sheet. Throws if there is none. */
export async function bvShare({ title, url = '', message = url }: ShareRequest): Promise<void> {
  // Android only passes on the message, so the link has to be in it.
  const text = message.includes(url) ? message : `${message}\n${url}`.trim();
  const outcome = await openShareSheet(text, title);
  if (outcome === 'copied') bvAlert('Copied', 'Paste it where you want to share it.');
}

/** Like `bvShare`, but never throws: nothing is lost if there is no share sheet. */
export const offerToShare = (request: ShareRequest): Promise<void> =>
  bvShare(request).catch(() => undefined);

/** Opens WhatsApp with the message. Returns false if the phone doesn't have WhatsApp. */
export const shareOnWhatsApp = (message: string): Promise<boolean> =>
  openOutside(`whatsapp://send?text=${encodeURIComponent(message)}`);

/** Shares a message with WhatsApp, or with the share sheet if the phone doesn't have WhatsApp. */
export async function offerOnWhatsApp(message: string): Promise<void> {
  if (!(await shareOnWhatsApp(message))) await offerToShare({ message });
}

/** Asks whether to share in a Brivano chat or another way. */
export function askHowToShare(title: string, openChat: () => void, request: ShareRequest): void {
  bvAlert(title, undefined, [
    { text: 'Send in a Brivano chat', onPress: openChat },
    { text: 'Share another way', onPress: () => offerToShare(request) },
    { text: 'Cancel', style: 'cancel' },
  ]);
}
