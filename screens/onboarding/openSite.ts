import { openOutside } from '../../member-frame/kit/openOutside';
import { PUBLIC_WEB_ORIGIN } from '../../platform/settings';

/** Opens a page of the public site, which visitors can read too. */
export const openSite = (path: string): void =>
  void openOutside(`${PUBLIC_WEB_ORIGIN}${path}`, { title: 'That page could not be opened.' });
