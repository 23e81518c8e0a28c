import { notify } from '@/local-server/areas/notifications';
import { showPage } from '@/local-server/areas/webSite';
import { HttpFailure } from '@/local-server/kernel/http';
import type { HttpRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Merchant } from './state';

/** Returns the page from which the counter's code is printed. An online shop has no counter. */
export const counterPage = ({ counterCode, isOnlineOnly }: Merchant): string =>
  counterCode && !isOnlineOnly ? `/print/counter/${counterCode}` : '';

/** Sends the owner the code that members scan at the counter to use an offer. */
export function sendCounterCode(world: World, merchant: Merchant): void {
  const { name, ownerId, approvedBy = 0 } = merchant;
  const url = counterPage(merchant);
  if (!url) return;
  if (ownerId) {
    const words = 'Print it and put it on your counter. Members scan it to use your offers.';
    notify(world, ownerId, 'system', 'Your QR code', words, { url });
  } else if (approvedBy) {
    // Nobody at the shop has an account, so staff print the code.
    const words = 'Print it for their counter. Members scan it to use the offers.';
    notify(world, approvedBy, 'system', `The QR code of ${name}`, words, { url });
  }
}

export const counterPages: HttpRoutes = {
  'GET /print/counter/:code': async ({ world, pathParams }, _request, response) => {
    const shop = world.state.market.merchants.find(
      ({ counterCode }) => counterCode === pathParams.code,
    );
    if (!shop?.counterCode) throw new HttpFailure(404, 'Not found');
    const { default: encodeQR } = await import('qr');
    showPage(
      response,
      shop.name,
      '<style>@media print{button,footer{display:none}}svg{display:block;width:100%;max-width:420px;background:#fff}</style>' +
        `<p>Scan this code with the Brivano app to use an offer here.</p>${encodeQR(shop.counterCode, 'svg')}` +
        `<p>Or type <strong>${shop.counterCode}</strong></p><button onclick="print()">Print</button>`,
    );
  },
};
