import { createHash } from 'node:crypto';
import { existsSync, readFileSync, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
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
  packed: Buffer;
  /** Browsers send this to ask whether their copy is still current. */
  tag: string;
  changedAt: number;
}

/** Serves the exported app. Paths that aren't files open the app, which reads them as links. */
export class StaticApp {
  private readonly pages = new Map<string, Page>();

  constructor(private readonly folder: string) {}

  serve(path: string, request: IncomingMessage, response: ServerResponse): void {
    const file = join(this.folder, normalize(`/${path}`));
    const isFile = existsSync(file) && statSync(file).isFile();
    if (!isFile && extname(path)) {
      response.writeHead(404).end();
      return;
    }
    const page = this.read(isFile ? file : join(this.folder, 'index.html'));
    // Names of exported scripts and assets contain a digest of their content.
    const isFixed = /[.-]([0-9a-f]{8}|[0-9a-f]{32})\./.test(file);
    const cacheHeaders = isFixed
      ? { 'Cache-Control': 'max-age=31536000, immutable' }
      : { 'Cache-Control': 'no-cache', ETag: page.tag };
    if (request.headers['if-none-match'] === page.tag) {
      response.writeHead(304, cacheHeaders).end();
      return;
    }
    const isPacked = takesGzip(request);
    const body = isPacked ? page.packed : page.plain;
    response.writeHead(200, {
      ...cacheHeaders,
      'Content-Type': page.type,
      'Content-Length': body.length,
      ...(isPacked && { 'Content-Encoding': 'gzip' }),
      Vary: 'Accept-Encoding',
    });
    response.end(request.method === 'HEAD' ? undefined : body);
  }

  private read(file: string): Page {
    const changedAt = statSync(file).mtimeMs;
    const cached = this.pages.get(file);
    if (cached?.changedAt === changedAt) return cached;
    const plain = readFileSync(file);
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    const tag = `W/"${createHash('sha256').update(plain).digest('base64url')}"`;
    const page = { type, plain, packed: gzipSync(plain), tag, changedAt };
    this.pages.set(file, page);
    return page;
  }
}
