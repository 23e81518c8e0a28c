/*
 * Serves two public pages that show whether a certificate code is real, one for exams and one for
 * skills. Both come from certificatePage, which differs only in the lookup that it is given, so
 * both word their facts and failures alike.
 */
import { area } from '@/local-server/kernel/area';
import type { HttpRoute } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { longDate } from '@/utils/dates';
import { kenyanDate } from '@/utils/time';
import { accountById, hasLeft } from './accounts';
import { skillCertificateFor } from './careers';
import { certificateFor } from './exams/sittings';
import { showTexts } from './webSite';

interface Certificate {
  userId: number;
  title: string;
  at: number;
  until?: number;
}

const day = (ms: number) => longDate(kenyanDate(ms));

/** Makes a public page on which anyone can check a certificate. */
const certificatePage =
  (
    findCertificate: (world: World, code: string | undefined) => Certificate | undefined,
  ): HttpRoute =>
  ({ world, pathParams }, _request, response) => {
    const certificate = findCertificate(world, pathParams.code);
    // A member who has left gets the same page as an unknown code, so the name is no longer shown.
    if (!certificate || hasLeft(world, certificate.userId)) {
      showTexts(response, ['Certificate not found', 'No certificate has this code.']);
      return;
    }
    const { userId, title, at, until } = certificate;
    // Without an end date this stays undefined, and the line is dropped from the page by the
    // filter below.
    const expiry = until && `${until < world.now() ? 'Expired on' : 'Valid until'} ${day(until)}`;
    const facts = [accountById(world, userId)?.name ?? '', `Issued on ${day(at)}`, expiry || ''];
    showTexts(response, [title, ...facts.filter(Boolean)]);
  };

export default area({
  httpRoutes: {
    'GET /c/:code': certificatePage(certificateFor),
    'GET /verify/:code': certificatePage(skillCertificateFor),
  },
});
