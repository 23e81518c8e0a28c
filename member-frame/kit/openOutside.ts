import { openAddress } from '../../platform/outside';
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

/** Digits and a leading "+" alone: other signs can be orders to the phone. */
function dialled(address: string): string | false {
  const number = address.slice('tel:'.length).trim();
  const digits = number.replace(/\D/g, '');
  return digits !== '' && `tel:${number.startsWith('+') ? '+' : ''}${digits}`;
}
