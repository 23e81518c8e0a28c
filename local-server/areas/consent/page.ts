/*
 * Wraps a given body in one fixed sign-in page, with its styles inline, and sends it uncached. The
 * body goes in as markup, so a caller must put plain text through toHtml first.
 */
import type { ServerResponse } from 'node:http';

/**
 * Quotes are replaced too, so the result also fits inside a quoted attribute; "<" becomes "&#60;".
 */
export const toHtml = (text: string): string =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/** Sends a page of the stand-in, as a browser on the phone shows it. */
export function sendPage(response: ServerResponse, status: number, body: string): void {
  response.writeHead(status, {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
  });
  response.end(`<!doctype html><html lang="en"><meta name="viewport" content="width=device-width">
<title>Sign in</title><style>
body{font:16px/1.5 system-ui,sans-serif;max-width:380px;margin:48px auto;padding:0 20px;color:#222}
a,input,button{display:block;box-sizing:border-box;width:100%;margin:12px 0;padding:14px 16px;
border:1px solid #ccd;border-radius:12px;font:inherit;color:inherit;text-decoration:none}
button{color:#fff;background:#15803d}</style>${body}</html>`);
}
