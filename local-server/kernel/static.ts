import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, relative, sep } from 'node:path';
import { gzipSync } from 'node:zlib';
import { takesGzip } from './http';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.webp': 'image/webp',
};

interface Page {
  type: string;
  plain: Buffer;
  /** Undefined until a browser needs it. */
  packed?: Buffer;
  /** Browsers send this to ask whether their copy is still current. */
  tag: string;
}

/** Serves the exported app. Paths that aren't files open the app, which reads them as links. */
export class StaticApp {
  private readonly pages = new Map<string, Page>();

  /** Reads all files now, because later builds delete the folder while the server still runs. */
  constructor(folder: string) {
    for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
      if (!entry.isFile()) continue;
      const file = join(entry.parentPath, entry.name);
      const plain = readFileSync(file);
      this.pages.set(`/${relative(folder, file).replaceAll(sep, '/')}`, {
        type: TYPES[extname(file)] ?? 'application/octet-stream',
        plain,
        tag: `W/"${createHash('sha256').update(plain).digest('base64url')}"`,
      });
    }
  }

  serve(path: string, request: IncomingMessage, response: ServerResponse): void {
    const page =
      this.pages.get(path) ?? (extname(path) ? undefined : this.pages.get('/index.html'));
    if (!page) {
      response.writeHead(404).end();
      return;
    }
    // Names of exported scripts and assets contain a digest of their content.
    const isFixed = /[.-]([0-9a-f]{8}|[0-9a-f]{32})\./.test(path);
    const cacheHeaders = isFixed
      ? { 'Cache-Control': 'max-age=31536000, immutable' }
      : { 'Cache-Control': 'no-cache', ETag: page.tag };
    if (request.headers['if-none-match'] === page.tag) {
      response.writeHead(304, cacheHeaders).end();
      return;
    }
    const isPacked = takesGzip(request);
    if (isPacked) page.packed ??= gzipSync(page.plain);
    const body = (isPacked && page.packed) || page.plain;
    response.writeHead(200, {
      ...cacheHeaders,
      'Content-Type': page.type,
      'Content-Length': body.length,
      ...(isPacked && { 'Content-Encoding': 'gzip' }),
      Vary: 'Accept-Encoding',
    });
    response.end(request.method === 'HEAD' ? undefined : body);
  }
}
