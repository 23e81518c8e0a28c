import { openAddress } from '@/platform/outside';
import { BACKEND_ORIGIN } from '@/platform/settings';
import { bvAlert } from '@/services/alert';

/**
 * The links of servers and other members that may be opened. Other kinds could start something that
 * the member didn't ask for. With an "@", a backslash or white space in its host, a web address can
 * lead to a different host than it seems to.
 */
const ALLOWED_ADDRESS = /^(?:https?:\/\/[^\s\\@/?#]+(?:[/?#]|$)|mailto:|geo:|whatsapp:\/\/send\?)/i;
const PHONE = /^tel:/i;

/** The texts of an alert if nothing can open the address. */
interface AlertTexts {
  title: string;
  message?: string;
}

/** For links that members typed. */
export const NOT_OPENED: AlertTexts = { title: 'That link could not be opened.' };

/**
 * Opens a web page, a call, an email, a map or a WhatsApp message in another app. Returns whether
 * that worked. Without `alertTexts`, a failure shows no alert.
 */
export async function openOutside(address: string, alertTexts?: AlertTexts): Promise<boolean> {
  const allowedAddress = PHONE.test(address)
    ? toDialledAddress(address)
    : ALLOWED_ADDRESS.test(address) && address;
  try {
    if (!allowedAddress) throw new Error('Not an address to open.');
    await openAddress(allowedAddress);
    return true;
  } catch {
    if (alertTexts) bvAlert(alertTexts.title, alertTexts.message);
    return false;
  }
}

/**
 * Opens a link of a notification in the browser if it leads to a page for printing. Returns whether
 * it does. All other links lead to pages of the app.
 */
export function openPrintPage(url: string): boolean {
  const isPrint = url.startsWith('/print/');
  if (isPrint) void openOutside(BACKEND_ORIGIN + url, { title: 'That page could not be opened.' });
  return isPrint;
}

/** Keeps only digits and a leading "+". Other characters can be commands to the phone. */
function toDialledAddress(address: string): string | false {
  const number = address.slice('tel:'.length).trim();
  const digits = number.replace(/\D/g, '');
  return digits !== '' && `tel:${number.startsWith('+') ? '+' : ''}${digits}`;
}
