import { useEffect, useState } from 'react';
import { account, forThisAccount } from '../api/account';
import {
  attachmentHeaders,
  attachmentUrl,
  type ChatMessage,
  fileOwner,
  getChatIdentity,
} from '../api/chat';
import type { Id } from '../api/methods/row';
import { CONNECTION_LOST } from '../api/request';
import { dropFile, findFile, keepFile } from '../platform/keptFiles';
import {
  downloadMemberFile,
  dropMemberFile,
  findMemberFile,
  keepMemberFile,
} from '../platform/memberFiles';
import { isFull, NO_ROOM } from '../utils/failure';
import { pause } from '../utils/pause';

/**
 * Each attachment of a chat is downloaded once: the bubble, the viewer, the player and the gallery
 * take the same copy. What belongs to one member is gone when the next one signs in.
 */

/** The server has no such file for this member, or the phone no room; asking again changes nothing. */
export class FileRefused extends Error {
  override name = 'FileRefused';
}

const FIRST_PAUSE_MS = 2_000;
const LONGEST_PAUSE_MS = 60_000;

/** The chat service's ids may contain characters that file names can't have. */
const nameOf = (id: Id) => String(id).replace(/[^\w-]/g, '_');

const known = new Map<string, string>();
const coming = new Map<string, Promise<string>>();
const leaving = new Map<string, string>();
let lastCopy: Promise<unknown> | undefined;

account.onChange(() => {
  known.clear();
  coming.clear();
  leaving.clear();
});

/** Gives the copy's place on this phone; fails when there is no line, or no such file. */
export const attachmentCopy = (id: Id): Promise<string> => once(nameOf(id), () => copied(id));

function once(name: string, make: () => Promise<string>): Promise<string> {
  const running = coming.get(name);
  if (running) return running;
  const copy = forThisAccount(make());
  coming.set(name, copy);
  const done = () => {
    if (coming.get(name) === copy) coming.delete(name);
  };
  copy.then((uri) => {
    if (coming.get(name) === copy) known.set(name, uri);
    done();
  }, done);
  return copy;
}

async function copied(id: Id): Promise<string> {
  const owner = fileOwner();
  const name = nameOf(id);
  if (Number(id) < 0) {
    const unsent = known.get(name) ?? (await findFile(unsentName(id)));
    if (unsent) return unsent;
    throw new FileRefused('This file is no longer on your phone.');
  }
  const found = await findMemberFile(owner, name);
  if (found) return found;
  const download = async () =>
    downloadMemberFile(owner, name, {
      uri: attachmentUrl(id),
      headers: { ...(await attachmentHeaders()) },
    }).catch((error) => {
      throw isFull(error) ? new FileRefused(NO_ROOM) : new Error(CONNECTION_LOST);
    });
  let end = await download();
  if ('status' in end && end.status === 401) {
    await getChatIdentity(true);
    end = await download();
  }
  if ('status' in end) {
    if (end.status >= 500) throw new Error(CONNECTION_LOST);
    throw new FileRefused(`This file could not be loaded (${end.status}).`);
  }
  return end.uri;
}

const unsentName = (id: Id) => `brivano_unsent_${id}`;

/**
 * What was not sent yet outlives the run, under the id of its message: that is negative until the
 * server has it. On a full phone it lasts as long as the app runs.
 */
export async function keepUnsentFile(id: Id, uri: string): Promise<void> {
  known.set(nameOf(id), await keepFile(uri, unsentName(id)).catch(() => uri));
}

/** The copy that is made of it for the chat comes first. */
export async function dropUnsentFile(id: Id): Promise<void> {
  await lastCopy;
  known.delete(nameOf(id));
  await dropFile(unsentName(id)).catch(() => undefined);
}

/** Until the message arrives, its sender's own name for it stands for the file. */
export function willSend(name: string, uri: string): void {
  leaving.set(name, uri);
}

/** To see what was sent from this phone costs the member nothing. */
export function keepSent({ clientMessageId = '', attachment }: ChatMessage): void {
  const uri = leaving.get(clientMessageId);
  if (!uri || !attachment) return;
  leaving.delete(clientMessageId);
  const name = nameOf(attachment.id);
  // Pages that show it meanwhile wait for this; when it fails they download it.
  lastCopy = once(name, () => keepMemberFile(fileOwner(), name, uri)).catch(() => undefined);
}

/** For what nobody looks at inside the app: it needs no room there. */
export async function dropAttachmentCopy(id: Id): Promise<void> {
  known.delete(nameOf(id));
  await dropMemberFile(fileOwner(), nameOf(id));
}

interface Copy {
  uri?: string;
  refused?: boolean;
  /** It could not be drawn before. */
  isSecond?: boolean;
}

/**
 * The copy for what draws it. On a bad line it goes on trying for as long as it is shown. One that
 * can't be drawn is fetched once more: members clear the app's cache in the phone's settings.
 */
export function useAttachmentCopy(id: Id): Copy & { onUndrawn: () => void } {
  const [copy, setCopy] = useState<Copy>(() => ({ uri: known.get(nameOf(id)) }));
  const { uri, refused, isSecond } = copy;
  useEffect(() => {
    let shown = !uri && !refused;
    const load = async () => {
      for (let ms = FIRST_PAUSE_MS; shown; ms = Math.min(2 * ms, LONGEST_PAUSE_MS)) {
        const end = await attachmentCopy(id).then(
          (found): Copy => ({ uri: found, isSecond }),
          (error: unknown): Copy => ({ refused: error instanceof FileRefused }),
        );
        if (shown && (end.uri || end.refused)) setCopy(end);
        if (end.uri || end.refused) return;
        await pause(ms);
      }
    };
    void load();
    return () => {
      shown = false;
    };
  }, [id, uri, refused, isSecond]);
  const onUndrawn = async () => {
    // What was not sent yet lies nowhere else.
    if (isSecond || Number(id) < 0) return setCopy({ refused: true });
    await dropAttachmentCopy(id).catch(() => undefined);
    setCopy({ isSecond: true });
  };
  return { ...copy, onUndrawn: () => void onUndrawn() };
}
