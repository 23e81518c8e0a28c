/*
 * Opens an address from the browser: calls and mail in the current window, anything else in a new
 * tab, where `whatsapp:` and `geo:` become web pages.
 */
import { MAPS_SEARCH } from './settings';

/** Web pages that replace apps which the browser may not find. */
const WEB_PAGES = {
  'whatsapp:': ({ search }: URL) => `https://wa.me/${search}`,
  'geo:': ({ pathname, searchParams }: URL) =>
    `${MAPS_SEARCH}?${new URLSearchParams({
      api: '1',
      query: searchParams.get('q') || pathname,
    })}`,
};

export async function openAddress(address: string): Promise<void> {
  const url = new URL(address);
  const { protocol } = url;
  if (protocol === 'tel:' || protocol === 'mailto:') {
    window.location.assign(address);
    return;
  }
  // `geo:1,2` has no `q`, so its path `1,2` becomes the query.
  const page = protocol === 'whatsapp:' || protocol === 'geo:' ? WEB_PAGES[protocol](url) : address;
  window.open(page, '_blank', 'noopener');
}
