import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import type { HttpRoute } from '@/local-server/kernel/routes';

/** Old phones have old browsers, which need this build. */
const LIBRARY = 'pdfjs-dist/legacy/build/';

/** Serves a script of the library that shows PDFs. Pages of any origin may load it. */
function scriptRoute(name: string): HttpRoute {
  let zippedScript: Buffer | undefined;
  return (_call, _request, response) => {
    zippedScript ??= gzipSync(readFileSync(require.resolve(`${LIBRARY}${name}`)));
    response.writeHead(200, {
      'Content-Type': 'text/javascript; charset=utf-8',
      'Content-Encoding': 'gzip',
      'Content-Length': zippedScript.length,
      'Cache-Control': 'public, max-age=2592000',
      'Access-Control-Allow-Origin': '*',
    });
    response.end(zippedScript);
  };
}

export const pdfLibrary = {
  'GET /web/static/lib/pdfjs/build/pdf.js': scriptRoute('pdf.min.js'),
  'GET /web/static/lib/pdfjs/build/pdf.worker.js': scriptRoute('pdf.worker.min.js'),
};
