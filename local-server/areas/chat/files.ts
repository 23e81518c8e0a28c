import { readFile, rm, writeFile } from 'node:fs/promises';
import type { IncomingMessage } from 'node:http';
import { join } from 'node:path';
import { readBody } from '@/local-server/kernel/http';
import { newId } from '@/local-server/kernel/ids';
import { pictureSize } from '@/local-server/kernel/pictures';
import { Refusal } from '@/local-server/kernel/routes';
import { newToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { number } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { Attachment, Draft } from './state';

const SEEDED_FOLDER = join(__dirname, '..', '..', 'pictures');
/** 64 MB for the file, and room for the form around it. */
const MAX_FORM_BYTES = 65 * 1024 * 1024;
const MEDIA_TYPES = /^(image\/(jpeg|png|gif|webp|heic)|audio\/[\w.+-]+|video\/[\w.+-]+)$/;

/** Reads the form in which a phone sends a file. */
export async function readFileDraft(
  world: World,
  request: IncomingMessage,
): Promise<Draft & { attachment: Attachment }> {
  const body = await readBody(request, MAX_FORM_BYTES);
  const headers = { 'content-type': request.headers['content-type'] ?? '' };
  const formData = await new Response(new Uint8Array(body), { headers }).formData().catch(() => {
    throw new Refusal('invalid_params', 'The file did not arrive completely. Send it again.');
  });
  // The typings describe React Native's form, which has no `get`.
  const form = formData as unknown as { get(name: string): string | File | null };
  const readField = (name: string): string => {
    const value = form.get(name);
    return typeof value === 'string' ? value.trim() : '';
  };
  const file = form.get('file');
  if (!file || typeof file === 'string' || !file.size) {
    throw new Refusal('invalid_params', 'There is no file to send.');
  }
  const clientMessageId = readField('clientMessageId').slice(0, 100);
  if (!clientMessageId) throw new Refusal('invalid_params', '"clientMessageId" is needed.');
  const data = Buffer.from(await file.arrayBuffer());
  const mimeType = file.type.split(';')[0]?.toLowerCase() || 'application/octet-stream';
  const storedName = `${newToken()}.chat`;
  await writeFile(join(world.folder, storedName), data, { mode: 0o600 });
  const attachment: Attachment = {
    id: newId(world),
    mimeType,
    fileName: plainName(file.name),
    sizeBytes: data.length,
    ...(mimeType.startsWith('image/') && pictureSize(data)),
    durationMs: number(readField('durationMs')) || undefined,
    file: storedName,
  };
  return {
    conversationId: number(readField('conversationId')),
    clientMessageId,
    type: mimeType.startsWith('image/') ? 'image' : 'text',
    body: readField('caption').slice(0, MAX_LENGTHS.message),
    attachment,
  };
}

export const readAttachment = (world: World, { file }: Attachment): Promise<Buffer> =>
  readFile(join(world.folder, file)).catch(() => readFile(join(SEEDED_FOLDER, file)));

/** Deletes a file if no message has it: the message was refused, sent twice or deleted. */
export async function deleteUnusedFile(world: World, file: string): Promise<void> {
  const { messages } = world.state.chat;
  if (messages.some(({ attachment }) => attachment?.file === file)) return;
  await rm(join(world.folder, file), { force: true });
}

/** Phones send the name percent-encoded. Folders in front of the name are removed. */
function plainName(fileName: string): string {
  let name = fileName;
  try {
    name = decodeURIComponent(fileName);
  } catch {
    // A name that only looks encoded stays as it is.
  }
  // Cut between whole characters: half of an emoji can't be written into a header.
  return [...(name.split(/[\\/]/).at(-1) ?? '')].slice(0, 200).join('') || 'file';
}

/** Lets browsers show media. Other files can only be saved. */
export function fileHeaders({ mimeType, fileName }: Attachment) {
  const isMedia = MEDIA_TYPES.test(mimeType);
  return {
    'Content-Type': isMedia ? mimeType : 'application/octet-stream',
    'Content-Disposition': `${isMedia ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeURIComponent(fileName)}`,
    'Cache-Control': 'private, max-age=86400',
    // A browser must not show a cached file to the next member who signs in.
    Vary: 'Authorization, Origin',
  };
}
