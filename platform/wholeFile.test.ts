/*
 * Runs `fetchWholeFile` against a real local server that breaks its connections on demand. `serve`
 * takes the cuts and records the `Range` header of each request, so the tests can check where a
 * download went on as well as the bytes that it returned.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { runInThisContext } from 'node:vm';
import { fetchWholeFile } from './wholeFile';

// Jest's preset has a `fetch` that needs a phone. These requests are really sent.
Object.assign(globalThis, runInThisContext('({ fetch, Blob, AbortController })'));

const FILE = Buffer.from('abcdefghij'.repeat(10_000));

/**
 * Sends the file from the requested byte on, and breaks the connection after as many bytes as
 * `brokenAfter` says.
 */
async function serve(brokenAfter: number[], ranges = true) {
  const requestedRanges: (string | undefined)[] = [];
  const answer = (request: IncomingMessage, response: ServerResponse) => {
    const { range } = request.headers;
    requestedRanges.push(range);
    // `bytes=40000-` gives 40000. Without the header, or if `ranges` is false, the file is sent
    // from its first byte with status 200.
    const from = ranges ? Number(/\d+/.exec(range ?? '')?.[0] ?? 0) : 0;
    const rest = FILE.subarray(from);
    response.writeHead(from ? 206 : 200, {
      'Content-Type': 'video/mp4',
      'Content-Length': rest.length,
      ...(from && { 'Content-Range': `bytes ${from}-${FILE.length - 1}/${FILE.length}` }),
    });
    // Each request uses up one cut. Once none are left, the rest of the file is sent whole.
    const cut = brokenAfter.shift();
    if (cut === undefined) response.end(rest);
    else response.write(rest.subarray(0, cut), () => setTimeout(() => response.destroy(), 50));
  };
  const server = createServer(answer);
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const uri = `http://127.0.0.1:${(server.address() as AddressInfo).port}/film`;
  return { uri, requestedRanges, stop: () => server.close() };
}

const bytesOf = async (file: Blob) => Buffer.from(await file.arrayBuffer());

it('continues where the connection broke, automatically and when it is called again', async () => {
  // The first request brings 40,000 bytes, so the download tries again by itself. The second
  // brings none, so the call fails but keeps its part, and the next call asks for byte 40,000
  // again.
  const { uri, requestedRanges, stop } = await serve([40_000, 0]);
  await expect(fetchWholeFile({ uri })).rejects.toThrow();
  const { status, file } = await fetchWholeFile({ uri });
  stop();
  expect(requestedRanges).toEqual([undefined, 'bytes=40000-', 'bytes=40000-']);
  // The last reply had status 206, but a completed file is reported as 200.
  expect(status).toBe(200);
  expect(file.type).toBe('video/mp4');
  expect((await bytesOf(file)).equals(FILE)).toBe(true);
});

it('starts again if the server cannot send parts of a file', async () => {
  // The second reply starts at byte 0, so the 40,000 old bytes must be dropped, or the file would
  // have 140,000 instead of 100,000.
  const { uri, stop } = await serve([40_000], false);
  const { file } = await fetchWholeFile({ uri });
  stop();
  expect((await bytesOf(file)).equals(FILE)).toBe(true);
});
