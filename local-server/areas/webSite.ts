/*
 * Serves a few simple HTML pages in place of the public website. Each entry of `PAGES` becomes a
 * GET route through `textPage`, and `showTexts` escapes its paragraphs before `showPage` puts them
 * into the document. Other code can call `showTexts` or `showPage` for pages of its own.
 */
import type { ServerResponse } from 'node:http';
import { area } from '@/local-server/kernel/area';
import type { HttpRoute, HttpRoutes } from '@/local-server/kernel/routes';

/**
 * Completes sentences on both the support and the contact page, so it has to fit in the middle of
 * each.
 */
const SUPPORT_STEPS = 'open your profile, tap its gear and choose “Help & Support”';

/** Stands in for the public website, whose pages the app shows. */
const PAGES: Record<string, [title: string, ...texts: string[]]> = {
  faq: [
    'Frequently asked questions',
    'What are diamonds for? They pay for discounts at merchants near you.',
    'How do I pay for an order? By M-Pesa: the request comes to your phone, and you confirm it with your PIN.',
    'What if something is wrong with my order? Open it under “My orders” and tell the shop, or raise a support ticket.',
  ],
  support: [
    'Support',
    `To raise a ticket, ${SUPPORT_STEPS}. Our answers come there too.`,
    'We never ask for your password, your M-Pesa PIN or a code that we sent you.',
  ],
  terms: ['Terms of Service', 'The terms of service are on this page of the public website.'],
  privacy: ['Privacy Policy', 'The privacy policy is on this page of the public website.'],
  'responsible-gaming': [
    'Responsible Gaming',
    'Play for fun, and only with what you can spare. You can exclude yourself from paid play in the app at any time.',
  ],
  contact: ['Contact Us', `Write to us from the app: ${SUPPORT_STEPS}.`],
  'cookie-policy': ['Cookie Policy', 'The cookie policy is on this page of the public website.'],
  'terms-and-conditions': [
    'Terms & Conditions',
    'The conditions for offers and rewards are on this page of the public website.',
  ],
  'vs-betting': [
    'Brivano and betting apps',
    'Here you earn by what you know and do. You never bet against odds.',
  ],
  'vs-aviator': ['Brivano and Aviator', 'A quiz rewards what you know, not when you jump off.'],
};

const STYLE =
  'body{margin:0 auto;max-width:640px;padding:20px;font:16px/1.6 system-ui,sans-serif;color:#0b1f16;background:#f6fcf9}' +
  'h1{font-size:24px;line-height:1.25}footer{margin-top:32px;font-size:13px;color:#5b7a68}';

/**
 * The ampersand has to be replaced first, or the one in a new `&lt;` would be escaped again and
 * readers would see “&lt;” instead of “<”. Quotes stay as they are, so the result fits between
 * tags but not inside an attribute.
 */
const escapeHtml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

/**
 * Shows a page of the public website. The `body` is HTML, so it must not have texts from members.
 */
export function showPage(response: ServerResponse, title: string, body: string): void {
  // The title is escaped here, so callers pass it as plain text; escaping it before would show the
  // entities.
  const name = escapeHtml(title);
  response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' });
  response.end(
    `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width"><title>${name}</title>` +
      `<style>${STYLE}</style><h1>${name}</h1>${body}<footer>A page of the local server, in place of the public website.</footer></html>`,
  );
}

/** Shows a page of plain text, which members may have written. */
export const showTexts = (response: ServerResponse, [title = '', ...texts]: readonly string[]) =>
  showPage(response, title, texts.map((text) => `<p>${escapeHtml(text)}</p>`).join(''));

/**
 * Binds the texts now and returns the handler that answers each request with them.
 */
const textPage =
  (texts: readonly string[]): HttpRoute =>
  (_call, _request, response) =>
    showTexts(response, texts);

/**
 * The key is the path: `faq` is served at `GET /faq`. A new entry in `PAGES` needs no other change
 * to get its route.
 */
const httpRoutes: HttpRoutes = Object.fromEntries(
  Object.entries(PAGES).map(([path, texts]) => [`GET /${path}`, textPage(texts)]),
);

export default area({ httpRoutes });
