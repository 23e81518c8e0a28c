import type { ChatAttachment } from '@/api/chat';
import { ensurePermission } from '@/member-frame/kit/permission';
import {
  addToGallery,
  askToAddToGallery,
  mayAddToGallery,
  pickFolder,
  writeIntoFolder,
} from '@/platform/exportedFiles';
import { storage } from '@/platform/storage';
import { bvAlert } from '@/services/alert';
import { dropAttachmentCopy, loadAttachment } from '@/services/chat/attachments';
import { messageOf } from '@/utils/failure';
import { lookUp } from '@/utils/lookUp';
import { isPhoto } from './figures';

const FOLDER_KEY = 'brivano.chat.saveDirectory';
const MEDIA = /^(image|video|audio)\//;
const EXTENSION = /\.[a-z\d]{1,6}$/i;

const EXTENSIONS: Readonly<Record<string, string>> = {
  'image/jpeg': '.jpg',
  'image/png': '.png',
  'image/webp': '.webp',
  'image/gif': '.gif',
  'image/heic': '.heic',
  'video/mp4': '.mp4',
  'video/quicktime': '.mov',
  'video/3gpp': '.3gp',
  'video/webm': '.webm',
  'audio/mpeg': '.mp3',
  'audio/mp4': '.m4a',
  'audio/aac': '.aac',
  'audio/wav': '.wav',
  'audio/ogg': '.ogg',
  'audio/webm': '.weba',
  'application/pdf': '.pdf',
};

/** Only one file is saved at a time, so that a second tap doesn't save a second copy. */
let isSaving = false;

/** Saves an attachment in the gallery or the member's folder, and tells the member the result. */
export async function saveAttachment(attachment: ChatAttachment): Promise<void> {
  if (isSaving) return;
  isSaving = true;
  try {
    const message = await saveCopy(attachment);
    if (message) bvAlert('Saved', message);
  } catch (error) {
    bvAlert('Could not download', messageOf(error));
  } finally {
    isSaving = false;
  }
}

/** Returns the message for the member, or `undefined` if they cancelled. */
async function saveCopy(attachment: ChatAttachment): Promise<string | undefined> {
  const { id } = attachment;
  const mimeType = attachment.mimeType || 'application/octet-stream';
  const name = safeName(attachment);
  const copy = await loadAttachment(id);
  try {
    if (MEDIA.test(mimeType)) {
      const { granted } = await ensurePermission({
        get: mayAddToGallery,
        request: askToAddToGallery,
        title: 'Saving to your gallery',
        reason: 'Brivano needs permission to save this to your gallery.',
      });
      if (!granted) return undefined;
      const isInGallery = await addToGallery(copy, name).then(
        () => true,
        () => false,
      );
      const library = mimeType.startsWith('audio/') ? 'music library' : 'gallery';
      if (isInGallery) return `Saved to your ${library}.`;
    }
    const isInFolder = await saveIntoFolder(copy, name, mimeType);
    return isInFolder ? `${name} saved to your chosen folder.` : undefined;
  } finally {
    // The chat still shows photos and plays sound, from the same copy.
    const isCopyNeeded = isPhoto(attachment) || mimeType.startsWith('audio/');
    if (!isCopyNeeded) await dropAttachmentCopy(id).catch(() => undefined);
  }
}

/**
 * Returns a safe file name. The sender chose the original name, which must not lead to another
 * folder or hide the file.
 */
export function safeName({ id, fileName, mimeType = '' }: ChatAttachment): string {
  const cleanName = (fileName ?? '')
    // Some characters reverse what follows: "photo\u202Egpj.apk" is shown as "photokpa.jpg".
    .replace(/[\p{Cc}\u202A-\u202E\u2066-\u2069]/gu, '')
    .replace(/[/\\]/g, '_')
    .replace(/^[.\s]+/, '')
    .trimEnd();
  const name = cleanName || `brivano-${id}`;
  if (EXTENSION.test(name) || !Object.hasOwn(EXTENSIONS, mimeType)) return name;
  return name + lookUp(EXTENSIONS, mimeType);
}

async function saveIntoFolder(copy: string, name: string, mimeType: string): Promise<boolean> {
  const folder = await documentFolder();
  if (!folder) return false;
  try {
    await writeIntoFolder(folder, copy, name, mimeType);
  } catch {
    // The folder may have been deleted, or the app may have lost access to it.
    await storage.remove(FOLDER_KEY).catch(() => undefined);
    const newFolder = await documentFolder();
    if (!newFolder) return false;
    await writeIntoFolder(newFolder, copy, name, mimeType);
  }
  return true;
}

/** Returns the folder that the member picked earlier, or asks for one. */
async function documentFolder(): Promise<string | undefined> {
  const savedFolder = await storage.get(FOLDER_KEY).catch(() => null);
  if (savedFolder) return savedFolder;
  const folder = await pickFolder();
  if (folder) await storage.set(FOLDER_KEY, folder).catch(() => undefined);
  return folder;
}
