/*
 * Stores the files that members upload as proof of their work and serves them again. An upload is
 * decoded, checked, written to the world's folder under a new random name, and recorded with its
 * owner in the tasks state. Both later uses depend on that record: ownProof matches it when a file
 * is attached, and the page route looks it up before reading from disk.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { serveFile } from '@/local-server/kernel/files';
import { HttpFailure } from '@/local-server/kernel/http';
import { requiredText } from '@/local-server/kernel/params';
import { type HttpRoutes, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { newToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';

const MAX_BYTES = 20 * 1024 * 1024;

const TYPES: Record<string, string> = {
  pdf: 'application/pdf',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  csv: 'text/csv',
  zip: 'application/zip',
  doc: 'application/msword',
  xls: 'application/vnd.ms-excel',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
};

const pathOf = (storedName: string): string => `/proofs/${storedName}`;

/** Returns the path of a file that the member has uploaded. Throws for a file of somebody else. */
export function ownProof(world: World, userId: number, url: string): string {
  const ownFiles = world.state.tasks.files.filter((file) => file.userId === userId);
  // Comparing only the end accepts a full address as well as the bare path. The result is built
  // from the record, so the host part of the address is dropped.
  const ownFile = ownFiles.find(({ stored }) => url.endsWith(pathOf(stored)));
  if (url && !ownFile) throw new Refusal('Attach that file again.');
  return ownFile ? pathOf(ownFile.stored) : '';
}

export const proofRoutes: RpcRoutes = {
  '/api/tasks/proof/upload': member(({ world, caller }, params) => {
    const filename = requiredText(params, 'filename', 300);
    const ending = /\.([a-z]+)$/i.exec(filename)?.[1]?.toLowerCase() ?? '';
    if (!Object.hasOwn(TYPES, ending)) throw new Refusal('That file type is not accepted.');
    // Base64 writes 3 bytes as 4 characters, so 20,971,520 bytes need about 27.96 million. The
    // factor 1.4 allows 29,360,128, which leaves the exact limit to the check on decoded bytes.
    const data = Buffer.from(requiredText(params, 'file', MAX_BYTES * 1.4), 'base64');
    if (data.length === 0) throw new Refusal('That file is empty.');
    if (data.length > MAX_BYTES) throw new Refusal('Files must be under 20MB.');
    const storedName = `${newToken()}.${ending}`;
    // The file is written before it is recorded, so a failed write leaves no record of a file that
    // doesn't exist.
    writeFileSync(join(world.folder, storedName), data, { mode: 0o600 });
    world.state.tasks.files.push({ stored: storedName, userId: caller.id });
    return { success: true, url: pathOf(storedName), filename, bytes: data.length };
  }),
};

export const proofPages: HttpRoutes = {
  // Browsers open these files without a session. Only people who know the name can find them.
  'GET /proofs/:name': async ({ world, pathParams }, request, response) => {
    const file = world.state.tasks.files.find(({ stored }) => stored === pathParams.name);
    if (!file) throw new HttpFailure(404, 'Not found');
    const type = TYPES[file.stored.split('.').pop() ?? ''] ?? 'application/octet-stream';
    await serveFile(join(world.folder, file.stored), type, request, response);
  },
};
