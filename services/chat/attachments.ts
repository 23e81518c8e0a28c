import { useEffect, useState } from 'react';
import { account, forThisAccount } from '@/api/account';
import {
  attachmentHeaders,
  attachmentUrl,
  type ChatMessage,
  fileOwner,
  getChatIdentity,
} from '@/api/chat';
import type { Id } from '@/api/methods/route';
import { CONNECTION_LOST } from '@/api/request';
import { dropFile, findFile, keepFile } from '@/platform/keptFiles';
import {
  downloadMemberFile,
  dropMemberFile,
  findMemberFile,
  keepMemberFile,
} from '@/platform/memberFiles';
import { isPhoneFull, NO_ROOM } from '@/utils/failure';
import { pause } from '@/utils/pause';

/**
 * Downloads each attachment of a chat once. The bubble, the viewer, the player and the gallery
 * share the copy. One member's copies are deleted when another member signs in.
 */

/** The server doesn't give this file to the member, or the phone is full. Retrying doesn't help. */
export class FileRefused extends Error {
  override name = 'FileRefused';
}

const FIRST_PAUSE_MS = 2_000;
const MAX_PAUSE_MS = 60_000;

/** The chat service's ids may contain characters that file names can't have. */
const nameOf = (id: Id) => String(id).replace(/[^\w-]/g, '_');

const copyUris = new Map<string, string>();
const pendingCopies = new Map<string, Promise<string>>();
const sendingUris = new Map<string, string>();
let lastCopy: Promise<unknown> | undefined;

account.onChange(() => {
  copyUris.clear();
  pendingCopies.clear();
  sendingUris.clear();
});

/** Returns the URI of the copy on this phone. Throws if there is no connection or no such file. */
export const loadAttachment = (id: Id): Promise<string> => copyOnce(nameOf(id), () => makeCopy(id));

function copyOnce(name: string, make: () => Promise<string>): Promise<string> {
  const running = pendingCopies.get(name);
  if (running) return running;
  const copy = forThisAccount(make());
  pendingCopies.set(name, copy);
  const forgetCopy = () => {
    if (pendingCopies.get(name) === copy) pendingCopies.delete(name);
  };
  copy.then((uri) => {
    if (pendingCopies.get(name) === copy) copyUris.set(name, uri);
    forgetCopy();
  }, forgetCopy);
  return copy;
}

async function makeCopy(id: Id): Promise<string> {
  const owner = fileOwner();
  const name = nameOf(id);
  if (Number(id) < 0) {
    const unsentUri = copyUris.get(name) ?? (await findFile(unsentName(id)));
    if (unsentUri) return unsentUri;
    throw new FileRefused('This file is no longer on your phone.');
  }
  const found = await findMemberFile(owner, name);
  if (found) return found;
  const download = async () =>
    downloadMemberFile(owner, name, {
      uri: attachmentUrl(id),
      headers: { ...(await attachmentHeaders()) },
    }).catch((error) => {
      throw isPhoneFull(error) ? new FileRefused(NO_ROOM) : new Error(CONNECTION_LOST);
    });
  let result = await download();
  if ('status' in result && result.status === 401) {
    await getChatIdentity(true);
    result = await download();
  }
  if ('status' in result) {
    if (result.status >= 500) throw new Error(CONNECTION_LOST);
    throw new FileRefused(`This file could not be loaded (${result.status}).`);
  }
  return result.uri;
}

const unsentName = (id: Id) => `brivano_unsent_${id}`;

/**
 * Stores an unsent file under the id of its message, which is negative until the server has it. If
 * the phone is full, the file is only there until the app ends.
 */
export async function keepUnsentFile(id: Id, uri: string): Promise<void> {
  copyUris.set(nameOf(id), await keepFile(uri, unsentName(id)).catch(() => uri));
}

/** Deletes an unsent file, after `keepSentFile` has copied it for the chat. */
export async function dropUnsentFile(id: Id): Promise<void> {
  await lastCopy;
  copyUris.delete(nameOf(id));
  await dropFile(unsentName(id)).catch(() => undefined);
}

/** Remembers the file of a message that is being sent, for `keepSentFile`. */
export function rememberSentFile(name: string, uri: string): void {
  sendingUris.set(name, uri);
}

/** Copies a sent file for the chat, so that the member doesn't pay to download it. */
export function keepSentFile({ clientMessageId = '', attachment }: ChatMessage): void {
  const uri = sendingUris.get(clientMessageId);
  if (!uri || !attachment) return;
  sendingUris.delete(clientMessageId);
  const name = nameOf(attachment.id);
  // Pages that show the file wait for this copy. If it fails, they download the file.
  lastCopy = copyOnce(name, () => keepMemberFile(fileOwner(), name, uri)).catch(() => undefined);
}

/** Deletes the copy, for instance because the app doesn't show such files itself. */
export async function dropAttachmentCopy(id: Id): Promise<void> {
  copyUris.delete(nameOf(id));
  await dropMemberFile(fileOwner(), nameOf(id));
}

interface Copy {
  uri?: string;
  isRefused?: boolean;
}

/** How many copies of a file couldn't be shown, until one can be. */
const failureCounts = new Map<string, number>();
const MAX_COPIES = 2;
const isUndrawable = (id: Id) => (failureCounts.get(nameOf(id)) ?? 0) >= MAX_COPIES;

/**
 * Returns the copy for a component that shows it. Retries while the component is mounted. A copy
 * that can't be shown is downloaded once more, as members may have cleared the app's cache. Some
 * files only claim to be photos: the app doesn't download these again until it is restarted.
 */
export function useAttachmentCopy(
  id: Id,
): Copy & { onShown: () => void; onShowFailed: () => void } {
  const [copy, setCopy] = useState<Copy>(() =>
    isUndrawable(id) ? { isRefused: true } : { uri: copyUris.get(nameOf(id)) },
  );
  const { uri, isRefused } = copy;
  useEffect(() => {
    let isNeeded = !uri && !isRefused;
    const load = async () => {
      for (let ms = FIRST_PAUSE_MS; isNeeded; ms = Math.min(2 * ms, MAX_PAUSE_MS)) {
        const result = await loadAttachment(id).then(
          (copyUri): Copy => ({ uri: copyUri }),
          (error: unknown): Copy => ({ isRefused: error instanceof FileRefused }),
        );
        if (isNeeded && (result.uri || result.isRefused)) setCopy(result);
        if (result.uri || result.isRefused) return;
        await pause(ms);
      }
    };
    void load();
    return () => {
      isNeeded = false;
    };
  }, [id, uri, isRefused]);
  const handleShowFailed = async () => {
    // An unsent file can't be downloaded.
    if (Number(id) < 0) return setCopy({ isRefused: true });
    const name = nameOf(id);
    failureCounts.set(name, (failureCounts.get(name) ?? 0) + 1);
    if (isUndrawable(id)) return setCopy({ isRefused: true });
    await dropAttachmentCopy(id).catch(() => undefined);
    setCopy({});
  };
  return {
    ...copy,
    onShown: () => failureCounts.delete(nameOf(id)),
    onShowFailed: () => void handleShowFailed(),
  };
}
