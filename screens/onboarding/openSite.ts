import { openOutside } from '@/member-frame/kit/openOutside';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';

/** Opens a page of the public website, which needs no account. */
export const openSite = (path: string): void =>
  void openOutside(`${PUBLIC_WEB_ORIGIN}${path}`, { title: 'That page could not be opened.' });
