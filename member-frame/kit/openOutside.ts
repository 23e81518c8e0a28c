import { openAddress } from '../../platform/outside';
import { BACKEND_ORIGIN } from '../../platform/settings';
import { bvAlert } from '../../services/alert';

/** What servers and other members may send us to. Anything else could start what nobody asked for. */
const OPENED = /^(?:https?:\/\/[^/]|mailto:|geo:|whatsapp:\/\/send\?)/i;
const PHONE = /^tel:/i;

/** What to say when nothing can open the address. */
interface Words {
  title: string;
  message?: string;
}

/**
 * Opens a web page, a call, a mail, a place on the map or a WhatsApp message in the phone's own app.
 * Tells whether that worked; the member hears of a failure only in the words given here.
 */
export async function openOutside(address: string, words?: Words): Promise<boolean> {
  const allowed = PHONE.test(address) ? dialled(address) : OPENED.test(address) && address;
  try {
    if (!allowed) throw new Error('Not an address to open.');
    await openAddress(allowed);
    return true;
  } catch {
    if (words) bvAlert(words.title, words.message);
    return false;
  }
}

/**
 * A notification can lead to a page of the server that is made to be printed. Tells whether this
 * one does; all others lead to pages of the app.
 */
export function opensPrint(url: string): boolean {
  const isPrint = url.startsWith('/print/');
  if (isPrint) void openOutside(BACKEND_ORIGIN + url, { title: 'That page could not be opened.' });
  return isPrint;
}

/** Digits and a leading "+" alone: other signs can be orders to the phone. */
function dialled(address: string): string | false {
  const number = address.slice('tel:'.length).trim();
  const digits = number.replace(/\D/g, '');
  return digits !== '' && `tel:${number.startsWith('+') ? '+' : ''}${digits}`;
}
